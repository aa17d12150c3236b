Console.WriteLine("levels: check | solve | make | rate | draw | table");

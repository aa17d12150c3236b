Console.WriteLine("Coach Hop");

using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

/// <summary>An invented player, whom the computer plays.</summary>
/// <param name="Portrait">The number of a portrait that suits the name.</param>
/// <param name="Draw">Random numbers for everything else that differs from person to person.</param>
sealed record Person(string SocialId, string Name, string Country, int Portrait, Random Draw);

/// <summary>
/// Invents people from all over the world, with names from `People.json`. The same arguments always give the same people, so nothing has to
/// be stored about them.
/// </summary>
sealed class People(JToken names)
{
    const int Portraits = 60, Faces = 24;

    /// <summary>
    /// Numbers of the faces that go with women's names. The number of a portrait's face is the portrait's number modulo `Faces`.
    /// </summary>
    static readonly int[] women = [0, 1, 3, 6, 7, 9, 11, 13, 15, 17, 19, 21, 23];

    readonly (string[] Countries, string[] Women, string[] Men)[] nations =
        [.. names.Select(nation => (nation["countries"]!.ToObject<string[]>()!, Words(nation["women"]), Words(nation["men"])))];

    /// <summary>A random generator that gives the same numbers for the same text.</summary>
    public static Random Draw(string seed) => new(BitConverter.ToInt32(SHA256.HashData(Encoding.UTF8.GetBytes(seed))));

    /// <summary>
    /// Invents a crowd in which no two people have the same name. A first name is used again only after all other first names from its
    /// group of countries have been used.
    /// </summary>
    /// <param name="compatriots">How many of the people come from <paramref name="country"/>.</param>
    public IEnumerable<Person> Crowd(string seed, int count, string country, int compatriots)
    {
        var draw = Draw(seed + country);
        var taken = new HashSet<string>();
        var turns = new Queue<(string Name, bool IsWoman)>[nations.Length];
        for (var i = 0; i < count; i++)
        {
            var (nation, home) = (NationOf(country), country);
            if (draw.Next(count - i) < compatriots)
                compatriots--;
            else
                while (home == country)
                    home = HomeIn(nation = draw.Next(nations.Length), draw);
            if (turns[nation] is not { Count: > 0 } turn)
                turn = turns[nation] = Turns(nation, draw);
            var (name, isWoman) = turn.Dequeue();
            yield return new(SocialId($"{seed}{country}{i}"), Nickname(name, taken, draw), home, FaceOf(isWoman, draw), new(draw.Next()));
        }
    }

    /// <summary>The id under which other players know a player. It is a hash, so it doesn't reveal <paramref name="id"/>.</summary>
    public static string SocialId(string id) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes("social " + id)))[..32];

    static string[] Words(JToken? text) => ((string)text!).Split(' ');

    int NationOf(string country) => Math.Max(0, Array.FindIndex(nations, nation => nation.Countries.Contains(country)));

    /// <summary>Chooses a country from a group at random. Countries at the beginning of the group are chosen most often.</summary>
    string HomeIn(int nation, Random draw)
    {
        var countries = nations[nation].Countries;
        return countries[(int)(Math.Pow(draw.NextDouble(), 3) * countries.Length)];
    }

    Queue<(string, bool)> Turns(int nation, Random draw)
    {
        var (_, women, men) = nations[nation];
        (string, bool)[] all = [.. women.Select(name => (name, true)), .. men.Select(name => (name, false))];
        draw.Shuffle(all);
        return new(all);
    }

    /// <summary>Makes a nickname from a first name. Mostly it is the name itself; something is added if that is taken.</summary>
    static string Nickname(string name, HashSet<string> taken, Random draw)
    {
        var chosen = draw.Next(5) == 0 ? $"{name}{draw.Next(10, 100)}" : name;
        while (!taken.Add(chosen))
            chosen = draw.Next(2) == 0 ? $"{name} {(char)('A' + draw.Next(26))}." : $"{name}{draw.Next(1960, 2020)}";
        return chosen;
    }

    static int FaceOf(bool isWoman, Random draw)
    {
        while (true)
            if (draw.Next(Portraits) is var portrait && women.Contains(portrait % Faces) == isWoman)
                return portrait;
    }
}

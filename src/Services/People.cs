using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

/// <summary>An invented player, whom the computer plays.</summary>
/// <param name="Portrait">The number of a portrait that suits the name.</param>
/// <param name="Random">Random numbers for everything else that differs from person to person.</param>
sealed record Person(string SocialId, string Name, string Country, int Portrait, Random Random);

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
    static readonly int[] womenFaces = [0, 1, 3, 6, 7, 9, 11, 13, 15, 17, 19, 21, 23];

    readonly (string[] Countries, string[] Women, string[] Men)[] regions =
        [.. names.Select(nation => (nation["countries"]!.ToObject<string[]>()!, Words(nation["women"]), Words(nation["men"])))];

    /// <summary>A random generator that gives the same numbers for the same text.</summary>
    public static Random CreateRandom(string seed) => new(BitConverter.ToInt32(SHA256.HashData(Encoding.UTF8.GetBytes(seed))));

    /// <summary>
    /// Invents a crowd in which no two people have the same name. A first name is used again only after all other first names from its
    /// group of countries have been used.
    /// </summary>
    /// <param name="compatriots">How many of the people come from <paramref name="country"/>.</param>
    public IEnumerable<Person> CreateCrowd(string seed, int count, string country, int compatriots)
    {
        var random = CreateRandom(seed + country);
        var taken = new HashSet<string>();
        var shuffledNames = new Queue<(string Name, bool IsWoman)>[regions.Length];
        for (var i = 0; i < count; i++)
        {
            var region = RegionOf(country);
            var home = country;
            if (random.Next(count - i) < compatriots)
                compatriots--;
            else
                while (home == country)
                {
                    region = random.Next(regions.Length);
                    home = ChooseCountry(region, random);
                }
            if (shuffledNames[region] is null or { Count: 0 })
                shuffledNames[region] = ShuffledNames(region, random);
            var (name, isWoman) = shuffledNames[region].Dequeue();
            var nickname = Nickname(name, taken, random);
            var portrait = ChoosePortrait(isWoman, random);
            yield return new(SocialId($"{seed}{country}{i}"), nickname, home, portrait, new(random.Next()));
        }
    }

    /// <summary>The id under which other players know a player. It is a hash, so it doesn't reveal <paramref name="id"/>.</summary>
    public static string SocialId(string id) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes("social " + id)))[..32];

    static string[] Words(JToken? text) => ((string)text!).Split(' ');

    int RegionOf(string country) => Math.Max(0, Array.FindIndex(regions, nation => nation.Countries.Contains(country)));

    /// <summary>Chooses a country from a group at random. Countries at the beginning of the group are chosen most often.</summary>
    string ChooseCountry(int region, Random random)
    {
        var countries = regions[region].Countries;
        return countries[(int)(Math.Pow(random.NextDouble(), 3) * countries.Length)];
    }

    Queue<(string, bool)> ShuffledNames(int region, Random random)
    {
        var (_, women, men) = regions[region];
        (string, bool)[] all = [.. women.Select(name => (name, true)), .. men.Select(name => (name, false))];
        random.Shuffle(all);
        return new(all);
    }

    /// <summary>
    /// Makes a nickname from a first name. One in five gets two digits, even if the name is free. If the nickname is taken, the name gets
    /// an initial or a year instead.
    /// </summary>
    static string Nickname(string name, HashSet<string> taken, Random random)
    {
        var chosen = random.Next(5) == 0 ? $"{name}{random.Next(10, 100)}" : name;
        while (!taken.Add(chosen))
            chosen = random.Next(2) == 0 ? $"{name} {(char)('A' + random.Next(26))}." : $"{name}{random.Next(1960, 2020)}";
        return chosen;
    }

    static int ChoosePortrait(bool isWoman, Random random)
    {
        int portrait;
        do
            portrait = random.Next(Portraits);
        while (womenFaces.Contains(portrait % Faces) != isWoman);
        return portrait;
    }
}

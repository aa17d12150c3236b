using System.Globalization;

namespace CoachHop.Engine;

/// <summary>
/// A sound described as text. Each line adds a tone or noise, or sets something for the whole sound. A line that begins with "#" is a
/// comment.
/// <code>
/// bell C5 for 0.4 volume 0.8        a tone: sine, triangle, horn, wood or bell, and its pitch in hertz or as a note
/// sine 300>500 at 0.1 for 0.2       a tone that starts after 0.1 seconds, lasts 0.2 seconds and glides to another pitch
/// noise 900 for 0.1 width 0.5       noise around a pitch; a small width makes it whistle
/// attack 0.01                       after any tone or noise: seconds until it reaches its full volume
/// curve 1                           after any tone or noise: how it fades: evenly with 1, as if struck with 3
/// peak 0.4                          the highest level of the whole sound, up to 1
/// room 0.3                          the strength of echoes as in a small room, up to 1
/// length 1                          seconds that the whole sound lasts, for sounds that are repeated
/// </code>
/// </summary>
sealed partial class SoundRecipe
{
    readonly List<Layer> layers = [];
    float peak = 0.5f, room, length;

    /// <summary>One tone or noise that starts, glides and fades.</summary>
    sealed record Layer(string Wave, float From, float To)
    {
        public float At, For = 0.1f, Volume = 1, Attack = 0.003f, Curve = 3, Width = 1;
    }

    public int SampleCount => (int)(Length * Mixer.SampleRate);

    float Length => length > 0 ? length : layers.Max(l => l.At + l.For) + (room > 0 ? RoomTail : 0);

    public static SoundRecipe Parse(string name, string text)
    {
        var recipe = new SoundRecipe();
        var number = 0;
        foreach (var line in text.Split('\n'))
        {
            number++;
            if (line.StartsWith('#'))
                continue;
            var words = line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            try
            {
                if (words.Length > 0)
                    recipe.Add(words);
            }
            catch (Exception e) when (e is FormatException or IndexOutOfRangeException)
            {
                throw new FormatException($"Sound {name}, line {number} makes no sense: {line.Trim()}", e);
            }
        }
        return recipe.layers.Count > 0 ? recipe : throw new FormatException($"Sound {name} has neither tone nor noise.");
    }

    void Add(string[] words)
    {
        switch (words[0])
        {
            case "peak":
                peak = Number(words[1]);
                return;
            case "room":
                room = Number(words[1]);
                return;
            case "length":
                length = Number(words[1]);
                return;
        }

        if (words[0] != Noise && !Partials.ContainsKey(words[0]))
            throw new FormatException();
        var glide = words[1].Split('>');
        var layer = new Layer(words[0], Pitch(glide[0]), Pitch(glide[^1]));
        for (var i = 2; i < words.Length; i += 2)
        {
            var value = Number(words[i + 1]);
            switch (words[i])
            {
                case "at": layer.At = value; break;
                case "for": layer.For = value; break;
                case "volume": layer.Volume = value; break;
                case "attack": layer.Attack = value; break;
                case "curve": layer.Curve = value; break;
                case "width": layer.Width = value; break;
                default: throw new FormatException();
            }
        }
        layers.Add(layer);
    }

    static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    /// <summary>Returns the hertz of a pitch, which is a number or a note such as C5 or F#4.</summary>
    static float Pitch(string word)
    {
        var semitone = "C D EF G A B".IndexOf(word[0]);
        if (semitone < 0)
            return Number(word);
        var isSharp = word[1] == '#';
        var octave = (int)Number(word[(isSharp ? 2 : 1)..]);
        if (isSharp)
            semitone++;
        // A4 has 440 hertz, and is 9 semitones above the beginning of its octave.
        return 440 * MathF.Pow(2, octave - 4 + (semitone - 9) / 12f);
    }
}

namespace CoachHop.Engine;

// Turns a recipe into sound.
sealed partial class SoundRecipe
{
    const string Noise = "noise";
    const float RoomTail = 0.35f, LastFade = 0.006f;

    /// <summary>
    /// The sine waves that make up each kind of tone. `Multiple` is a wave's pitch relative to the tone. The larger `Fading` is, the sooner
    /// the wave fades.
    /// </summary>
    static readonly Dictionary<string, (float Multiple, float Volume, float Fading)[]> Partials = new()
    {
        ["sine"] = [(1, 1, 1)],
        ["triangle"] = [(1, 1, 1), (3, -1 / 9f, 1), (5, 1 / 25f, 1)],
        ["horn"] = [(1, 1, 1), (2, 0.55f, 1.3f), (3, 0.4f, 1.6f), (4, 0.2f, 2), (5, 0.12f, 2.5f)],
        ["wood"] = [(1, 1, 1), (3.93f, 0.3f, 4), (9.2f, 0.08f, 9)],
        ["bell"] = [(1, 1, 1), (2.76f, 0.35f, 2), (5.4f, 0.18f, 3.5f), (8.93f, 0.07f, 6)],
    };

    public float[] Render()
    {
        var sound = new float[SampleCount];
        foreach (var layer in layers)
        {
            var start = Math.Min(ToSampleCount(layer.At), sound.Length);
            var part = sound.AsSpan(start, Math.Min(ToSampleCount(layer.For), sound.Length - start));
            if (layer.Wave == Noise)
                AddNoise(part, layer);
            else
                foreach (var partial in Partials[layer.Wave])
                    AddTone(part, layer, partial);
        }
        if (room > 0)
            AddRoom(sound);
        Finish(sound);
        return sound;
    }

    static int ToSampleCount(float seconds) => (int)(seconds * Mixer.SampleRate);

    static void AddTone(Span<float> part, Layer layer, (float Multiple, float Volume, float Fading) partial)
    {
        var phase = 0.0;
        for (var i = 0; i < part.Length; i++)
        {
            var pitch = Glide(layer, i) * partial.Multiple;
            if (pitch > Mixer.SampleRate / 2.2f)
                return;
            phase += pitch / Mixer.SampleRate;
            part[i] += (float)Math.Sin(Math.Tau * phase) * partial.Volume * Loudness(layer, i, partial.Fading);
        }
    }

    /// <summary>
    /// Adds white noise. Two filters, one after the other, let only a band around the layer's pitch pass. `Width` is the width of the band.
    /// </summary>
    static void AddNoise(Span<float> part, Layer layer)
    {
        const float wantedLevel = 0.3f;
        var random = new Random(1);
        Filter first = default, second = default;
        for (var i = 0; i < part.Length; i++)
        {
            var pitch = Math.Min(Glide(layer, i) / Mixer.SampleRate, 0.45f);
            var passed = second.Pass(first.Pass(random.NextSingle() * 2 - 1, pitch, layer.Width), pitch, layer.Width);
            var levelOfPassed = MathF.Sqrt(MathF.PI / 6 * pitch * layer.Width);
            part[i] += passed * wantedLevel / levelOfPassed * Loudness(layer, i, 1);
        }
    }

    /// <summary>A filter that weakens all pitches outside a band. In the middle of the band, the volume doesn't change.</summary>
    struct Filter
    {
        float band, low;

        public float Pass(float sample, float pitch, float width)
        {
            var g = MathF.Tan(MathF.PI * pitch);
            var passed = (band + g * (sample - low)) / (1 + g * (g + width));
            var below = low + g * passed;
            band = 2 * passed - band;
            low = 2 * below - low;
            return passed * width;
        }
    }

    /// <summary>Returns the pitch at a sample. It glides by equal musical steps in equal times.</summary>
    static float Glide(Layer layer, int sample) =>
        layer.From == layer.To ? layer.From : layer.From * MathF.Pow(layer.To / layer.From, sample / (layer.For * Mixer.SampleRate));

    /// <summary>
    /// Returns the volume at a sample. It rises softly and then falls to zero: evenly if the curve is 1, and like the sound of something
    /// struck if it's 3 or more.
    /// </summary>
    static float Loudness(Layer layer, int sample, float fading)
    {
        var time = (float)sample / Mixer.SampleRate;
        var rise = time < layer.Attack ? 0.5f - 0.5f * MathF.Cos(MathF.PI * time / layer.Attack) : 1;
        return layer.Volume * rise * MathF.Pow(Math.Max(0, 1 - time / layer.For), layer.Curve * fading);
    }

    /// <summary>Adds the echoes of a small room, which are too close together to be heard separately.</summary>
    void AddRoom(float[] sound)
    {
        const float brightness = 0.45f, feedback = 0.72f;
        ReadOnlySpan<int> delaysInSamples = [1117, 1323, 1481, 1699];
        var echoes = new float[sound.Length];
        foreach (var delay in delaysInSamples)
        {
            var delayed = new float[delay];
            var dull = 0f;
            for (var i = 0; i < sound.Length; i++)
            {
                ref var echo = ref delayed[i % delay];
                dull += (echo - dull) * brightness;
                echoes[i] += echo;
                echo = sound[i] + dull * feedback;
            }
        }
        for (var i = 0; i < sound.Length; i++)
            sound[i] += echoes[i] * room / delaysInSamples.Length;
    }

    /// <summary>Scales the sound to its peak level, and fades out its last milliseconds.</summary>
    void Finish(float[] sound)
    {
        var last = Math.Min(ToSampleCount(LastFade), sound.Length);
        for (var i = 1; i <= last; i++)
            sound[^i] *= (i - 1f) / last;
        var loudest = sound.Max(Math.Abs);
        if (loudest > 0)
            for (var i = 0; i < sound.Length; i++)
                sound[i] *= peak / loudest;
    }
}

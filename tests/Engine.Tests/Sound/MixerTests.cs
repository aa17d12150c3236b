/*
 * Checks the sound mixer by its output, without a real device. Listen advances the mixer frame by
 * frame, either by filling a buffer or, without a device, by letting time pass, and returns one
 * channel. Loudest and Steepest reduce that to one number for silence, volume or clicks. Tone
 * makes the test clips. Time passes for the mixer only through Listen, or in the last test through
 * the frames of a world.
 */
namespace CoachHop.Engine.Tests;

public class MixerTests
{
    const float Frame = 1 / 60f;

    readonly Mixer mixer = new(new()) { HasDevice = true };

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_clip_plays_for_its_length_with_and_without_a_device(bool device)
    {
        mixer.HasDevice = device;
        var voice = mixer.AddVoice();
        // Double pitch halves the 0.4 seconds to 0.2, which lies between the two checks at 0.15
        // and 0.25.
        voice.Pitch = 2;

        voice.Play(Tone(0.4));

        Listen(0.15);
        Assert.True(voice.IsPlaying);
        Listen(0.1);
        Assert.False(voice.IsPlaying);
    }

    [Fact]
    public void A_repeated_clip_goes_on_until_it_is_stopped()
    {
        var voice = mixer.AddVoice();
        voice.IsLooping = true;

        voice.Play(Tone(0.1));

        // Only the end of the second is examined, long after a single pass of 0.1 seconds would be
        // over.
        Assert.True(Loudest(Listen(1)[^4800..]) > 0.1);
        voice.Stop();
        Assert.False(voice.IsPlaying);
        Assert.Equal(0, Loudest(Listen(0.2)[^4800..]));
    }

    [Fact]
    public void A_new_clip_cuts_off_the_old_one_without_a_click()
    {
        var voice = mixer.AddVoice();
        voice.Play(Tone(1));
        var before = Listen(0.2);

        voice.Play(Tone(0.05));
        var after = Listen(0.5);

        float[] all = [.. before, .. after];
        // A hard cut shows as a large jump between neighbouring samples. Both recordings are
        // joined so that the seam between them is measured too.
        Assert.True(Steepest(all) < 1.5 * Steepest(before));
        Assert.Equal(0, Loudest(after[^4800..]));
    }

    [Fact]
    public void Many_sounds_together_stay_within_the_range_of_the_device()
    {
        for (var i = 0; i < 12; i++)
            mixer.AddVoice().Play(Tone(0.5));

        // Twelve tones with a peak of 0.3 would add up to about 3.6. The lower limit makes sure
        // that they are held back to the range and not made quiet.
        Assert.InRange(Loudest(Listen(0.3)), 0.9, 1);
    }

    [Fact]
    public void A_paused_mixer_is_silent_and_then_goes_on_where_it_stopped()
    {
        var voice = mixer.AddVoice();
        voice.Play(Tone(0.3));
        Listen(0.1);

        mixer.IsPaused = true;
        // Leaves one frame for the sound to fade before silence is demanded.
        Listen(Frame);
        // The pause is longer than the 0.2 seconds left of the clip, so the voice would have ended
        // if its time had gone on.
        Assert.Equal(0, Loudest(Listen(1)));
        mixer.IsPaused = false;

        Assert.True(voice.IsPlaying);
        Assert.True(Loudest(Listen(0.1)) > 0.1);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_voice_that_ignores_pauses_is_heard_while_all_other_sounds_wait(bool device)
    {
        mixer.HasDevice = device;
        var game = mixer.AddVoice();
        var over = mixer.AddVoice();
        over.PlaysWhileWaiting = true;
        game.Play(Tone(0.3));
        Listen(0.1);
        mixer.IsWaiting = true;
        Listen(Frame);
        Assert.Equal(0, Loudest(Listen(0.1)));
        over.Play(Tone(0.3));
        // Without a device nothing is ever heard, so the expected answer is the parameter itself.
        Assert.Equal(device, Loudest(Listen(0.2)) > 0.1);
        Listen(0.2);
        // The second voice has had 0.4 seconds for its 0.3 and is finished. The first has stood
        // still with 0.2 seconds left, which the last Listen uses up.
        Assert.Equal((true, false), (game.IsPlaying, over.IsPlaying));
        mixer.IsWaiting = false;
        Listen(0.3);
        Assert.False(game.IsPlaying);
    }

    [Fact]
    public void Haptic_ticks_are_silent_when_vibration_is_switched_off()
    {
        var asked = new List<HapticPreset>();
        mixer.Haptics.Requested += asked.Add;

        mixer.Haptics.Play(HapticPreset.HeavyImpact);
        // The sound may not be ready at once, so the test keeps listening until it arrives. Five
        // minutes is only the limit for giving up.
        Assert.True(SpinWait.SpinUntil(() => Loudest(Listen(0.1)) is > 0.01f and < 0.2f, TimeSpan.FromMinutes(5)));
        Listen(0.1);

        Listen(1);
        mixer.Haptics.IsEnabled = false;
        mixer.Haptics.Play(HapticPreset.HeavyImpact);
        Assert.Equal(0, Loudest(Listen(0.1)));
        // The event is raised for both ticks: switching vibration off silences the sound but not
        // the request.
        Assert.Equal([HapticPreset.HeavyImpact, HapticPreset.HeavyImpact], asked);
    }

    [Fact]
    public void A_haptic_tick_does_not_cut_off_the_one_before()
    {
        // The sound of a haptic tick is made when the tick is first played, so the test waits until both sounds are ready.
        foreach (var preset in new[] { HapticPreset.Success, HapticPreset.SoftImpact })
            Assert.True(SpinWait.SpinUntil(() =>
            {
                mixer.Haptics.Play(preset);
                return Loudest(Listen(0.2)) > 0.01f;
            }, TimeSpan.FromMinutes(5)));

        mixer.Haptics.Play(HapticPreset.Success);
        Listen(Frame);
        mixer.Haptics.Play(HapticPreset.SoftImpact);
        Listen(0.05);

        // Listens from the fifth frame after the first tick began, when the second has already
        // been playing for three.
        Assert.True(Loudest(Listen(0.05)) > 0.01f);
    }

    [Fact]
    public void A_sound_source_plays_while_the_world_runs_and_stops_when_its_object_is_off()
    {
        using var test = new TestWorld();
        SoundSource source = null!;
        test.World.Scenes.Register("Level", () => source = new SceneObject("Clock").Add<SoundSource>());
        test.Open("Level");

        source.Play(Tone(0.2));
        test.Run(0.1);
        Assert.True(source.IsPlaying);
        test.Run(0.2);
        Assert.False(source.IsPlaying);

        source.IsLooping = true;
        source.Play(Tone(0.1));
        test.Run(1);
        Assert.True(source.IsPlaying);

        source.Owner.IsActive = false;
        Assert.False(source.IsPlaying);
        // Play on a source whose object is off must be ignored, even though looping is still set.
        source.Play(Tone(0.1));
        Assert.False(source.IsPlaying);
    }

    static SoundClip Tone(double seconds)
    {
        // The invariant format keeps the decimal point in the text whatever the culture of the
        // machine.
        var clip = new SoundClip("tone", FormattableString.Invariant($"sine 200 for {seconds} curve 0.1 \n peak 0.3"));
        // Read only for its effect, so that any work behind it is done before a test begins to
        // count time.
        _ = clip.Samples;
        return clip;
    }

    /// <summary>
    /// Runs the mixer for some seconds, and returns one channel of its output. Without a device, the output is silence.
    /// </summary>
    float[] Listen(double seconds)
    {
        var heard = new List<float>();
        // Two channels take turns in the buffer; the even places below are one of them.
        var buffer = new float[2 * (int)(Mixer.SampleRate * Frame)];
        // Rounding is needed because Frame is a float slightly above 1/60: 0.15 seconds give
        // 8.9999995, which a plain cast would cut to 8 frames instead of 9.
        for (var left = (int)Math.Round(seconds / Frame); left > 0; left--)
        {
            if (mixer.HasDevice)
                mixer.Fill(buffer);
            else
                mixer.PassTime(Frame);
            heard.AddRange(buffer.Where((_, i) => i % 2 == 0));
        }
        return [.. heard];
    }

    /// <summary>
    /// Max throws on an empty array, so the recording must be at least one frame long.
    /// </summary>
    static float Loudest(float[] sound) => sound.Max(Math.Abs);

    /// <summary>
    /// Pairs each sample with the next one, and returns the largest difference.
    /// </summary>
    static float Steepest(float[] sound) => sound.Zip(sound.Skip(1), (a, b) => Math.Abs(a - b)).Max();
}

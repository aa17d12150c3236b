/*
 * Checks which audio sources SoundManager uses, the pitch and vibration that go with its sounds,
 * and the settings it starts with. Add puts a manager in the world and returns it through the
 * static instance. The tests then call its methods and read the state of sourceList and the
 * requests that arrive at Haptics.
 */
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Tests.Foundation;

public sealed class SoundManagerTests : IDisposable
{
    readonly TestWorld test = new();

    public void Dispose() => test.Dispose();

    SoundManager Add()
    {
        new SceneObject("Sound").Add<SoundManager>();
        return SoundManager.instance!;
    }

    [Fact]
    public void Sounds_alternate_between_their_sources_and_come_with_the_right_vibration()
    {
        var sound = Add();
        // Three sources are enough to see the rotation wrap around: the four sounds use sources 1,
        // 2, 0 and 1. RemoveRange throws if the manager has fewer than three.
        sound.sourceList.RemoveRange(3, sound.sourceList.Count - 3);
        List<HapticPreset> felt = [];
        test.World.Sound.Haptics.Requested += felt.Add;

        List<int> played = [];
        foreach (var moment in new[] { sound.SeatDown, sound.SeatUp, sound.CustomerSit, sound.PlayWinSound })
        {
            // Silencing all sources first makes FindIndex find the one that this moment started,
            // not one left over from an earlier moment.
            sound.sourceList.ForEach(source => source.Stop());
            moment();
            played.Add(sound.sourceList.FindIndex(source => source.IsPlaying));
        }

        Assert.Equal([1, 2, 0, 1], played);
        // Four moments give three vibrations, so at least one sound comes without any.
        Assert.Equal([HapticPreset.HeavyImpact, HapticPreset.SoftImpact, HapticPreset.HeavyImpact], felt);
    }

    [Fact]
    public void Seats_that_refuse_to_move_in_the_same_frame_make_only_one_sound()
    {
        var sound = Add();
        var felt = 0;
        test.World.Sound.Haptics.Requested += _ => felt++;
        for (var frame = 1; frame <= 2; frame++)
        {
            for (var seat = 0; seat < 4; seat++)
                sound.SeatRefuses();
            // Four refusals in a frame add one vibration and one playing source. The second frame
            // expects two sources, so the first sound must still be playing then, on a source of
            // its own.
            Assert.Equal((frame, frame), (felt, sound.sourceList.Count(source => source.IsPlaying)));
            test.RunFrame();
        }
    }

    [Fact]
    public void Rewards_that_land_in_quick_succession_sound_up_to_an_octave_higher()
    {
        var sound = Add();
        List<float> pitches = [];
        void Land()
        {
            sound.RewardLands();
            pitches.Add(sound.sourceList.Single(source => source.IsPlaying).Pitch);
            sound.sourceList.ForEach(source => source.Stop());
        }

        for (var i = 0; i < 7; i++)
        {
            Land();
            test.Run(0.1);
        }
        // Together with the 0.1 seconds at the end of the loop, this makes a gap of 0.4 seconds,
        // long enough for the pitch to start again at 1.
        test.Run(0.3);
        Land();

        // Equality with the sorted, distinct values means that the first six pitches rise
        // strictly.
        Assert.Equal(pitches.Take(6).Order().Distinct(), pitches.Take(6));
        Assert.Equal([2, 2, 1], pitches[5..]);
    }

    [Fact]
    public void Sound_and_vibration_are_on_until_the_player_turns_them_off()
    {
        var sound = Add();
        Assert.Equal((1, true), (test.World.Sound.Volume, test.World.Sound.Haptics.IsEnabled));

        test.World.Preferences.SetInt("Sound", 0);
        test.World.Preferences.SetInt("Vibration", 0);
        // The assertion follows the start of a second manager, so it covers the values read from
        // the preferences at that point.
        sound.Owner.Destroy();
        Add();
        Assert.Equal((0, false), (test.World.Sound.Volume, test.World.Sound.Haptics.IsEnabled));
    }
}

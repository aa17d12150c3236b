using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Lets the player hear and feel what happens. Each operation is one moment of the game.</summary>
public sealed partial class SoundManager : Component
{
    /// <summary>So many clips can sound at once. With fewer, a busy end cuts its own fanfare off.</summary>
    const int Sources = 12;

    /// <summary>Seconds within which rewards that land belong to one row, and steps of the scale from one octave to the next.</summary>
    const double RowGap = 0.3;
    const int Octave = 5;

    /// <summary>One of each list is played, whichever comes.</summary>
    public List<SoundClip> sittingSoundList = [], selectSoundList = [], dropSoundList = [];

    /// <summary>Take turns, so that a new clip rarely cuts one off.</summary>
    public List<SoundSource> sourceList = [];

    public SoundClip? winSound;

    int sourceCount, landed;
    double lastLanding = double.MinValue;
    long heldIn = -1;

    public static SoundManager? instance => World.Current.Instance<SoundManager>();

    public void ButtonClick() => Feel(HapticPreset.SoftImpact);

    /// <summary>A reward pops up in the menu, and lands in its counter a moment later.</summary>
    public void RewardPops()
    {
        Feel(HapticPreset.LightImpact);
        Play(World.Sound.Clip("pop"));
    }

    /// <summary>Those that land in a row ring higher and higher.</summary>
    public void RewardLands()
    {
        Feel(HapticPreset.SoftImpact);
        landed = World.Clock.RealTime - lastLanding < RowGap ? Math.Min(landed + 1, Octave) : 0;
        lastLanding = World.Clock.RealTime;
        Play(World.Sound.Clip("coin"), Scale(landed));
    }

    /// <summary>One of many coins flies into the counter: more than every second one would be a clatter.</summary>
    public void CoinPours(int number)
    {
        Feel(HapticPreset.SoftImpact);
        if (number % 2 == 0)
            Play(World.Sound.Clip("coin"), Scale(number / 2), 0.6f);
    }

    /// <summary>A chest springs open.</summary>
    public void ChestOpens()
    {
        Feel(HapticPreset.LightImpact);
        Play(World.Sound.Clip("chest"));
    }

    public void SoftHaptic() => Feel(HapticPreset.SoftImpact);
    public void Selection() => Feel(HapticPreset.Selection);

    /// <summary>Something can't be had, mostly for lack of coins.</summary>
    public void Error() => Feel(HapticPreset.Failure);

    public void SeatMove() => Feel(HapticPreset.LightImpact);

    /// <summary>A passenger sets off to a seat.</summary>
    public void CustomerSeatMove() => Feel(HapticPreset.Selection);

    public void CustomerSit()
    {
        Feel(HapticPreset.HeavyImpact);
        PlayOne(sittingSoundList);
    }

    /// <summary>Several sit down after one drop: each rings the next higher note, up to where they would pierce.</summary>
    public void RisingNote(int step) => Play(World.Sound.Clip("note"), Scale(Math.Min(step, 2 * Octave)));

    /// <summary>A seat is picked up.</summary>
    public void SeatDown()
    {
        Feel(HapticPreset.HeavyImpact);
        PlayOne(selectSoundList);
    }

    /// <summary>A seat is let go. It is heard hundreds of times an hour, so no two sound quite the same.</summary>
    public void SeatUp()
    {
        Feel(HapticPreset.SoftImpact);
        PlayOne(dropSoundList, 0.94f + 0.12f * World.Random.NextSingle());
    }

    /// <summary>A tap on a locked seat: it holds. Several that answer at once are no louder than one.</summary>
    public void SeatHolds()
    {
        if (heldIn == World.Clock.Frame)
            return;
        heldIn = World.Clock.Frame;
        Feel(HapticPreset.HeavyImpact);
        Play(World.Sound.Clip("seat-refused"));
    }

    public void LockBreaks() => Play(World.Sound.Clip("lock"));
    public void IceBreaks() => Play(World.Sound.Clip("ice"));

    /// <summary>A full rocket seat takes off.</summary>
    public void SeatTakesOff()
    {
        World.Sound.Haptics.Hum(0.2f, 0.2f, 0.7f);
        Play(World.Sound.Clip("rocket"));
    }

    /// <summary>The clock freezes.</summary>
    public void Freeze()
    {
        Feel(HapticPreset.RigidImpact);
        Play(World.Sound.Clip("ice"));
    }

    /// <summary>The jump booster throws a passenger.</summary>
    public void Jump() => Play(World.Sound.Clip("whoosh"));

    /// <summary>A rocket leaves its meter.</summary>
    public void Rocket()
    {
        Feel(HapticPreset.HeavyImpact);
        Play(World.Sound.Clip("rocket"));
    }

    public void BusCloseDoor()
    {
        Feel(HapticPreset.SoftImpact);
        Play(World.Sound.Clip("door"));
    }

    public void BusMove()
    {
        Feel(HapticPreset.RigidImpact);
        Play(World.Sound.Clip("bus"));
    }

    /// <summary>The player's canoe is pulled ahead by a stroke.</summary>
    public void Paddle()
    {
        Feel(HapticPreset.SoftImpact);
        Play(World.Sound.Clip("paddle"));
    }

    /// <summary>Spectators greet who arrives.</summary>
    public void Cheer() => Play(World.Sound.Clip("cheer"));

    public void PlayWinSound() => Play(winSound);

    /// <summary>The passengers of a won level are glad.</summary>
    public void Hooray() => Play(World.Sound.Clip("hooray"));

    /// <summary>A vehicle is glad to be full.</summary>
    public void Horn()
    {
        Feel(HapticPreset.SoftImpact);
        Play(World.Sound.Clip("horn"));
    }

    /// <summary>A wheel of fortune turns on by a slice.</summary>
    public void WheelTicks()
    {
        Feel(HapticPreset.SoftImpact);
        Play(World.Sound.Clip("tick"));
    }

    /// <summary>One of the last seconds passes.</summary>
    public void ClockTicks(int secondsLeft) => Play(World.Sound.Clip("clock"), volume: secondsLeft <= 3 ? 1 : 0.7f);

    /// <summary>The time has run out.</summary>
    public void TimeUp()
    {
        Feel(HapticPreset.Failure);
        Play(World.Sound.Clip("fail"));
    }

    /// <summary>The player wants to hear the game.</summary>
    public static bool IsOn { get => GetFlag("Sound"); set => SetFlag("Sound", value); }

    /// <summary>The player wants to feel it.</summary>
    public static bool Vibrates { get => GetFlag("Vibration"); set => SetFlag("Vibration", value); }

    static bool GetFlag(string key) => World.Current.Preferences.GetFlag(key, true);

    static void SetFlag(string key, bool value)
    {
        World.Current.Preferences.SetFlag(key, value);
        instance?.ApplySettings();
    }

    void ApplySettings()
    {
        World.Sound.Volume = IsOn ? 1 : 0;
        World.Sound.Haptics.On = Vibrates;
    }

    protected override void OnCreate()
    {
        if (!StayAlone())
            return;
        ApplySettings();
        while (sourceList.Count < Sources)
            sourceList.Add(Owner.Add<SoundSource>());
        sittingSoundList = Clips("sit-1", "sit-2", "sit-3");
        selectSoundList = Clips("seat-up-1", "seat-up-2");
        dropSoundList = Clips("seat-down-1", "seat-down-2");
        winSound = World.Sound.Clip("win");
        World.Touch.Tapped += HearButton;
    }

    protected override void OnDestroy() => World.Touch.Tapped -= HearButton;

    void HearButton(Button button)
    {
        ButtonClick();
        Play(World.Sound.Clip("button"));
    }

    List<SoundClip> Clips(params string[] names) => [.. names.Select(World.Sound.Clip)];

    void Feel(HapticPreset preset) => World.Sound.Haptics.Play(preset);

    /// <summary>How much faster a clip plays on a step of a scale that has no wrong notes.</summary>
    static float Scale(int step)
    {
        ReadOnlySpan<int> halfTones = [0, 2, 4, 7, 9];
        return MathF.Pow(2, step / Octave + halfTones[step % Octave] / 12f);
    }

    void PlayOne(List<SoundClip> clips, float pitch = 1)
    {
        if (clips.Count > 0)
            Play(clips[World.Random.Next(clips.Count)], pitch);
    }

    void Play(SoundClip? clip, float pitch = 1, float volume = 1)
    {
        if (clip == null || sourceList.Count == 0)
            return;
        sourceCount = (sourceCount + 1) % sourceList.Count;
        sourceList[sourceCount].Pitch = pitch;
        sourceList[sourceCount].Play(clip, volume);
    }
}

using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Plays the sounds of the game, and the short ticks that replace vibrations on a desktop computer.</summary>
public sealed partial class SoundManager : Component
{
    /// <summary>
    /// Number of clips that can sound together. With fewer, the many sounds at the end of a level would cut off its fanfare.
    /// </summary>
    const int MaxSources = 12;

    /// <summary>Seconds within which the next reward must land to sound higher than the one before.</summary>
    const double SeriesGapSeconds = 0.3;

    /// <summary>Number of notes in one octave of the scale.</summary>
    const int Octave = 5;

    /// <summary>
    /// Clips for a passenger who sits down, and for a seat that is picked up or put down. Each time, one clip of the list is chosen at
    /// random.
    /// </summary>
    public List<SoundClip> sittingSoundList = [], selectSoundList = [], dropSoundList = [];

    /// <summary>The sources that play the clips. They take turns, so that a new clip seldom cuts off another.</summary>
    public List<SoundSource> sourceList = [];

    public SoundClip? winSound;

    int sourceCount, landed;
    double lastLanding = double.MinValue;
    long lastRefusalFrame = -1;

    public static SoundManager? instance => World.Current.Instance<SoundManager>();

    public void ButtonClick() => PlayHaptic(HapticPreset.SoftImpact);

    public void RewardPops()
    {
        PlayHaptic(HapticPreset.LightImpact);
        Play(World.Sound.GetClip("pop"));
    }

    /// <summary>
    /// Plays the sound of a reward that lands. In a quick series, each one sounds higher than the one before, up to an octave.
    /// </summary>
    public void RewardLands()
    {
        PlayHaptic(HapticPreset.SoftImpact);
        var isInSeries = World.Clock.RealTime - lastLanding < SeriesGapSeconds;
        landed = isInSeries ? Math.Min(landed + 1, Octave) : 0;
        lastLanding = World.Clock.RealTime;
        Play(World.Sound.GetClip("coin"), PitchOf(landed));
    }

    /// <summary>
    /// Plays the sound of one of many coins that fly into the counter. Only every second coin rings, as more would be a clatter.
    /// </summary>
    public void CoinPours(int number)
    {
        PlayHaptic(HapticPreset.SoftImpact);
        if (number % 2 == 0)
            Play(World.Sound.GetClip("coin"), PitchOf(number / 2), 0.6f);
    }

    public void ChestOpens()
    {
        PlayHaptic(HapticPreset.LightImpact);
        Play(World.Sound.GetClip("chest"));
    }

    public void SoftHaptic() => PlayHaptic(HapticPreset.SoftImpact);
    public void Selection() => PlayHaptic(HapticPreset.Selection);

    /// <summary>Tells the player with a tick that something isn't possible, for example because there are too few coins.</summary>
    public void Error() => PlayHaptic(HapticPreset.Failure);

    public void SeatMove() => PlayHaptic(HapticPreset.LightImpact);

    /// <summary>Plays a tick when a passenger sets off to a seat.</summary>
    public void CustomerSeatMove() => PlayHaptic(HapticPreset.Selection);

    public void CustomerSit()
    {
        PlayHaptic(HapticPreset.HeavyImpact);
        PlayRandom(sittingSoundList);
    }

    /// <summary>
    /// Plays a note for one of several passengers who sit down after the same move. Each note is higher than the one before, until higher
    /// ones would be shrill.
    /// </summary>
    public void RisingNote(int step) => Play(World.Sound.GetClip("note"), PitchOf(Math.Min(step, 2 * Octave)));

    /// <summary>Plays the sound of a seat that is picked up.</summary>
    public void SeatDown()
    {
        PlayHaptic(HapticPreset.HeavyImpact);
        PlayRandom(selectSoundList);
    }

    /// <summary>
    /// Plays the sound of a seat that is put down. Players hear it hundreds of times an hour, so its pitch varies a little.
    /// </summary>
    public void SeatUp()
    {
        PlayHaptic(HapticPreset.SoftImpact);
        PlayRandom(dropSoundList, 0.94f + 0.12f * World.Random.NextSingle());
    }

    /// <summary>
    /// Plays the sound of a lock, seat or backrest that doesn't give way. Several in the same frame are no louder than one.
    /// </summary>
    public void SeatRefuses()
    {
        if (lastRefusalFrame == World.Clock.FrameCount)
            return;
        lastRefusalFrame = World.Clock.FrameCount;
        PlayHaptic(HapticPreset.HeavyImpact);
        Play(World.Sound.GetClip("seat-refused"));
    }

    public void LockBreaks() => Play(World.Sound.GetClip("lock"));
    public void IceBreaks() => Play(World.Sound.GetClip("ice"));

    /// <summary>Plays the sound of a full rocket seat that takes off.</summary>
    public void SeatTakesOff()
    {
        World.Sound.Haptics.Hum(0.2f, 0.2f, 0.7f);
        Play(World.Sound.GetClip("rocket"));
    }

    /// <summary>Plays the sound of the booster that freezes the clock.</summary>
    public void Freeze()
    {
        PlayHaptic(HapticPreset.RigidImpact);
        Play(World.Sound.GetClip("ice"));
    }

    /// <summary>Plays the sound of somebody who flies through the air, such as a passenger thrown by the jump booster.</summary>
    public void Jump() => Play(World.Sound.GetClip("whoosh"));

    /// <summary>Plays the sound of the rocket booster's launch.</summary>
    public void Rocket()
    {
        PlayHaptic(HapticPreset.HeavyImpact);
        Play(World.Sound.GetClip("rocket"));
    }

    public void BusCloseDoor()
    {
        PlayHaptic(HapticPreset.SoftImpact);
        Play(World.Sound.GetClip("door"));
    }

    public void BusMove()
    {
        PlayHaptic(HapticPreset.RigidImpact);
        Play(World.Sound.GetClip("bus"));
    }

    /// <summary>Plays the sound of a paddle stroke in the player's canoe.</summary>
    public void Paddle()
    {
        PlayHaptic(HapticPreset.SoftImpact);
        Play(World.Sound.GetClip("paddle"));
    }

    /// <summary>Plays the cheers of spectators.</summary>
    public void Cheer() => Play(World.Sound.GetClip("cheer"));

    public void PlayWinSound() => Play(winSound);

    /// <summary>Plays the cheers of the passengers on the win page.</summary>
    public void Hooray() => Play(World.Sound.GetClip("hooray"));

    public void Horn()
    {
        PlayHaptic(HapticPreset.SoftImpact);
        Play(World.Sound.GetClip("horn"));
    }

    /// <summary>Plays the tick of a wheel of fortune when the next slice reaches the pointer.</summary>
    public void WheelTicks()
    {
        PlayHaptic(HapticPreset.SoftImpact);
        Play(World.Sound.GetClip("tick"));
    }

    /// <summary>Plays the tick of the clock for one of the last seconds of a level. The last three are louder.</summary>
    public void ClockTicks(int secondsLeft) => Play(World.Sound.GetClip("clock"), volume: secondsLeft <= 3 ? 1 : 0.7f);

    /// <summary>Plays the sound of a lost level or canoe race.</summary>
    public void TimeUp()
    {
        PlayHaptic(HapticPreset.Failure);
        Play(World.Sound.GetClip("fail"));
    }

    public static bool IsSoundOn { get => GetFlag("Sound"); set => SetFlag("Sound", value); }

    /// <summary>Whether the player wants vibrations, or the ticks that replace them.</summary>
    public static bool IsVibrationOn { get => GetFlag("Vibration"); set => SetFlag("Vibration", value); }

    static bool GetFlag(string key) => World.Current.Preferences.GetFlag(key, true);

    static void SetFlag(string key, bool value)
    {
        World.Current.Preferences.SetFlag(key, value);
        instance?.ApplySettings();
    }

    void ApplySettings()
    {
        World.Sound.Volume = IsSoundOn ? 1 : 0;
        World.Sound.Haptics.IsEnabled = IsVibrationOn;
    }

    protected override void OnCreate()
    {
        if (!TryBecomeSingleton())
            return;
        ApplySettings();
        while (sourceList.Count < MaxSources)
            sourceList.Add(Owner.Add<SoundSource>());
        sittingSoundList = Clips("sit-1", "sit-2", "sit-3");
        selectSoundList = Clips("seat-up-1", "seat-up-2");
        dropSoundList = Clips("seat-down-1", "seat-down-2");
        winSound = World.Sound.GetClip("win");
        World.Touch.Tapped += OnButtonTapped;
    }

    protected override void OnDestroy() => World.Touch.Tapped -= OnButtonTapped;

    void OnButtonTapped(Button button)
    {
        ButtonClick();
        Play(World.Sound.GetClip("button"));
    }

    List<SoundClip> Clips(params string[] names) => [.. names.Select(World.Sound.GetClip)];

    void PlayHaptic(HapticPreset preset) => World.Sound.Haptics.Play(preset);

    /// <summary>
    /// Returns how much faster a clip has to play to sound at a step of the scale. All notes of this scale go well together.
    /// </summary>
    static float PitchOf(int step)
    {
        ReadOnlySpan<int> halfTones = [0, 2, 4, 7, 9];
        return MathF.Pow(2, step / Octave + halfTones[step % Octave] / 12f);
    }

    void PlayRandom(List<SoundClip> clips, float pitch = 1)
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

using CoachHop.Game.Foundation;

namespace CoachHop.Game.EventsProgression;

/// <summary>Wins in a row lead up a road with a chest at every fifth step.</summary>
public static partial class WinStreak
{
    const int Road = 50, Leg = 5;

    static EventManager? Events => EventManager.instance;

    /// <summary>A streak that stands right on a chest can't fall.</summary>
    public static bool IsAtStake => InLevel && !IsFirst && Count + 1 > Chests * Leg;

    /// <summary>Takes a step away, which a win gives back with another: a closed game has lost it.</summary>
    public static void FirstMove()
    {
        if (IsOn && !InLevel && Count < Road)
            (InLevel, IsFirst, Count) = (true, Count == 0, Count - 1);
    }

    public static void Won()
    {
        if (!InLevel)
            return;
        (InLevel, Count) = (false, Count + (IsFirst ? 1 : 2));
        if (Count / Leg > Chests)
            (Chests, HasNews) = (Count / Leg, true);
    }

    public static void GaveUp()
    {
        if (!InLevel)
            return;
        Events?.WinStreakLost(Count + 1);
        FallBack();
    }

    static void FallBack() => (InLevel, Count) = (false, Chests * Leg);
}

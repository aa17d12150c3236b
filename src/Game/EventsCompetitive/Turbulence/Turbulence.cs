/*
 * Keeps the progress of the seven-win challenge in the stored preferences and changes it only
 * while the challenge is on. Won moves the step up, Lost marks a failure, and Continued takes that
 * mark back. GaveUp also books the loss, which turns IsAtStake off until Settle clears the
 * booking; Settle leaves the step and the failure mark as they are.
 */
using CoachHop.Engine;
using CoachHop.Game.EventsProgression;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.EventsCompetitive;

/// <summary>Seven wins without a loss lead through it.</summary>
public static class Turbulence
{
    public const int Road = 7;

    static Preferences Stored => World.Current.Preferences;

    public static bool IsOn => RemoteManager.instance!.TurbulenceChallange() && Stored.GetFlag("TrbStarting");

    /// <summary>Levels won so far.</summary>
    public static int Step
    {
        get => Stored.GetInt("turbulenceLevel");
        private set => Stored.SetInt("turbulenceLevel", value);
    }

    static bool HasFailed
    {
        get => Stored.GetFlag("turbulenceFail");
        set => Stored.SetFlag("turbulenceFail", value);
    }

    /// <summary>The loss is booked until the next visit to the menu; until then nothing more can be lost.</summary>
    static bool HasGivenUp
    {
        get => Stored.GetFlag("TrbResetInGame");
        set => Stored.SetFlag("TrbResetInGame", value);
    }

    public static bool IsAtStake => IsOn && !HasGivenUp;

    public static void Settle() => HasGivenUp = false;

    public static void Won()
    {
        if (!IsOn)
            return;
        // Has to be asked before Step changes: only the win that leads from 6 to 7 counts for the
        // mission. Later wins find Step at 7 and are held there.
        if (Step == Road - 1)
            MissionManager.AddMissionCount(MissionID.TurbulenceWin, 1);
        Step = Math.Min(Step + 1, Road);
        // The step is stored even after a failure, but reported only without one.
        if (!HasFailed)
            EventManager.instance?.TubulenceStep(Step);
    }

    public static void Lost()
    {
        if (IsOn)
            HasFailed = true;
    }

    public static void Continued()
    {
        if (IsOn)
            HasFailed = false;
    }

    public static void GaveUp()
    {
        if (IsOn)
            (HasFailed, HasGivenUp) = (true, true);
    }
}

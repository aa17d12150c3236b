using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Events;

partial class Cruise
{
    static Preferences Stored => World.Current.Preferences;

    internal static CruiseEventSettings Settings =>
        RemoteConfig.GetInstance().GetRecord<CruiseEventSettings>("cruise_event_settings", it => it.IsValid);

    static EventRewardSO Prizes => RemoteConfig.GetInstance().GetRecord<EventRewardSO>("cruise_event_rewards", it => it.IsValid);

    /// <summary>Whether the player has joined the cruise contest of this league season.</summary>
    public static bool IsJoined
    {
        get => Stored.GetFlag("cruise_event_started");
        private set => Stored.SetFlag("cruise_event_started", value);
    }

    /// <summary>Whether the player has seen the page that welcomes them to the cruise contest in this league season.</summary>
    public static bool IsInvited
    {
        get => Stored.GetFlag("cruise_event_invited");
        set => Stored.SetFlag("cruise_event_invited", value);
    }

    /// <summary>The <see cref="MultiplierIndex"/> that the player last saw on the page of the cruise contest.</summary>
    public static int SeenMultiplierIndex
    {
        get => Math.Clamp(Stored.GetInt("cruise_event_seenLevel"), 0, Multipliers.Count - 1);
        set => Stored.SetInt("cruise_event_seenLevel", value);
    }

    /// <summary>Whether the player has seen the rules of the cruise contest.</summary>
    public static bool IsIntroduced
    {
        get => Stored.GetFlag("cruise_event_info_tuto");
        set => Stored.SetFlag("cruise_event_info_tuto", value);
    }

    /// <summary>The multiplier for the next win, as an index in <see cref="Multipliers"/>.</summary>
    public static int MultiplierIndex
    {
        get => Math.Clamp(Stored.GetInt("cruise_event_multiplierLevel"), 0, Multipliers.Count - 1);
        private set => Stored.SetInt("cruise_event_multiplierLevel", Math.Min(value, Multipliers.Count - 1));
    }

    /// <summary>
    /// Compasses (points of the cruise contest) that the player has won but not yet seen flying into the contest's sign in the menu.
    /// </summary>
    public static int UnseenCompasses
    {
        get => Stored.GetInt("cruise_event_compassCount");
        set => Stored.SetInt("cruise_event_compassCount", value);
    }

    /// <summary>Compasses that the player has won in this season.</summary>
    static int TotalCompasses
    {
        get => Stored.GetInt("cruise_event_totalCompass");
        set => Stored.SetInt("cruise_event_totalCompass", value);
    }

    /// <summary>Whether the player's last level was lost and not continued. The multiplier then starts over.</summary>
    static bool HasFailed
    {
        get => Stored.GetFlag("cruise_event_failed");
        set => Stored.SetFlag("cruise_event_failed", value);
    }

    /// <summary>Days that were left of the contest when the player joined it.</summary>
    static float DaysWhenJoined
    {
        get => Stored.GetFloat("endgame_totaldays");
        set => Stored.SetFloat("endgame_totaldays", value);
    }
}

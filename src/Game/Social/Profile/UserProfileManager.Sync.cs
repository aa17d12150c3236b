using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

// Reports the player's choices to the services, one request at a time. Choices made meanwhile are sent in the next request.
partial class UserProfileManager
{
    /// <summary>
    /// Fetches the player's profile from the services, once in each run of the game, and reports choices that they don't know yet. Without
    /// an answer, the next call tries again.
    /// </summary>
    public static void OnMenuBuilt() => World.Current.FireAndForget(Sync());

    static Task Sync()
    {
        var state = SyncState.Instance;
        if (state.Running is not { IsCompleted: false })
            state.Running = Sync(state);
        return state.Running;
    }

    static async Task Sync(SyncState state)
    {
        if (!state.HasFetchedProfile)
        {
            var answer = await SocialClient.Ask<SocialPlayer>("/player", new(), "social_player_timeout", 5);
            if (answer is not { IsSuccess: true, Data: { } player })
                return;
            state.HasFetchedProfile = true;
            EventManager.instance?.SocialReady("Social");
            SocialPlayer.Me = player;
            // If the services know nothing that the player has chosen, although choices are stored here, they have lost the player's data.
            // Then everything is reported again.
            if (AreDefaults(player.playerName, player.profilePicture, player.status, player.badge)
                && !AreDefaults(Name, $"{PortraitId}", Frame, Badge))
                IsSynced = false;
            if (IsSynced)
                Apply(player);
        }
        while (!IsSynced)
        {
            var sent = new PlayerUpdateRequest();
            var answer = await SocialClient.Ask<SocialPlayer>("/player/save", sent, "social_player_timeout", 5);
            var me = SocialPlayer.Me;
            if (answer.IsSuccess)
            {
                SocialPlayer.Me = answer.Data ?? sent.Fill(me);
                IsSynced = sent.IsCurrent;
            }
            else if (!answer.IsRefused)
                return;
            else if (sent.player_name != NameOrDefault(me.playerName))
            {
                // The services refused a request with a new name, so the name is taken as the reason. The earlier name returns, and
                // everything else is sent again.
                if (sent.player_name == Name)
                {
                    Change(it =>
                    {
                        it.userName = me.playerName;
                        it.userNameChanged = NameOrDefault(me.playerName) != DefaultName;
                    });
                    IsNameFinal = false;
                }
            }
            else if (sent.IsCurrent)
            {
                Apply(me);
                IsSynced = true;
            }
        }
    }

    /// <summary>Whether these are the values of a player who has never chosen anything.</summary>
    static bool AreDefaults(string name, string portrait, int frame, int badge) =>
        (NameOrDefault(name), portrait, frame, badge) == (DefaultName, $"{Art.Portrait.FirstForPlayers}", 0, UserProfile.NoBadge);

    /// <summary>Replaces the stored choices with those that the services know, which may come from another computer.</summary>
    static void Apply(SocialPlayer player) => Change(it =>
    {
        it.userName = player.playerName;
        it.frameID = player.status;
        it.badgeID = KnowsBadges ? player.badge : UserProfile.NoBadge;
        if (int.TryParse(player.profilePicture, NumberStyles.None, CultureInfo.InvariantCulture, out var portrait))
            it.ppID = portrait;
    });

    sealed class SyncState : LazySingleton<SyncState>
    {
        /// <summary>Whether the services have sent the player's profile in this run of the game.</summary>
        public bool HasFetchedProfile;

        public Task? Running;
    }
}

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
    public static void InMenu() => World.Current.Run(Tell());

    static Task Tell()
    {
        var talk = Talk.Instance;
        return talk.Running is { IsCompleted: false } running ? running : talk.Running = Tell(talk);
    }

    static async Task Tell(Talk talk)
    {
        if (!talk.IsKnown)
        {
            if (await SocialClient.Ask<SocialPlayer>("/player", new(), "social_player_timeout", 5) is not { IsYes: true, Data: { } player })
                return;
            talk.IsKnown = true;
            EventManager.instance?.SocialReady("Social");
            SocialPlayer.Known = player;
            // If the services know nothing that the player has chosen, although choices are stored here, they have lost the player's data.
            // Then everything is reported again.
            if (IsNew(player.playerName, player.profilePicture, player.status, player.badge) && !IsNew(Name, $"{PortraitId}", Frame, Badge))
                IsTold = false;
            if (IsTold)
                Take(player);
        }
        while (!IsTold)
        {
            var sent = new PlayerUpdateRequest();
            var answer = await SocialClient.Ask<SocialPlayer>("/player/save", sent, "social_player_timeout", 5);
            var known = SocialPlayer.Known;
            if (answer.IsYes)
                SocialPlayer.Known = answer.Data ?? sent.Fill(known);
            else if (!answer.IsNo)
                return;
            else if (sent.player_name != NameOr(known.playerName))
            {
                // The services refused a request with a new name, so the name is taken as the reason. The earlier name returns, and
                // everything else is sent again.
                if (sent.player_name == Name)
                {
                    Change(it => (it.userName, it.userNameChanged) = (known.playerName, NameOr(known.playerName) != NewName));
                    IsNameFinal = false;
                }
                continue;
            }
            else if (sent.IsCurrent)
                Take(known);
            IsTold = answer.IsNo || sent.IsCurrent;
        }
    }

    /// <summary>Whether these are the values of a player who has never chosen anything.</summary>
    static bool IsNew(string name, string portrait, int frame, int badge) =>
        (NameOr(name), portrait, frame, badge) == (NewName, $"{Art.Portrait.FirstForPlayers}", 0, UserProfile.NoBadge);

    /// <summary>Replaces the stored choices with those that the services know, which may come from another computer.</summary>
    static void Take(SocialPlayer player) => Change(it =>
    {
        (it.userName, it.frameID) = (player.playerName, player.status);
        it.badgeID = KnowsBadges ? player.badge : UserProfile.NoBadge;
        if (int.TryParse(player.profilePicture, NumberStyles.None, CultureInfo.InvariantCulture, out var portrait))
            it.ppID = portrait;
    });

    sealed class Talk : LazySingleton<Talk>
    {
        /// <summary>Whether the services have sent the player's profile in this run of the game.</summary>
        public bool IsKnown;

        public Task? Running;
    }
}

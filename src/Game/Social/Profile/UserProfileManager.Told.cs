using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>What the services hear of the player's choices: one after the other, and only its own answer decides about each.</summary>
partial class UserProfileManager
{
    /// <summary>Asks who the player is, once a run, and tells what they don't know yet. What nobody answers is told again.</summary>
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
            // Who is new to them though he isn't new here has been forgotten there.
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
                // It's the name that they refuse. All else is told again without it.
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

    /// <summary>Nothing was ever chosen.</summary>
    static bool IsNew(string name, string portrait, int frame, int badge) =>
        (NameOr(name), portrait, frame, badge) == (NewName, $"{Art.Portrait.Driver}", 0, UserProfile.NoBadge);

    /// <summary>Nothing was chosen here that they don't know, so what they know holds: it may come from another computer.</summary>
    static void Take(SocialPlayer player) => Change(it =>
    {
        (it.userName, it.frameID) = (player.playerName, player.status);
        it.badgeID = KnowsBadges ? player.badge : UserProfile.NoBadge;
        if (int.TryParse(player.profilePicture, NumberStyles.None, CultureInfo.InvariantCulture, out var portrait))
            it.ppID = portrait;
    });

    sealed class Talk : LazySingleton<Talk>
    {
        /// <summary>They have said in this run who the player is.</summary>
        public bool IsKnown;

        public Task? Running;
    }
}

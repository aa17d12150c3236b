/*
 * Builds the popup that invites the player to the social networks in the remote settings, with one
 * tile for each usable button. A tap only passes the network to `HadrixSocialIntegration`, which
 * opens the link and remembers it. The reward is granted there when the game regains focus, so no
 * code here gives coins. The tiles read the stored reward flag through the same class to choose
 * between coin and check mark.
 */
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Invites the player to the game's pages on social networks.</summary>
public static class FollowPage
{
    const float Width = 392, Height = 176;

    static HadrixSocialIntegration SocialIntegration => HadrixSocialIntegration.GetInstance();

    public static Page Open()
    {
        var buttons = HadrixSocialIntegration.GetActiveButtons();
        var page = HadrixPopupManager.Make("Follow us!", Tone.Pink, canClose: true);
        Dialogs.AddText(page.Body, Text([.. buttons.Select(button => button.Coins)]));
        // Three networks, for example, give a row of two and a row of one.
        foreach (var pair in buttons.Chunk(2))
        {
            var row = Ui.Row(page.Body, 24);
            foreach (var button in pair)
                AddButton(row, button);
        }
        page.Open();
        if (buttons.Count > 0)
        {
            var names = string.Join(',', buttons.Select(button => button.name));
            Hadrix.Event("tamber_socials_show_popup", -1, Params.New().Set("socialButtons", names));
        }
        return page;
    }

    static string Text(int[] rewards)
    {
        // `Max` throws on an empty array of numbers, so an empty list counts as 0 and gets the
        // text without coins.
        var most = rewards.DefaultIfEmpty().Max();
        if (most == 0)
            return "Follow us for updates and giveaways.";
        // Rewards of 50 and 50 give "50 coins"; 50 and 20 give "up to 50 coins".
        var coins = rewards.All(reward => reward == most) ? $"{most} coins" : $"up to {most} coins";
        return $"Follow us for updates, giveaways, and {coins} just for hopping on board.";
    }

    static void AddButton(SceneObject row, SocialButtonData button)
    {
        var type = button.Type;
        // Both lambdas below share this variable, so a tap hides the coin before the reward is
        // granted. It starts as false whenever the page is built again.
        var isOpened = false;
        var tile = Ui.Tile(row, Width, Height);
        tile.Name = $"{type}";
        var (icon, tone) = IconOf(type);
        Ui.Token(tile, icon, tone, 120).At(84, 4, 0);
        var middle = button.Coins > 0 ? 34 : 4;
        Ui.Label(tile, $"{type}", style: TextStyles.Plain(44)).In(220, 60).At(-126, middle, 1);
        if (button.Coins > 0)
        {
            Ui.Label(tile, $"+{button.Coins}", style: TextStyles.Plain(46, TextStyles.Strong)).In(110, 60).At(-98, -32, 1);
            Ui.Icon(tile, Icon.Coin, 58).At(-186, -32, 1)
                .ShowWhile(() => !isOpened && !HadrixSocialIntegration.HasReceivedSocialReward(type));
            Ui.CheckMark(tile).At(-186, -32, 1).ShowWhile(() => HadrixSocialIntegration.HasReceivedSocialReward(type));
        }
        tile.Add<Button>(it => it.Tapped = () =>
        {
            isOpened = true;
            SocialIntegration.SocialButtonClick(type);
        });
    }

    /// <summary>Returns an icon that shows what a social network is about, and a colour for it.</summary>
    static (Icon, Tone) IconOf(SocialMediaType type) => type switch
    {
        SocialMediaType.Instagram => (Icon.Photo, Tone.Pink),
        SocialMediaType.Facebook => (Icon.People, Tone.Blue),
        SocialMediaType.TikTok => (Icon.Video, Tone.Purple),
        _ => (Icon.Chat, Tone.Orange)
    };
}

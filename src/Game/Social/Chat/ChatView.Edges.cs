using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

// The parts of the chat that cover its messages: the header with the team's name at the top, and the text field at the bottom.
partial class ChatView
{
    const float HeaderHeight = 180;

    /// <summary>Height that the text field and the menu's tabs cover at the bottom of the window.</summary>
    const float DockTop = MenuTabs.Height + 192;

    TextInput input = null!;

    void AddHeader(SceneObject root)
    {
        var head = Ui.Element(root, "Head", 0, 0);
        StretchAcrossWindow(head, 1, HeaderHeight + 200, 200);
        head.Add<Plate>(plate => plate.Make = WidgetPictures.Dock);
        head.Add<TouchBlocker>();
        var it = Ui.Element(root, "Team", View.Width, HeaderHeight).At(0, -HeaderHeight / 2, 0.5f, 1);
        var crest = Ui.Picture(it, Crests.Of(0, 150)).At(100, -2, 0);
        var name = Ui.Label(it, " ", style: TextStyles.On(Tone.Navy, 62) with { HorizontalAlign = TextAlign.Start, IsRichText = false })
            .In(410, 80, least: 0.6f).At(400, 22, 0);
        Ui.Label(it, " ", style: TextStyles.On(Tone.Navy, 36) with { HorizontalAlign = TextAlign.Start }).In(410, 50).At(400, -42, 0)
            .BindText(DescribeOnlineMembers);
        Ui.Icon(it, Icon.Next, 62).At(-50, 0, 1);
        it.Add<Button>(button => button.Tapped = () => Owner.GetAbove<TeamTab>()!.Show<TeamPage>());
        HeartGauge.Build(it).Owner.At(-260, 0, 1);
        Show();
        this.Listen<TeamChanged>(Show);

        void Show()
        {
            if (Teams.Mine is not { } team)
                return;
            crest.Picture = Crests.Of(team.Badge, 150);
            name.Text = team.Name;
        }
    }

    static string DescribeOnlineMembers()
    {
        if (!TeamChat.IsAvailable)
            return "The chat is closed";
        if (!TeamChat.IsConnected)
            return "Connecting...";
        return Teams.Mine switch
        {
            null => "",
            { Size: 1 } => "Only you so far",
            var team => $"{Math.Max(1, team.OnlineCount)} of {team.Size} online"
        };
    }

    void AddDock(SceneObject root)
    {
        const float height = DockTop - MenuTabs.Height;
        var dock = Ui.Element(root, "Dock", 0, 0);
        StretchAcrossWindow(dock, 0, DockTop + 200, 200);
        dock.Add<Plate>(plate => plate.Make = WidgetPictures.Dock);
        dock.Add<TouchBlocker>();
        dock.ShowWhile(() => TeamChat.IsAvailable);
        var it = Ui.Element(root, "Writing", View.Width, height).At(0, MenuTabs.Height + height / 2 + 4, 0.5f, 0)
            .ShowWhile(() => TeamChat.IsAvailable);
        var ask = Ui.Button(it, Icon.Heart, Tone.Pink, AskForLives, 128).At(100, 6, 0);
        ask.Owner.Name = "Ask for lives";
        var pause = Ui.Element(ask.Owner, "Pause", 150, 48).At(0, -62);
        pause.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h));
        Ui.Label(pause, " ", style: TextStyles.On(Tone.Navy, 34)).In(136, 44).At(0, 2)
            .BindText(() => TimeLeftText.Format(TeamHelp.WaitTimeLeft));
        pause.ShowWhile(() => TeamHelp.WaitTimeLeft > TimeSpan.Zero);
        ask.EnableWhile(() => TeamHelp.CanAsk);
        // A disabled button doesn't react to taps. An invisible button in front of it tells the player why it is disabled.
        Ui.Element(ask.Owner, "Why", 128, 128).At(0, 0).ShowWhile(() => !TeamHelp.CanAsk)
            .Add<Button>(why => why.Tapped = () => Ui.Bubble(ask.Owner, bubble => Ui.Label(bubble, WhyNoLives(), 42)));
        input = Ui.Input(it, "Write to your team", TeamChat.Draft, _ => { }, TeamChat.MaxTextLength, 690).At(0, 6);
        input.Changed = text => TeamChat.Draft = text;
        // Enter sends the text, and the player can immediately write the next one. A tap outside the field doesn't send the text, but
        // leaves it in the field.
        input.Submitted = () =>
        {
            Send();
            input.Focus();
        };
        Ui.Button(it, Icon.Send, Tone.Green, Send, 128).At(-100, 6, 1);
    }

    static string WhyNoLives() => TeamHelp.MissingLives == 0 ? "Your lives are full."
        : TeamHelp.WaitTimeLeft > TimeSpan.Zero ? $"You can ask again in {TimeLeftText.Format(TeamHelp.WaitTimeLeft)}."
        : FriendServerClient.NoAnswerMessage;

    void AskForLives() => TeamTab.RunRequest(async () =>
    {
        var refusal = await TeamHelp.Ask();
        if (refusal == null)
            GoToNewest();
        return refusal;
    });

    void Send()
    {
        TeamChat.Say(input.Text);
        input.Text = TeamChat.Draft = "";
        GoToNewest();
    }

    /// <summary>Makes the list scroll to what the player has just sent.</summary>
    void GoToNewest()
    {
        view.Stop();
        followsNewest = true;
        isOutdated = true;
    }

    static void StretchAcrossWindow(SceneObject it, float edge, float height, float beyond)
    {
        var box = it.Box!;
        box.AnchorMin = new(0, edge);
        box.AnchorMax = new(1, edge);
        box.ExtraSize = new(80, height);
        box.Offset = new Vector2(0, (height / 2 - beyond) * (edge > 0 ? -1 : 1));
    }
}

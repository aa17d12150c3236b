using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Social;

// Rows in which somebody asks for lives, or asks to join the team.
static partial class ChatRows
{
    const float HelpWidth = 850, GiverSize = 74;
    const int MaxGivers = 3;

    static void FillHelp(SceneObject row, ChatMessage line, float top)
    {
        const float left = 166, bar = 330;
        var help = line.Help!;
        var own = line.IsMine;
        var card = AddBubble(row, "Request", new(HelpWidth, HelpHeight), BubbleKind.Request, own, top);
        if (!own)
            AddFace(row, SenderOf(line), top + HelpHeight);
        var heart = Ui.Icon(card, Icon.Heart, 136).At(90, 8, 0).Owner;
        Ui.Label(heart, $"{help.requested - help.received}", style: TextStyles.On(Tone.Red, 62)).At(0, 6);
        // The name has a line of its own. Otherwise a long name would leave no room for the words after it.
        if (!own)
            Write(SenderOf(line).playerName, TextStyles.Plain(36, TextStyles.Strong), -46);
        Write(own ? "You need lives" : "Needs lives", TextStyles.Plain(46), own ? -50 : -94);
        var given = Ui.Bar(card, bar, (float)help.received / help.requested, Tone.Red, 56).At(left + bar / 2, own ? -2 : -44, 0);
        Ui.Label(given, $"{help.received}/{help.requested}");
        Ui.Label(card, TimeTextOf(line), style: TextStyles.Plain(SmallTextSize, TextStyles.Pale))
            .At(left + (own ? 40 : 310), own ? 40 : 126, 0, 0);
        if (own)
            AddGivers(card, help);
        else
        {
            var isWanted = !help.IsHelpedByMe && Teams.Mine?.Members.Any(member => member.Id == line.SenderId) == true;
            // Beside the heart, the letters of "Given" would be much smaller than those of "Give".
            var (text, icon) = help.IsHelpedByMe ? ("Given", (Icon?)null) : ("Give", Icon.Heart);
            Ui.Button(card, text, Tone.Green, () => Give(row, line), 262, 120, icon).At(-150, 4, 1)
                .EnableWhile(() => isWanted && TeamChat.IsConnected);
        }

        void Write(string text, TextStyle style, float y)
        {
            var room = own ? 430 : 385;
            Ui.Label(card, text, style: style with { HorizontalAlign = TextAlign.Start, IsRichText = false }).In(room, 64, least: 0.75f)
                .At(left + room / 2, y, 0, 1);
        }
    }

    static void AddGivers(SceneObject card, HelpRequest help)
    {
        var faces = Ui.Row(card, -14);
        // Members who gave a life and then left the team aren't shown, because their portraits are no longer known.
        var members = help.senders.Select(id => Teams.Mine?.Members.FirstOrDefault(member => member.Id == id)).OfType<TeamMember>();
        foreach (var giver in members.TakeLast(MaxGivers))
            Faces.Put(faces, giver.Player, GiverSize);
        faces.At(-36 - faces.Box!.Size.X / 2, 4, 1);
    }

    /// <summary>Gives a member a life. A heart flies to the bar that counts the given lives, even if the row moves meanwhile.</summary>
    static void Give(SceneObject row, ChatMessage line)
    {
        var canvas = row.GetAbove<Canvas>()!.Owner;
        if (row.GetBelow<ButtonLook>() is { } look && row.GetBelow<Bar>() is { } bar)
            Ui.Fly(canvas, Icon.Heart, look.Owner.Position, bar.Owner, 1);
        TeamTab.RunRequest(() => TeamHelp.Give(line));
    }

    static void FillAsker(SceneObject row, TeamMember who)
    {
        var width = row.Box!.Size.X - 2 * Edge;
        var it = Ui.Element(row, "Asks to join", width, AskerHeight - 10).At(0, -AskerHeight / 2, 0.5f, 1);
        it.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Tile(w, h, Tone.Cream));
        Faces.Put(it, who.Player, 108).At(90, 4, 0);
        var room = width - 170 - 300;
        Write(who.Player.playerName, 48, null, 30);
        Write("asks to join", 38, TextStyles.Pale, -26);
        AddAnswer("Reject", Icon.Close, Tone.Red, -216, Teams.Reject);
        AddAnswer("Let in", Icon.Check, Tone.Green, -84, Teams.Accept);

        void AddAnswer(string name, Icon icon, Tone tone, float x, Func<TeamMember, Task<Answer<Team>>> give)
        {
            var view = row.GetAbove<ChatView>()!;
            var button = Ui.Button(it, icon, tone, () => view.Decide(() => give(who)), 116).At(x, 4, 1);
            button.EnableWhile(() => view.CanDecide).Owner.Name = name;
        }

        void Write(string text, float size, SKColor? color, float y) =>
            Ui.Label(it, text, style: TextStyles.Plain(size, color) with { HorizontalAlign = TextAlign.Start, IsRichText = false })
                .In(room, 66, least: 0.7f)
                .At(170 + room / 2, y, 0);
    }
}

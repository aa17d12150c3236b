using System.Globalization;
using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Social;

/// <summary>Draws the rows of the chat, and calculates their heights.</summary>
static partial class ChatRows
{
    const float TextSize = 44, SmallTextSize = 32, NameSize = 36, MaxWidth = 612, Padding = 34;

    /// <summary>
    /// `Edge`: Distance from the player's own bubbles to the right edge. `Left`: Distance from the left edge to the bubbles of others, with
    /// room for their portraits.
    /// </summary>
    const float Edge = 36, Left = 146;

    const float DayHeight = 84, PillHeight = 58, HelpHeight = 222, AskerHeight = 172, NameHeight = 46, FootHeight = 44, FailedHeight = 76;

    static readonly SKColor sendingColor = new(0xFF3F8F45);

    static readonly TextStyle textStyle =
        TextStyles.Plain(TextSize) with { HorizontalAlign = TextAlign.Start, IsRichText = false, MinSize = null };

    static readonly TextStyle ownTextStyle = TextStyles.On(Tone.Green, TextSize) with
    {
        HorizontalAlign = TextAlign.Start, IsRichText = false, MinSize = null, Spacing = -0.022f
    };

    /// <summary>
    /// The text of a message that is shown as a short note, such as "You got 3 lives"; null if the message isn't shown as a note.
    /// </summary>
    static string? NoteOf(ChatMessage line) => line switch
    {
        { Help: { IsFull: true } help } => HelpNoteOf(line, help),
        { Payload.join_accept: { } news } when ActedAlone(news) => $"{TargetOf(news)} has joined",
        { Payload.join_accept: { } news } => $"{ActorOf(news)} has let {TargetOf(news)} in",
        { Payload.kick: { } news } when ActedAlone(news) => $"{TargetOf(news)} has left",
        { Payload.kick: { } news } => $"{ActorOf(news)} has removed {TargetOf(news)}",
        _ => null
    };

    static bool ActedAlone(MemberNews news) => news.social_id == news.target_social_id;

    static string HelpNoteOf(ChatMessage line, HelpRequest help)
    {
        // If the giver has left the team, the name is no longer known.
        var giver = line.IsMine && help.senders is [var id] ? PlayerOf(id).playerName : "";
        if (giver != "")
            return $"{giver} gave you a life";
        var receiver = line.IsMine ? "You" : SenderOf(line).playerName;
        var lives = help.received == 1 ? "life" : "lives";
        return $"{receiver} got {help.received} {lives}";
    }

    static string ActorOf(MemberNews news) => PlayerOf(news.social_id, news.player_name).playerName;
    static string TargetOf(MemberNews news) => PlayerOf(news.target_social_id, news.target_player_name).playerName;

    /// <summary>
    /// The size that the text of a message takes up in its bubble. Callers should remember it, because measuring text is slow.
    /// </summary>
    public static SKSize Measure(string text) => TextLayout.Measure(text, textStyle, MaxWidth);

    public static ChatEntry MakeEntry(ChatMessage line, SKSize words, string day, string team)
    {
        var height = ContentHeight(line, words);
        if (day != "")
            height += DayHeight;
        if (line.State == ChatState.Failed)
            height += FailedHeight;
        return new(line, null, day, height, team, line.State, line.Help?.received ?? 0, line.Help?.IsHelpedByMe == true);
    }

    public static ChatEntry MakeEntry(TeamMember asker) => new(null, asker, "", AskerHeight);

    /// <summary>Adds the content of a chat row, which must be empty before.</summary>
    /// <param name="words">The size that <see cref="Measure"/> has returned for the text.</param>
    /// <param name="hasArrived">Whether the server has just confirmed the message. Its bubble then changes colour gradually.</param>
    public static void Fill(SceneObject row, ChatEntry entry, SKSize words, bool hasArrived)
    {
        var top = 0f;
        if (entry.Day != "")
        {
            AddNote(row, entry.Day, -DayHeight / 2 + 10);
            top = DayHeight;
        }
        if (entry.Asker != null)
            FillAsker(row, entry.Asker);
        else if (NoteOf(entry.Line!) is { } note)
            AddNote(row, note, -top - PillHeight / 2);
        else if (entry.Line!.Help != null)
            FillHelp(row, entry.Line, top);
        else
            FillText(row, entry, words, top, hasArrived);
    }

    static float ContentHeight(ChatMessage line, SKSize words)
    {
        if (NoteOf(line) != null)
            return PillHeight;
        return line.Help != null ? HelpHeight : TextHeight(line, words);
    }

    static float TextHeight(ChatMessage line, SKSize words) => 18 + (line.IsMine ? 0 : NameHeight) + words.Height + FootHeight + 12;

    static void FillText(SceneObject row, ChatEntry entry, SKSize words, float top, bool hasArrived)
    {
        var line = entry.Line!;
        var waits = entry.State != ChatState.Sent;
        var own = line.IsMine;
        var time = TimeTextOf(line);
        var nameStyle = TextStyles.Plain(NameSize, TextStyles.Strong) with { IsRichText = false };
        var clockWidth = waits ? 46f : 0;
        var timeWidth = TextLayout.Measure(time, TextStyles.Plain(SmallTextSize)).Width + clockWidth;
        var sender = SenderOf(line);
        var nameWidth = own ? 0 : TextLayout.Measure(sender.playerName, nameStyle).Width;
        var widest = Math.Max(words.Width, Math.Max(timeWidth, nameWidth));
        var size = new Vector2(widest + 2 * Padding, TextHeight(line, words));
        var kind = waits ? BubbleKind.Sending
            : own ? BubbleKind.Own
            : BubbleKind.Theirs;
        var bubble = AddBubble(row, "Line", size, kind, own, top);
        if (hasArrived)
            AnimateConfirmation(bubble, size);
        if (!own)
        {
            Ui.Label(bubble, sender.playerName, style: nameStyle).At(Padding + nameWidth / 2, -18 - NameHeight / 2, 0, 1);
            AddFace(row, sender, top + size.Y);
        }
        var (style, timeColor) = kind switch
        {
            BubbleKind.Sending => (textStyle with { Color = sendingColor }, sendingColor),
            BubbleKind.Own => (ownTextStyle, SKColors.White),
            _ => (textStyle, TextStyles.Pale)
        };
        // A text in a right-to-left script begins at the right side of its bubble.
        var isRight = TextLayout.IsRightToLeft(line.Text!);
        var middle = Padding + words.Width / 2;
        var textY = -18 - (own ? 0 : NameHeight) - words.Height / 2;
        Ui.Label(bubble, line.Text!, style: style, maxWidth: MaxWidth + 2).At(isRight ? -middle : middle, textY, isRight ? 1 : 0, 1);

        Ui.Label(bubble, time, style: TextStyles.Plain(SmallTextSize, timeColor))
            .At(-Padding - timeWidth / 2 - clockWidth / 2, 34, 1, 0);
        if (entry.State == ChatState.Waiting)
            Ui.Icon(bubble, Icon.Clock, 42).At(-Padding - 14, 34, 1, 0);
        if (entry.State == ChatState.Failed)
            AddFailure(row, bubble, line, top + size.Y);
    }

    static void AddFailure(SceneObject row, SceneObject bubble, ChatMessage line, float below)
    {
        Ui.Badge(bubble, "!");
        // If the server didn't answer, this text needn't say so: the chat's header already shows whether there is a connection.
        var text = line.FailureReason is "" or FriendServerClient.NoAnswerMessage ? "Not sent. Tap to send again"
            : $"{line.FailureReason} Tap to send again";
        var width = TextLayout.Measure(text, TextStyles.On(Tone.Red, 36)).Width + 50;
        var again = Ui.Element(row, "Send again", width, 60).At(-Edge - width / 2, -below - 42, 1, 1);
        again.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h, Tone.Red));
        Ui.Label(again, text, style: TextStyles.On(Tone.Red, 36)).At(0, 3);
        again.Add<Button>(button => button.Tapped = () => TeamChat.SendOwn(line));
        bubble.Add<Button>(button => button.Tapped = () => TeamChat.SendOwn(line));
    }

    /// <summary>Gradually changes the colour of a message's bubble from left to right when the server has confirmed the message.</summary>
    static void AnimateConfirmation(SceneObject bubble, Vector2 size)
    {
        var before = Ui.Element(bubble, "On its way", size.X, size.Y).At(0, 0)
            .Add<Image>(it =>
            {
                it.Picture = WidgetPictures.ChatBubble(size.X, size.Y, BubbleKind.Sending, true);
                it.FillFrom = FillFrom.Right;
            });
        Tween.Value(1, 0, 0.25, part => before.FillAmount = part, before).OnEnd(before.Owner.Destroy).RealTime();
    }

    static void AddNote(SceneObject row, string text, float y)
    {
        var style = TextStyles.On(Tone.Navy, 36) with { IsRichText = false };
        var it = Ui.Element(row, "Note", Math.Min(1000, TextLayout.Measure(text, style).Width + 56), PillHeight).At(0, y, 0.5f, 1);
        it.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h));
        Ui.Label(it, text, style: style).In(it.Box!.Size.X - 30, PillHeight).At(0, 2);
    }

    static SceneObject AddBubble(SceneObject row, string name, Vector2 size, BubbleKind kind, bool isOwn, float top)
    {
        var it = Ui.Element(row, name, size.X, size.Y).At(isOwn ? -Edge - size.X / 2 : Left + size.X / 2, -top - size.Y / 2, isOwn ? 1 : 0, 1);
        it.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.ChatBubble(w, h, kind, isOwn));
        return it;
    }

    static void AddFace(SceneObject row, BoardPlayer who, float below) => Faces.Put(row, who, 92).At(80, -below + 50, 0, 1);

    static BoardPlayer SenderOf(ChatMessage line) => PlayerOf(line.SenderId, line.SenderName, line.SenderPicture);

    /// <summary>
    /// Returns a player with the current name and portrait, so that all messages of a member look alike, even after a change. If the player
    /// is no longer in the team, the name and portrait in the message are used.
    /// </summary>
    static BoardPlayer PlayerOf(string? id, string? name = null, string? picture = null) =>
        Teams.Mine?.Members.FirstOrDefault(member => member.Id == id)?.Player
        ?? new() { playerName = name ?? "", profilePicture = picture ?? "", badge = UserProfile.NoBadge };

    static string TimeTextOf(ChatMessage line) => LocalTimeOf(line).ToString("H:mm", CultureInfo.InvariantCulture);

    /// <summary>
    /// When a message was written, in the player's time zone. A message without a time from the server counts as written now.
    /// </summary>
    public static DateTime LocalTimeOf(ChatMessage line)
    {
        var clock = World.Current.Clock;
        return line.CreatedAt == 0 ? clock.Now : TimeZoneInfo.ConvertTimeFromUtc(DateTime.UnixEpoch.AddMilliseconds(line.CreatedAt), clock.Zone);
    }
}

using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using SkiaSharp;

namespace CoachHop.Game.Social;

/// <summary>
/// The chat of the player's team. The messages scroll behind the team's name at the top and the text field at the bottom. While the newest
/// message is visible, the list scrolls on to each new one. If the player has scrolled up, the list stays where it is.
/// </summary>
sealed partial class ChatView : Component
{
    const float Gap = 26, MaxColumnWidth = 1300;

    /// <summary>
    /// `NearNewest`: If the list is at most this far from the newest message, it scrolls on to new ones. `NearOldest`: If the list is at
    /// most this far from the oldest message, older ones are fetched.
    /// </summary>
    const float NearNewest = 60, NearOldest = 1500;

    const double ScrollSeconds = 0.25;

    /// <summary>
    /// How many texts are measured in one frame. Measuring a thousand new texts in a single frame would stop the game for a moment.
    /// </summary>
    const int TextsPerFrame = 15;

    readonly Dictionary<string, SKSize> sizes = [];
    readonly Dictionary<SceneObject, ChatEntry> drawn = [];
    List<ChatEntry> entries = [];
    SceneObject scroll = null!;
    RowList list = null!;
    ScrollView view = null!;
    bool isOutdated = true, isAsking, hasBegun;
    double askAgainAt, decideAgainAt;

    /// <summary>
    /// The date in the player's time zone when the rows were last made. The names of the days, such as "Yesterday", depend on it.
    /// </summary>
    DateTime today;

    /// <summary>
    /// Whether the list scrolls to new messages. It does if the newest one was visible, or if the player has just sent one.
    /// </summary>
    bool followsNewest = true;

    /// <summary>
    /// Whether the player is pressing a button in the list. If the list moved now, the tap would be lost or reach another message.
    /// </summary>
    bool IsAnyButtonDown => scroll.GetAllBelow<Button>().Any(button => button.IsPressed);

    /// <summary>
    /// Whether the player can answer requests to join the team. After each answer, the buttons are locked until the list has moved.
    /// </summary>
    public bool CanDecide => World.Clock.RealTime >= decideAgainAt;

    /// <summary>
    /// Answers a request to join the team, and locks the buttons of all such requests until the list has moved. Otherwise a second tap
    /// could answer the next request, which moves to the same position.
    /// </summary>
    public void Decide(Func<Task<Answer<Team>>> answer)
    {
        decideAgainAt = double.PositiveInfinity;
        TeamTab.RunRequest(async () =>
        {
            var end = await answer();
            decideAgainAt = World.Clock.RealTime + ScrollSeconds + Page.TouchDelay;
            return end;
        });
    }

    protected override void OnCreate()
    {
        var root = Ui.Edges(Owner, "Chat", isWide: true);
        scroll = Ui.Element(root, "Lines", 0, 0);
        var content = Ui.Element(scroll, "Content", 0, 0);
        view = scroll.Add<ScrollView>(it => it.Content = content.Box!);
        list = scroll.Add<RowList>(it =>
        {
            it.Row = new("Row", row => row.Add<Box>());
            it.Bind = FillRow;
            it.HeightOf = index => entries[index].Height;
            it.Spacing = Gap;
        });
        Ui.Label(root, " ", style: TextStyles.On(Tone.Blue, 60)).At(0, 60).ShowWhile(() => entries.Count == 0)
            .BindText(() => TeamChat.IsComplete ? "Say hello to your team!"
                : TeamChat.IsUnreachable ? FriendServerClient.NoAnswerMessage : " ");
        AddHeader(root);
        AddDock(root);
        Fit();
        this.Listen<ChatChanged>(() => isOutdated = true);
        this.Listen<TeamChanged>(() => isOutdated = true);
    }

    protected override void OnLateFrame()
    {
        Fit();
        if (view.IsMoving)
            followsNewest = view.ScrollOffset.Y >= view.Range.Y - NearNewest;
        isOutdated |= World.Clock.Now.Date != today;
        if (isOutdated && !IsAnyButtonDown)
            Refresh();
        if (hasBegun && followsNewest && MenuTabs.instance?.Current == MenuTab.Teams)
            TeamChat.MarkSeen();
        if (hasBegun && !isOutdated && view.ScrollOffset.Y < NearOldest && TeamChat.HasMore && !isAsking
            && World.Clock.RealTime > askAgainAt)
            World.FireAndForget(AskForOlder());
    }

    /// <summary>
    /// Shows the messages again. When the chat opens, it first shows only the newest ones. The others follow when all texts have been
    /// measured.
    /// </summary>
    void Refresh()
    {
        var first = MeasureTexts();
        if (first > 0 && hasBegun)
            return;
        isOutdated = first > 0;
        Show(first);
    }

    /// <summary>Fits the list to the window. In a wide window, it is a column in the middle.</summary>
    void Fit()
    {
        var window = World.View.Size;
        var size = new System.Numerics.Vector2(Math.Min(window.X, MaxColumnWidth), window.Y);
        if (scroll.Box!.Size == size)
            return;
        scroll.Box.Size = view.Content.Size = size;
        drawn.Clear();
        isOutdated = true;
    }

    async Task AskForOlder()
    {
        isAsking = true;
        var hasAnswered = await TeamChat.FetchOlder();
        if (!hasAnswered)
            askAgainAt = World.Clock.RealTime + 3;
        isAsking = false;
    }

    /// <returns>The index of the first message that can be shown. Its text and all later ones have been measured.</returns>
    int MeasureTexts()
    {
        var lines = TeamChat.Lines;
        var textsLeft = TextsPerFrame;
        for (var i = lines.Count - 1; i >= 0; i--)
            if (lines[i].Text is { } text && !sizes.ContainsKey(text))
            {
                if (textsLeft == 0)
                    return i + 1;
                textsLeft--;
                sizes.Add(text, ChatRows.Measure(text));
            }
        return 0;
    }

    void Show(int from)
    {
        string? anchor = null;
        var top = 0f;
        if (entries.Count > 0)
        {
            var first = Math.Clamp((int)list.Position, 0, entries.Count - 1);
            anchor = entries[first].Id;
            top = list.TopOf(first);
        }
        entries = MakeEntries(from);
        // If the messages don't fill the window, they are at its bottom.
        var height = entries.Sum(entry => entry.Height + Gap) - Gap;
        var below = Gap + (TeamChat.IsAvailable ? DockTop : MenuTabs.CoveredHeight);
        var above = Math.Max(HeaderHeight + Gap, scroll.Box!.Size.Y - below - height);
        list.Refresh(() =>
        {
            list.PaddingTop = above;
            list.PaddingBottom = below;
            list.Count = entries.Count;
        });
        World.Tweens.Kill(view);
        if (!hasBegun)
            view.ScrollOffset = view.Range;
        else
        {
            var now = entries.FindIndex(entry => entry.Id == anchor);
            if (now >= 0)
                view.Shift(list.TopOf(now) - top);
            if (followsNewest)
                ScrollToEnd();
        }
        hasBegun = true;
    }

    void ScrollToEnd()
    {
        var start = view.ScrollOffset.Y;
        new Tween(view, ScrollSeconds, () => start = view.ScrollOffset.Y,
                part => view.ScrollOffset = new(0, start + (view.Range.Y - start) * part))
            .Ease(Ease.OutCubic).RealTime();
    }

    List<ChatEntry> MakeEntries(int from)
    {
        var all = new List<ChatEntry>();
        var day = DateTime.MinValue;
        today = World.Clock.Now.Date;
        var team = ObjectJson.Write(Teams.Mine?.Members.OrderBy(member => member.Id).Select(member => member.Player));
        foreach (var line in TeamChat.Lines.Skip(from))
        {
            var date = ChatRows.LocalTimeOf(line).Date;
            var isFirst = date != day && (all.Count > 0 || date != today);
            all.Add(ChatRows.MakeEntry(line, SizeOf(line), isFirst ? DayName(date) : "", team));
            day = date;
        }
        all.AddRange(Teams.JoinRequests.Select(ChatRows.MakeEntry));
        return all;

        string DayName(DateTime date) => (today - date).Days switch
        {
            0 => "Today",
            1 => "Yesterday",
            _ => date.ToString("d MMMM", CultureInfo.InvariantCulture)
        };
    }

    SKSize SizeOf(ChatMessage? line) => line?.Text is { } text ? sizes[text] : default;

    void FillRow(SceneObject row, int index)
    {
        var entry = entries[index];
        var before = drawn.GetValueOrDefault(row);
        if (entry == before)
            return;
        drawn[row] = entry;
        var isSame = before != null && IsSameMessage(entry, before);
        var hasArrived = isSame && before is { State: ChatState.Waiting } && entry.State == ChatState.Sent;
        if (!isSame)
            row.DestroyChildren();
        var it = Ui.Element(row, "Content", 0, 0);
        it.Box!.Fill();
        ChatRows.Fill(it, entry, SizeOf(entry.Line), hasArrived);
        // If the row shows the same message as before, its old content stays visible until the new one has been drawn.
        WhenDrawn.Replace(it);
    }

    /// <summary>
    /// Whether two entries are about the same message. The player's own messages are compared by their texts, because they get a new id
    /// when the server confirms them.
    /// </summary>
    static bool IsSameMessage(ChatEntry entry, ChatEntry before)
    {
        if (entry.Id == before.Id)
            return true;
        return entry.Line is { IsMine: true, Text: { } text } && before.Line?.Text == text;
    }
}

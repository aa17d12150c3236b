using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Pipes;

/// <summary>
/// Shows the player's moves, the time left and the stage at the top of the window, and a shelf with the chests of the pipe game at the
/// bottom.
/// </summary>
sealed class PipeDisplay : Component
{
    /// <summary>Distance on the progress bar from the start of the first stage to the last chest.</summary>
    const float RoadLength = 900;

    /// <summary>How far the shelf continues below the window's lower edge.</summary>
    const float HiddenHeight = 40;

    const double FadeSeconds = 0.35;

    readonly List<Image> chests = [];
    SceneObject edges = null!, top = null!, shelf = null!;
    Counter moves = null!;
    Bar bar = null!;
    SceneObject? notice;

    public PipeVisit Visit { get; set; } = null!;
    public ConnectPipes Game { get; set; } = null!;

    public void ShowMoves()
    {
        moves.Value = Visit.MovesLeft;
        if (moves.Icon is { } wheel)
            wheel.TurnTo(wheel.LocalAngles - new System.Numerics.Vector3(0, 0, 60), 0.3);
    }

    protected override void OnCreate()
    {
        edges = Ui.Edges(Owner, "Edges");
        var dock = Ui.Element(edges, "Dock", 0, 0);
        dock.Box!.Fill();
        BuildShelf(dock);
        BuildTop();
        DisplayEntrance.Play(top, dock);
    }

    protected override void OnStart()
    {
        if (!Visit.IsTrial && World.Preferences.TryMarkFirstTime("FlowControlInfoTutoShown"))
            PipeInfo.Open();
    }

    void BuildTop()
    {
        top = Ui.Element(edges, "Top", 0, 0);
        top.Box!.Fill();
        top.Add<Group>();
        moves = Ui.Counter(top, Icon.Valve, Visit.MovesLeft, width: 250).At(152, -92, 0, 1);
        moves.Format = count => $"x{count}";
        moves.Value = Visit.MovesLeft;
        if (!Visit.IsTrial)
            Ui.Countdown(top, () => PipeEvent.TimeLeft).At(146, -186, 0, 1).LocalScale = new(0.84f);
        var title = Ui.Element(top, "Title", 320, 180).At(0, -90, 0.5f, 1);
        Ui.Label(title, "STAGE", style: new(42, Tone.Yellow.Light) { Outline = Tone.Navy.Deep }).In(240, 50).At(0, 44);
        Ui.Label(title, $"{Visit.Stage + 1}/{PipeEvent.StageCount}", style: TextStyles.On(Tone.Navy, 84)).In(320, 96).At(0, -16);
        Ui.Button(top, Icon.Home, Tone.Blue, Game.Leave, 128).WithKeys(Key.Escape).At(-96, -92, 1, 1);
        Ui.Button(top, Icon.Info, Tone.Purple, PipeInfo.Open, 96).At(-96, -214, 1, 1);
    }

    void BuildShelf(SceneObject dock)
    {
        shelf = Ui.Element(dock, "Shelf", View.Width + 36, LockPlan.ShelfHeight + HiddenHeight)
            .At(0, (LockPlan.ShelfHeight - HiddenHeight) / 2, 0.5f, 0);
        shelf.Add<Plate>(plate => plate.Make = (width, height) => WidgetPictures.Panel(width, height, Tone.Navy));
        var stageCount = PipeEvent.StageCount;
        bar = Ui.Bar(shelf, RoadLength + 60, ValueOf(Visit.Stage), height: 40).At(-8, HiddenHeight / 2);
        for (var station = 1; station < stageCount; station++)
            if (station % PipeEvent.StagesPerChest != 0)
                Ui.Picture(shelf, WidgetPictures.Badge(20, station <= Visit.Stage ? Tone.Yellow : Tone.Grey))
                    .At(PositionOf(station), HiddenHeight / 2);
        foreach (var chest in PipeEvent.Chests)
            BuildChest(chest);
    }

    float PositionOf(int station) => -RoadLength / 2 + RoadLength * station / PipeEvent.StageCount - 8;

    float ValueOf(int station) => (30 + RoadLength * station / PipeEvent.StageCount) / (RoadLength + 60);

    /// <summary>Adds a chest to the shelf. Until the player has collected the chest, a tap on it shows its prizes.</summary>
    void BuildChest(PipeChest chest)
    {
        var now = Visit.Stage / PipeEvent.StagesPerChest;
        var isNext = chest.Number == now;
        var isOpen = chest.Number < now;
        var size = chest.Number == PipeEvent.Chests.Count - 1 ? 150
            : isNext ? 142
            : 122;
        var it = Ui.Element(shelf, $"Chest {chest.Number + 1}", size, size)
            .At(PositionOf((chest.Number + 1) * PipeEvent.StagesPerChest), HiddenHeight / 2 + 12);
        var (shut, open) = Rewards.ChestIconsOf(chest.Kind);
        if (isNext)
            Ui.Picture(it, WidgetPictures.Halo(size * 0.8f, Tone.Yellow.Light)).At(0, 0);
        var face = Ui.Icon(it, isOpen ? open : shut, size).At(0, 0);
        chests.Add(face);
        if (isOpen)
        {
            face.Alpha = 0.6f;
            Ui.CheckMark(it).At(0, -size * 0.36f);
        }
        else
            it.Add<Button>(button => button.Tapped = () => Ui.Bubble(it, bubble => Rewards.Show(bubble, chest.Contents)));
    }

    /// <summary>Tells the player, in front of the board, that no moves are left and how to get more.</summary>
    public void SayNoMoves()
    {
        notice?.Destroy();
        SoundManager.instance?.ButtonClick();
        notice = Ui.Tile(edges, 820, 250).At(0, -150);
        var group = notice.Add<Group>();
        group.BlocksTouches = false;
        Ui.Icon(notice, Icon.Valve, 190).At(130, 6, 0);
        Ui.Label(notice, "No moves left!", 66).In(540, 80).At(110, 46);
        Ui.Label(notice, "Win levels to get more.", style: TextStyles.Plain(46, TextStyles.Strong)).In(540, 60).At(110, -38);
        var it = notice;
        new Sequence(it).Append(it.Box!.MoveYTo(0, 1.5)).Wait(0.5).Append(group.FadeTo(0, 1)).Call(it.Destroy);
    }

    /// <summary>Closes all pages and hides the display at the top of the window, because the boat comes in there.</summary>
    public void Hide()
    {
        Ui.ClosePages();
        top.Get<Group>()!.BlocksTouches = false;
        top.Get<Group>()!.FadeTo(0, FadeSeconds);
    }

    public void Praise()
    {
        var words = Ui.Label(edges, "The gate is open!", style: TextStyles.Prize(108)).In(920, 140).At(0, -170, 0.5f, 1).Owner;
        words.Name = "Praise";
        words.PopUp();
        Confetti.Throw(behind: words);
    }

    /// <summary>Shows on the shelf that the player has collected a chest.</summary>
    public void MarkCollected(PipeChest chest)
    {
        edges.Child("Praise")?.Destroy();
        var face = chests[chest.Number];
        var place = face.Owner.Parent!;
        var size = face.Owner.Box!.Size.X;
        place.Get<Button>()?.Destroy();
        face.Picture = Icons.Of(Rewards.ChestIconsOf(chest.Kind).Open, size);
        face.FadeTo(0.6f, 0.5);
        Ui.CheckMark(place).At(0, -size * 0.36f).PopUp(seconds: 0.5);
    }

    /// <summary>Makes the progress bar on the shelf grow to the next stage.</summary>
    public void ShowProgress(int stage) => bar.GoTo(ValueOf(stage), 1);
}

using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Social;

namespace CoachHop.Game.Flow;

/// <summary>
/// What the menu shows in front of the street: lives and coins at the top, the signs, the name of the game and the Play button.
/// </summary>
public sealed class MenuPage : Component
{
    /// <summary>The scale of the game's name, as long as there is room for it.</summary>
    const float TitleScale = 0.74f;

    ExtraSecondsBar extraSeconds = null!;

    SceneObject title = null!, top = null!, counters = null!;
    bool hasBar;

    public static MenuPage? instance => World.Current.Instance<MenuPage>();

    /// <summary>
    /// Vertical position and scale of the game's name. In a wide window it is smaller if there is a bar above it, because the
    /// vehicle below is larger.
    /// </summary>
    public (float Y, float Scale) TitleLayout => hasBar
        ? (float.Lerp(542, 566, MenuStreet.GrowthPart), float.Lerp(TitleScale, 0.53f, MenuStreet.GrowthPart))
        : (640, TitleScale);

    /// <summary>Whether lives, coins and the buttons beside them can be seen. A tab with a header of its own hides them.</summary>
    public bool ShowsCounters { get => counters.IsActive; set => counters.IsActive = value; }

    public Counter Coins { get; set; } = null!;
    public SceneObject PlayButtonParent { get; set; } = null!;

    public static MenuPage Build(SceneObject canvas, SceneObject street)
    {
        var signs = Ui.Edges(canvas, "Signs", isWide: true);
        signs.Add<MenuSigns>();
        signs.Add<SignTitles>();
        var title = Ui.Element(signs, "Title", 0, 0);
        var name = Ui.Picture(title, Wordmark.Picture).At(0, 0).Owner;
        name.LocalScale = new(SceneWipe.IsSceneRebuilt ? 1 : 0.54f);
        name.ScaleTo(1, 0.7).Ease(Ease.OutElastic).Delay(0.15).RealTime();
        // In a tall window, the Play button moves down half as far as the lower edge, so that no large gap opens above or below the button.
        var play = Ui.Element(signs, "Play place", 700, 330).At(0, -60, 0.5f, 0.25f);

        var pages = Ui.Edges(canvas, "Pages", isWide: true);
        var counters = Ui.Edges(canvas, "Counters", isWide: true);
        var edges = Ui.Edges(canvas, "Edges", isWide: true);
        HeartGauge.Build(counters).At(196, -92, 0, 1);
        var coins = Ui.Counter(counters, Icon.Coin, 0, () => CoinShop.Open(), 320).At(580, -92, 0, 1);
        coins.Owner.Name = "Coins";
        ProfileSign.Build(counters);
        Ui.Button(counters, Icon.Gear, Tone.Blue, SettingsPages.Open, 116).At(-92, -92, 1, 1).Owner.Name = "Settings";
        foreach (var button in counters.GetAllBelow<Button>())
            button.TapRunner = MainAnimation.RunTapAction;

        Ui.Element(edges, "Tabs", View.Width, MenuTabs.Height).At(0, MenuTabs.Height / 2, 0.5f, 0)
            .Add<MenuTabs>(tabs => (tabs.StreetParts, tabs.PageParent) = ([street, signs], pages));
        var top = Ui.Element(signs, "Top", 0, 0).At(0, -196, 0.5f, 1);
        return canvas.Add<MenuPage>(page =>
        {
            page.Coins = coins;
            page.PlayButtonParent = play;
            page.title = title;
            page.top = top;
            page.counters = counters;
        });
    }

    /// <summary>Makes room for a bar below lives and coins, and returns the object that holds it.</summary>
    public SceneObject MakeRoomForBar()
    {
        hasBar = true;
        return top;
    }

    /// <summary>Hides the game's name, the signs and the Play button, because the street shows something else.</summary>
    public void HideStreetButtons()
    {
        var signs = title.Parent!;
        var tabs = MenuTabs.instance!;
        tabs.StreetParts = [.. tabs.StreetParts.Where(part => part != signs)];
        signs.IsActive = false;
    }

    // The next level is known by now: MainControl has chosen it in its own OnStart, which comes first.
    protected override void OnStart()
    {
        var menu = MainControl.instance!;
        BuildPlayButton(menu);
        // The counter leaves out coins that have yet to fly in. They are added when they land.
        var coinsInFlight = MainAnimation.instance?.animationElementList.Sum(it => it.money) ?? 0;
        Coins.Value = (long)IAPController.Instance!.Money - coinsInFlight;
        this.Listen<MoneyChanged>(() =>
        {
            // The counter now includes the coins that wait to fly in, so these no longer fly. Otherwise they would land and change nothing.
            MainAnimation.instance?.LeaveOutCoins();
            ShowMoney();
        });
        if (MainAnimation.instance is { } animation)
            AddFlights(animation);
    }

    protected override void OnFrame()
    {
        var (y, scale) = TitleLayout;
        if (title.LocalScale.X != scale || title.LocalPosition.Y != y)
            title.At(0, y).LocalScale = new(scale);
    }

    void BuildPlayButton(MainControl menu)
    {
        var tone = Tone.Of(LevelSchedule.Difficulty, Tone.Green);
        var word = LevelSchedule.Difficulty switch { LevelDifficulty.Hard => "Hard", LevelDifficulty.VeryHard => "Very hard", _ => "" };
        var play = Ui.Button(PlayButtonParent, "Play", tone, menu.PlayButton, 640, 214, Icon.Play);
        play.WithKeys(Key.Enter, Key.Space).At(0, -24);
        play.TapRunner = MainAnimation.RunTapAction;
        var isHard = word != "";
        var plate = Ui.Element(PlayButtonParent, "Level", isHard ? 590 : 330, 96).At(0, 116);
        var ground = isHard ? tone.Shaded : Tone.Navy;
        plate.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Pill(w, h, ground));
        var text = isHard ? $"Level {LevelSchedule.LevelNumber}  {word}" : $"Level {LevelSchedule.LevelNumber}";
        Ui.Label(plate, text, style: TextStyles.On(Tone.Navy, 60)).In(plate.Box!.Size.X - 90, 90).At(0, 2);

        extraSeconds = ExtraSecondsBar.Build(PlayButtonParent).At(0, -166);
        LevelRoad.Build(PlayButtonParent, LevelSchedule.LevelNumber).At(0, 198);
        if (!SceneWipe.IsSceneRebuilt)
            PlayButtonParent.PopUp(0.3, 0.45);
        play.Owner.ScaleTo(1.035f, 0.9).Ease(Ease.InOutSine).Loop(-1, andBack: true).Delay(1).RealTime();
    }

    void AddFlights(MainAnimation animation)
    {
        var lives = Owner.GetBelow<HeartGauge>()!.Heart.Owner;
        var toLives = new Flight(lives) { FindCounterpart = () => HeartGauge.VisibleGauge?.Heart.Owner };
        animation.Flights[RewardKind.Money] = new(Coins.Icon!) { Landed = ShowMoney };
        animation.Flights[RewardKind.Heart] = toLives;
        animation.Flights[RewardKind.HeartTime] = toLives;
        animation.Flights[RewardKind.ExtraSeconds] = new(PlayButtonParent) { Landed = extraSeconds.Show };
        // Boosters fly to the Play button, because the player finds them in the level.
        foreach (var booster in (RewardKind[])[RewardKind.Freeze, RewardKind.Jump, RewardKind.Area, RewardKind.Brush])
            animation.Flights[booster] = new(PlayButtonParent);
    }

    void ShowMoney() => Coins.CountTo((long)IAPController.Instance!.Money);
}

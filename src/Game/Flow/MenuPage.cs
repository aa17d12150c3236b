using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Social;

namespace CoachHop.Game.Flow;

/// <summary>What stands in front of the street: lives and coins above, the name of the game, and the way into the next level.</summary>
public sealed class MenuPage : Component
{
    /// <summary>The size of the game's name, as long as there is room for it.</summary>
    const float TitleSize = 0.74f;

    ExtraSecondsBar extraSeconds = null!;

    SceneObject title = null!, top = null!, counters = null!;
    bool hasBar;

    public static MenuPage? instance => World.Current.Instance<MenuPage>();

    /// <summary>Where the name of the game stands, and how large. Between a bar and a wide window's larger vehicle it is smaller.</summary>
    public (float Height, float Size) Title => hasBar
        ? (float.Lerp(542, 566, MenuStreet.Grown), float.Lerp(TitleSize, 0.53f, MenuStreet.Grown))
        : (640, TitleSize);

    /// <summary>Off while a page has a head of its own in their place.</summary>
    public bool HasCounters { get => counters.On; set => counters.On = value; }

    public Counter Coins { get; set; } = null!;
    public SceneObject PlayPlace { get; set; } = null!;

    public static MenuPage Build(SceneObject canvas, SceneObject street)
    {
        var signs = Ui.Edges(canvas, "Signs", isWide: true);
        signs.Add<MenuSigns>();
        signs.Add<SignTitles>();
        var title = Ui.Element(signs, "Title", 0, 0);
        var name = Ui.Picture(title, Wordmark.Picture).At(0, 0).Owner;
        name.LocalScale = new(SceneWipe.IsAgain ? 1 : 0.54f);
        name.ScaleTo(1, 0.7).Ease(Ease.OutElastic).Delay(0.15).RealTime();
        // In a tall window it moves down half of the way, so that neither side of it stays empty.
        var play = Ui.Element(signs, "Play place", 700, 330).At(0, -60, 0.5f, 0.25f);

        var pages = Ui.Edges(canvas, "Pages", isWide: true);
        var (counters, edges) = (Ui.Edges(canvas, "Counters", isWide: true), Ui.Edges(canvas, "Edges", isWide: true));
        HeartGauge.Build(counters).At(196, -92, 0, 1);
        var coins = Ui.Counter(counters, Icon.Coin, 0, () => CoinShop.Open(), 320).At(580, -92, 0, 1);
        coins.Owner.Name = "Coins";
        ProfileSign.Build(counters);
        Ui.Button(counters, Icon.Gear, Tone.Blue, SettingsPages.Open, 116).At(-92, -92, 1, 1).Owner.Name = "Settings";
        foreach (var button in counters.AllBelow<Button>())
            button.Follow = MainAnimation.FollowTap;

        Ui.Element(edges, "Tabs", View.Width, MenuTabs.Height).At(0, MenuTabs.Height / 2, 0.5f, 0)
            .Add<MenuTabs>(tabs => (tabs.Street, tabs.Pages) = ([street, signs], pages));
        var top = Ui.Element(signs, "Top", 0, 0).At(0, -196, 0.5f, 1);
        return canvas.Add<MenuPage>(page => (page.Coins, page.PlayPlace, page.title, page.top, page.counters) =
            (coins, play, title, top, counters));
    }

    /// <summary>Gives a bar its place below lives and coins.</summary>
    public SceneObject MakeRoomForBar()
    {
        hasBar = true;
        return top;
    }

    /// <summary>Takes its name, the signs and Play away, because something else stands in the street.</summary>
    public void LeaveStreet()
    {
        var (signs, tabs) = (title.Parent!, MenuTabs.instance!);
        tabs.Street = [.. tabs.Street.Where(part => part != signs)];
        signs.On = false;
    }

    // The level is known when the menu's own start step is through, which comes first.
    protected override void OnStart()
    {
        var menu = MainControl.instance!;
        BuildPlayButton(menu);
        // What is still to fly in is counted when it lands.
        Coins.Value = (long)IAPController.Instance!.Money - (MainAnimation.instance?.animationElementList.Sum(it => it.money) ?? 0);
        this.Listen<MoneyChanged>(() =>
        {
            // It counts all coins, also those that wait, which would fly in to a counter that stays as it is.
            MainAnimation.instance?.LeaveOutCoins();
            ShowMoney();
        });
        if (MainAnimation.instance is { } animation)
            AddFlights(animation);
    }

    protected override void OnFrame()
    {
        var (height, size) = Title;
        if (title.LocalScale.X != size || title.LocalPosition.Y != height)
            title.At(0, height).LocalScale = new(size);
    }

    void BuildPlayButton(MainControl menu)
    {
        var tone = Tone.Of(LevelSchedule.Difficulty, Tone.Green);
        var word = LevelSchedule.Difficulty switch { LevelDifficulty.Hard => "Hard", LevelDifficulty.VeryHard => "Very hard", _ => "" };
        var play = Ui.Button(PlayPlace, "Play", tone, menu.PlayButton, 640, 214, Icon.Play);
        play.Keys(Key.Enter, Key.Space).At(0, -24);
        play.Follow = MainAnimation.FollowTap;
        var plate = Ui.Element(PlayPlace, "Level", word == "" ? 330 : 590, 96).At(0, 116);
        var ground = word != "" ? tone.Shaded : Tone.Navy;
        plate.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Pill(w, h, ground));
        var text = word == "" ? $"Level {LevelSchedule.Number}" : $"Level {LevelSchedule.Number}  {word}";
        Ui.Label(plate, text, style: Letters.On(Tone.Navy, 60)).In(plate.Box!.Size.X - 90, 90).At(0, 2);

        extraSeconds = ExtraSecondsBar.Build(PlayPlace).At(0, -166);
        LevelRoad.Build(PlayPlace, LevelSchedule.Number).At(0, 198);
        if (!SceneWipe.IsAgain)
            PlayPlace.PopUp(0.3, 0.45);
        play.Owner.ScaleTo(1.035f, 0.9).Ease(Ease.InOutSine).Loop(-1, andBack: true).Delay(1).RealTime();
    }

    void AddFlights(MainAnimation animation)
    {
        var lives = Owner.GetBelow<HeartGauge>()!.Heart.Owner;
        animation.Flights[RewardKind.Money] = new(Coins.Icon!) { Landed = ShowMoney };
        animation.Flights[RewardKind.Heart] = animation.Flights[RewardKind.HeartTime] = new(lives) { Twin = () => HeartGauge.Seen?.Heart.Owner };
        animation.Flights[RewardKind.ExtraSeconds] = new(PlayPlace) { Landed = extraSeconds.Show };
        // Boosters are found again in the level.
        foreach (var booster in (RewardKind[])[RewardKind.Freeze, RewardKind.Jump, RewardKind.Area, RewardKind.Brush])
            animation.Flights[booster] = new(PlayPlace);
    }

    void ShowMoney() => Coins.CountTo((long)IAPController.Instance!.Money);
}

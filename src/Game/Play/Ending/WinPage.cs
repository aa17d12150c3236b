using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.Social;

namespace CoachHop.Game.Play;

/// <summary>
/// The page that celebrates a won level. It shows the coins that the level pays, and the progress towards the next special vehicle.
/// </summary>
static class WinPage
{
    /// <summary>Seconds until the page has popped up. Its parts then appear one after the other.</summary>
    const double PopUpSeconds = 0.3;

    const double ReadSeconds = 0.25;

    const float LogoWidth = 300;

    public static void Open(UIManager level)
    {
        var difficulty = LevelManager.instance?.LevelDifficulty ?? LevelDifficulty.Normal;
        var (title, light) = difficulty switch
        {
            LevelDifficulty.Hard => ("Hard level complete!", Tone.Pink.Light),
            LevelDifficulty.VeryHard => ("Very hard level complete!", Tone.Yellow.Main),
            _ => ("Level complete!", Tone.Yellow.Light)
        };
        var page = Ui.Page(title, Tone.Orange, Tone.Of(difficulty, Tone.Red), canClose: false).AddRays(light, 470);
        if (difficulty is LevelDifficulty.Hard or LevelDifficulty.VeryHard)
            page.Title!.Style = page.Title.Style with { ColorRight = Tone.Yellow.Main };
        var heroes = AddHeroes(page, level);
        if (difficulty == LevelDifficulty.VeryHard)
            TitleFire.Light(page, PopUpSeconds + 0.4);
        MoneyGauge.ShowWith(page, coinsInFlight: level.odulParasi);
        // If the page shows the weekly contest, too, there is less room for the coins.
        var hasWeek = WeekClimb.CanShow;
        var card = Ui.Card(page.Body);
        if (hasWeek)
            card.Get<Layout>()!.Padding = new(40, 16);
        var coins = AddCoins(card, level, hasWeek ? 0.76f : 1);
        if (hasWeek)
            AddWeeklyContest(page, level.NextVehicle);
        else
            AddVehicle(page, page.Body, level.NextVehicle);
        StreakRow.Add(page.Body, PopUpSeconds + 0.4);
        Button? film = null;
        var next = Ui.Button(page.Body, "Continue", Tone.Green, () => { }, 640, 168);
        next.Tapped = () =>
        {
            // While the coins fly, taps on the page's buttons do nothing: no ad may begin now. The buttons aren't disabled, as that would
            // turn them grey.
            film?.Tapped = null;
            next.Tapped = null;
            MoneyGauge.Instance.BlockShop();
            Collect(coins, level.NextButtonChangeScene);
        };
        next.Owner.PopUp(PopUpSeconds + 0.5);
        if (level.currentLevel >= RemoteManager.instance!.Winx2StartLevel())
            film = FilmOffer.Button(page.Body, "Coins x2", "X2Claim", () => new(Icon.Coins, $"+{level.odulParasi} coins"), DoubleCoins,
                tapped: () => EventManager.instance?.X2Claim_Clicked(level.currentLevel), category: RewardedAdCategory.Income,
                source: RewardedAdSource.NormalLevel);
        // "Continue" stays the lowest button, where the player is used to finding it.
        film?.Owner.SiblingIndex = next.Owner.SiblingIndex;
        if (heroes != null)
            MakeRoom(page.Body.Box!, heroes);
        page.Open();

        void DoubleCoins()
        {
            MoneyGauge.Instance.CoinsInFlight += level.odulParasi;
            level.Winx2Reward();
            coins.CountTo(2 * level.odulParasi, 0.4);
            next.Tap();
        }
    }

    /// <summary>
    /// Moves the page down, up to a limit, and fits the vehicle with its passengers between the coin counter and the page's title.
    /// </summary>
    static void MakeRoom(Box page, WinHeroes heroes)
    {
        const float margin = 30, title = 107, most = 130;
        var half = page.Size.Y / 2;
        var roomBelow = page.Offset.Y - half + View.Height / 2 - margin;
        page.Offset -= new Vector2(0, Math.Clamp(roomBelow, 0, most));
        var roomAbove = View.Height / 2 - MoneyGauge.Height - title - page.Offset.Y - half;
        heroes.Fit(roomAbove);
    }

    /// <summary>Adds the vehicle with some of its passengers, in as many colours as possible. Returns null if nobody is on board.</summary>
    static WinHeroes? AddHeroes(Page page, UIManager level)
    {
        if (Manager.instance is not { seatPanel: { } panel, customerControl.Aboard: { Count: > 0 } aboard })
            return null;
        // First comes one passenger of each colour, then a second one of each, and so on.
        var mixed = aboard.GroupBy(one => one.colorNumber).SelectMany(color => color.Index()).OrderBy(one => one.Index);
        List<Customer> chosen = [.. mixed.Select(one => one.Item).Take(4)];
        var heroes = WinHeroes.Build(page, panel.Vehicle, $"Level {level.currentLevel}", chosen);
        heroes.Arrived = () =>
        {
            Confetti.Throw(behind: page.Body);
            SoundManager.instance?.Hooray();
        };
        return heroes;
    }

    static Counter AddCoins(SceneObject card, UIManager level, float size)
    {
        Ui.Label(card, $"Level {level.currentLevel}: everyone has a seat", 48 * size).In(700, 70 * size);
        var row = Ui.Row(card, 24);
        var coin = Ui.Icon(row, Icon.Coin, 168 * size).Owner;
        // The label is as wide as the final number, so that nothing shifts while the number grows.
        var style = TextStyles.Prize(140 * size);
        var amount = Ui.Label(row, "", style: style).In(TextLayout.Measure($"+{level.odulParasi}", style).Width + 10, 170 * size);
        var coins = row.Add<Counter>(it =>
        {
            it.Label = amount;
            it.Icon = coin;
            it.Format = value => $"+{value}";
        });
        if (level.PipeMoves > 0)
        {
            Ui.Icon(row, Icon.Valve, 108);
            Ui.Label(row, $"+{level.PipeMoves}", style: TextStyles.Prize(88)).In(96, 110);
        }
        row.PopUp(PopUpSeconds);
        Tween.Call(PopUpSeconds, () => coins.CountTo(level.odulParasi, 0.7), coins).RealTime();
        return coins;
    }

    /// <summary>Adds the weekly contest, and beside it the next special vehicle if there is one.</summary>
    static void AddWeeklyContest(Page page, (int Number, int Done, int Needed) progress)
    {
        const float gap = 14, whole = 780, vehicle = 322;
        var row = Ui.Row(page.Body, gap);
        var isAlone = !IsComing(progress);
        WeekClimb.Build(row, isAlone ? whole : whole - vehicle - gap, PopUpSeconds + 0.9);
        if (isAlone)
            return;
        var card = Ui.Element(row, "Special vehicle", vehicle, WeekClimb.Height);
        card.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Card(w, h));
        AddVehicle(page, card, progress);
    }

    static bool IsComing((int Number, int Done, int Needed) vehicle) => vehicle is { Number: >= 0, Needed: > 0 };

    /// <param name="parent">
    /// Where the vehicle is added: the body of the page or a card. On a card, the vehicle, its title and its bar are one below the other.
    /// </param>
    static void AddVehicle(Page page, SceneObject parent, (int Number, int Done, int Needed) progress)
    {
        if (!IsComing(progress))
            return;
        var vehicles = LevelManager.instance!.Vehicles;
        var kind = vehicles[Math.Min(progress.Number, vehicles.Count - 1)];
        var before = (progress.Done - 1) / (float)progress.Needed;
        var now = Math.Min(1, progress.Done / (float)progress.Needed);
        var isCard = parent != page.Body;
        var row = isCard ? parent : Ui.Element(parent, "Next vehicle", 780, 190);
        var height = LogoWidth * Coaches.Height / Coaches.Width;
        var vehicle = Ui.Element(row, "Vehicle", LogoWidth, height).At(isCard ? 0 : LogoWidth / 2, 0, isCard ? 0.5f : 0);
        vehicle.Add<Image>(it => it.Picture = Coaches.Thumbnail(kind, LogoWidth));
        var shade = Ui.Element(vehicle, "Shade", LogoWidth, height).At(0, 0).Add<Image>(it =>
        {
            it.Picture = Coaches.Silhouette(kind, LogoWidth);
            it.FillFrom = FillFrom.Right;
            it.FillAmount = 1 - before;
        });
        // The card has no room for the long texts.
        var (arrived, coming) = isCard ? ($"{kind.Title}!", "Special vehicle") : ($"The {kind.Kind} is here!", "Next special vehicle");
        var title = Ui.Label(row, now >= 1 ? arrived : coming, 42);
        var bar = Ui.Bar(row, isCard ? 270 : 430, before, Tone.Orange, isCard ? 50 : 58);
        if (isCard)
        {
            // The vehicle is drawn so small and low that a ladder or a pantograph on its roof doesn't touch the title.
            vehicle.At(0, -14).LocalScale = new(0.7f);
            title.In(266, 56).At(0, -34, 0.5f, 1);
            bar.At(0, 42, 0.5f, 0);
        }
        else
        {
            title.In(430, 56).At(-225, 36, 1);
            bar.At(-225, -30, 1);
        }
        Ui.Label(bar, $"{Math.Min(progress.Done, progress.Needed)}/{progress.Needed}");
        Tween.Call(PopUpSeconds + 0.4, () =>
        {
            bar.GoTo(now, 0.6);
            shade.FillTo(1 - now, 0.6).RealTime();
        }, bar).RealTime();
        if (now >= 1)
            Tween.Call(PopUpSeconds + 1.4, () => SpecialArrival.Show(page.Owner, kind), page).RealTime();
    }

    /// <summary>
    /// Makes the won coins fly to the coin counter, whose number rises with each of them. Then calls <paramref name="then"/>.
    /// </summary>
    static void Collect(Counter coins, Action then)
    {
        const int count = 10;
        var gauge = MoneyGauge.Instance;
        var before = gauge.Counter.Value;
        var now = (long)IAPController.Instance!.Money;
        Ui.Fly(gauge.Owner, Icon.Coin, coins.Icon!.Position, gauge.Counter.Icon!, count, arrived =>
        {
            gauge.Counter.Value = before + (now - before) * arrived / count;
            SoundManager.instance?.CoinPours(arrived);
            // The player gets a moment to read the sum before the scene changes.
            if (arrived == count)
                Tween.Call(ReadSeconds, then, coins).RealTime();
        });
    }
}

using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>Celebrates a won level: its coins, and how far it is to the next special vehicle.</summary>
static class WinPage
{
    /// <summary>When the page has popped up, its parts follow one after the other.</summary>
    const double Popped = 0.3;

    const double Read = 0.25;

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
        var page = Ui.Page(title, Tone.Orange, Tone.Of(difficulty, Tone.Red), closes: false).Shine(light, 470);
        if (difficulty is LevelDifficulty.Hard or LevelDifficulty.VeryHard)
            page.Title!.Style = page.Title.Style with { ColorRight = Tone.Yellow.Main };
        var heroes = AddHeroes(page, level);
        MoneyGauge.ShowWith(page, without: level.odulParasi);
        var coins = AddCoins(Ui.Card(page.Body), level);
        AddVehicle(page, level.NextVehicle);
        StreakRow.Add(page.Body, Popped + 0.4);
        Button? film = null;
        var next = Ui.Button(page.Body, "Continue", Tone.Green, () => { }, 620, 168);
        next.Tapped = () =>
        {
            // One tap is enough, and the buttons keep their colour while the coins fly. No film may begin on the way out.
            next.Tapped = film?.Tapped = null;
            Collect(coins, level.NextButtonChangeScene);
        };
        next.Owner.PopUp(Popped + 0.5);
        if (level.currentLevel >= RemoteManager.instance!.Winx2StartLevel())
            film = FilmOffer.Button(page.Body, "Coins x2", "X2Claim", () => new(Icon.Coins, $"+{level.odulParasi} coins"), () =>
            {
                level.Winx2Reward();
                coins.CountTo(2 * level.odulParasi, 0.4);
                next.Tap();
            }, () => EventManager.instance?.X2Claim_Clicked(level.currentLevel), category: RewardedAdCategory.Income,
                source: RewardedAdSource.NormalLevel);
        film?.Owner.PopUp(Popped + 0.6);
        if (heroes != null)
            MakeRoom(page.Body.Box!, heroes);
        page.Open();
    }

    /// <summary>The page goes down as far as it can, and what is left between the coins and its title belongs to the heroes.</summary>
    static void MakeRoom(Box page, WinHeroes heroes)
    {
        const float coins = 150, margin = 30, title = 107, most = 130;
        var half = page.Size.Y / 2;
        page.Anchored -= new Vector2(0, Math.Clamp(page.Anchored.Y - half + View.Height / 2 - margin, 0, most));
        heroes.Fit(View.Height / 2 - coins - title - page.Anchored.Y - half);
    }

    /// <summary>Some of those who have just boarded, in as many colours as there are.</summary>
    static WinHeroes? AddHeroes(Page page, UIManager level)
    {
        if (Manager.instance is not { seatPanel: { } panel, customerControl.Aboard: { Count: > 0 } aboard })
            return null;
        List<Customer> chosen = [.. aboard.GroupBy(one => one.colorNumber).SelectMany(color => color.Index()).OrderBy(one => one.Index)
            .Select(one => one.Item).Take(4)];
        var heroes = WinHeroes.Build(page, panel.Vehicle, $"Level {level.currentLevel}", chosen);
        heroes.Arrived = () => Confetti.Throw(behind: page.Body);
        return heroes;
    }

    static Counter AddCoins(SceneObject card, UIManager level)
    {
        Ui.Label(card, $"Level {level.currentLevel}: everyone has a seat", 48).In(700, 70);
        var row = Ui.Row(card, 24);
        var coin = Ui.Icon(row, Icon.Coin, 168).Owner;
        // The number grows in the room that it will need in the end.
        var letters = Letters.Prize(140);
        var amount = Ui.Label(row, "", style: letters).In(TextLayout.Measure($"+{level.odulParasi}", letters).Width + 10, 170);
        var coins = row.Add<Counter>(it => (it.Label, it.Icon, it.Write) = (amount, coin, value => $"+{value}"));
        row.PopUp(Popped);
        Tween.Call(Popped, () => coins.CountTo(level.odulParasi, 0.7), coins).RealTime();
        return coins;
    }

    static void AddVehicle(Page page, (int Number, int Done, int Needed) progress)
    {
        if (progress.Number < 0 || progress.Needed <= 0)
            return;
        var vehicles = LevelManager.instance!.Vehicles;
        var kind = vehicles[Math.Min(progress.Number, vehicles.Count - 1)];
        var (before, now) = ((progress.Done - 1) / (float)progress.Needed, Math.Min(1, progress.Done / (float)progress.Needed));
        var row = Ui.Element(page.Body, "Next vehicle", 780, 190);
        var height = LogoWidth * Coaches.Height / Coaches.Width;
        Ui.Element(row, "Vehicle", LogoWidth, height).At(LogoWidth / 2, 0, 0).Add<Image>(it => it.Picture = Coaches.Logo(kind, LogoWidth));
        var shade = Ui.Element(row, "Shade", LogoWidth, height).At(LogoWidth / 2, 0, 0).Add<Image>(it =>
            (it.Picture, it.FillFrom, it.Fill) = (Coaches.Silhouette(kind, LogoWidth), FillFrom.Right, 1 - before));
        Ui.Label(row, now < 1 ? "Next special vehicle" : $"The {kind.Kind} is here!", 42).In(430, 56).At(-225, 36, 1);
        var bar = Ui.Bar(row, 430, before, Tone.Orange, 58).At(-225, -30, 1);
        Ui.Label(bar, $"{Math.Min(progress.Done, progress.Needed)}/{progress.Needed}");
        Tween.Call(Popped + 0.4, () =>
        {
            bar.GoTo(now, 0.6);
            shade.FillTo(1 - now, 0.6).RealTime();
        }, bar).RealTime();
        if (now >= 1)
            Tween.Call(Popped + 1.4, () => SpecialArrival.Show(page.Owner, kind), page).RealTime();
    }

    /// <summary>Lets the coins fly to those that the player had before, which grow with each, and then calls back.</summary>
    static void Collect(Counter coins, Action then)
    {
        const int count = 10;
        var gauge = MoneyGauge.Instance;
        var (before, now) = (gauge.Counter.Value, (long)IAPController.Instance!.Money);
        Ui.Fly(gauge.Owner, Icon.Coin, coins.Icon!.Position, gauge.Counter.Icon!, count, arrived =>
        {
            gauge.Counter.Value = before + (now - before) * arrived / count;
            SoundManager.instance?.ButtonClick();
            // The sum is to be read before the scene changes.
            if (arrived == count)
                Tween.Call(Read, then, coins).RealTime();
        });
    }
}

/*
 * Connects the stored race in `Turbulence` with the menu and a chain of pages. `OnMenuBuilt`
 * settles the race, queues unseen news and adds the sign that fits the state. From the sign,
 * `OpenStart` leads to `OpenField`, which joins a race, and on to `OpenRace`, which takes the news
 * and plays it in a `TurbulenceView`. A won race continues to `OpenShare`, where the tap on
 * "Claim" pays. The pages keep no state of the race themselves, so the order of `Settle`, `Join`,
 * `TakeNews` and `Claim` matters.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

/// <summary>Invites the player to the turbulence event, shows how the race goes on, and pays the prize.</summary>
public static class TurbulencePage
{
    /// <summary>The title that is shown only while the race moves on.</summary>
    const string RidingTitle = "Hold on!";

    static readonly Tone frame = Tone.Red, banner = Tone.Orange;

    static bool IsOffered => Turbulence.State == TurbulenceState.Offered;

    public static void OnMenuBuilt()
    {
        // Must come first: it ends a lost race and expired waits, which changes the state read
        // below. `TakeNews` also reports a fall only after the race has stopped running.
        Turbulence.Settle();
        if (Turbulence.HasNews)
            MainAnimation.instance!.AddFunction(OpenRace, PopupOrder.Result);
        switch (Turbulence.State)
        {
            case TurbulenceState.None when Turbulence.WaitTimeLeft > TimeSpan.Zero:
                // No sign is shown during this wait, for example after a claimed prize. The
                // rebuild at its end lets `Settle` clear the wait, so that the sign can return.
                Tween.Call(Turbulence.WaitTimeLeft.TotalSeconds, MainAnimation.instance!.RebuildLater, MainAnimation.instance).RealTime();
                break;
            case TurbulenceState.Offered:
                AddSign().Introduce("trbLogoTut", "Hold on for seven wins and share a fortune!");
                break;
            case TurbulenceState.Running:
                AddSign();
                break;
            case TurbulenceState.Waiting:
                AddPlainSign(OpenPause).WithTimeLeft(Turbulence.WaitTimeLeft);
                break;
        }
    }

    /// <summary>
    /// Adds the menu sign that leads to the race. The sign checks at each tap whether the player has joined, because that may have
    /// happened since the menu was built.
    /// </summary>
    static MenuSign AddSign()
    {
        return AddPlainSign(Open).WithText(() => IsOffered ? "Join" : $"{Turbulence.Wins}/{Turbulence.Goal}");

        static void Open()
        {
            if (IsOffered)
                OpenStart();
            else
                OpenRace();
        }
    }

    static MenuSign AddPlainSign(Action open) => MenuSigns.Add("turbulence", Icon.Cart, frame, open).WithTitle("Turbulence");

    /// <summary>
    /// Opening this page doesn't begin a race. The player joins in `OpenField`, after "Start" and,
    /// the first time, after the film has closed.
    /// </summary>
    static void OpenStart()
    {
        var page = Ui.Page("Turbulence", frame, banner);
        Ui.Icon(page.PictureArea, Icon.Cart, 330).At(0, 34);
        AddText($"{Turbulence.RacerCount} riders set off. Every level that you win shakes some of the others off.");
        // This is the whole prize, because the number of winners isn't known yet.
        ShowPrize(page.Body, Turbulence.Prize);
        AddText($"Hold on for {Turbulence.Goal} wins, and a share is yours. But one lost level throws you off!");
        Ui.Button(page.Body, "Start", Tone.Green, () =>
        {
            page.Close();
            // Before the player's first race, a film explains the rules.
            if (World.Current.Preferences.TryMarkFirstTime("trbFirstTime"))
                OpenFilm("Hold on!", "Every bump throws some riders off. Keep winning to stay on.", "Continue").Closed += OpenField;
            else
                OpenField();
        }, 560, 168);
        page.Open();

        void AddText(string text) => Ui.Label(page.Body, text, 46, maxWidth: 700);
    }

    /// <summary>Begins a race and shows the portraits of everybody in it, one after the other.</summary>
    static void OpenField()
    {
        const int columns = 7;
        const double begin = 0.4, gap = 0.05;
        // The race is stored as running from here on, before anything is shown. The page can't be
        // closed, so the button leads on to `OpenRace`.
        var seats = Turbulence.Join().seatList;
        var page = Ui.Page("Who's coming along?", frame, banner, canClose: false);
        // A random turn for each of the 50 seats. The 49 rivals use the first 49 entries and the
        // player the last one, so no turn is used twice and the count ends at 50/50.
        var order = Enumerable.Range(0, seats.Count).ToArray();
        var count = 0;
        World.Current.Random.Shuffle(order);
        Ui.Label(page.Body, " ", style: TextStyles.Prize(84)).BindText(() => $"{count}/{seats.Count}");
        var grid = Ui.Grid(page.Body, columns, 106, 10);
        var others = seats.Where(who => who != TurbulenceField.You).ToList();
        foreach (var (i, who) in others.Index())
        {
            var place = Ui.Element(grid, "Place", 106, 106);
            PopUp(Ui.Portrait(place, Portrait.Of(who), Tone.Blue, 106).At(0, 0), order[i]);
        }
        var ownPlace = Ui.Element(page.Body, "You", 170, 200);
        var you = OwnFace.Put(ownPlace, 170, Tone.Green).At(0, 20);
        // Without rich text, tags in the player's name appear as plain characters.
        var nameStyle = TextStyles.On(Tone.Green, 46) with { IsRichText = false };
        Ui.Label(you.Owner, UserProfileManager.NameOrYou, style: nameStyle).In(500, 60).At(0, -124);
        PopUp(you, order[others.Count]);
        Ui.Button(page.Body, "Off we go", Tone.Green, () =>
        {
            page.Close();
            // The last portrait starts at 0.4 + 49 * 0.05 = 2.85 seconds, and this button follows
            // at 3.4.
            OpenRace();
        }, 560, 168).Owner.PopUp(begin + seats.Count * gap + 0.5);
        page.Open();

        void PopUp(FramedPortrait portrait, int turn) => portrait.Owner.PopUp(begin + turn * gap, 0.3).OnStart(() =>
        {
            count++;
            SoundManager.instance?.ButtonClick();
        });
    }

    /// <summary>Shows how the race has gone on since the player last saw it.</summary>
    static void OpenRace()
    {
        // The call may come from the menu's queue, when the news has already been taken. Without a
        // race, `TakeNews` would find no stored list, and the field would be filled with random
        // people.
        if (Turbulence.State != TurbulenceState.Running && !Turbulence.HasNews)
            return;
        // This call chooses who drops out and marks the wins as seen, so it is made once per page
        // and its result is passed around.
        var news = Turbulence.TakeNews();
        var page = Ui.FullPage("Race");
        var stage = Ui.Element(page.Body, "Stage", 0, 0).At(0, 0);
        // Any value other than "plane" gives the cart.
        TurbulenceView view = RemoteConfig.GetInstance().Get("TurbulenceView", "cart") == "plane"
            ? stage.Add<PlaneRide>(it => it.News = news) : stage.Add<CartRide>(it => it.News = news);

        var before = news.Before.Count + 1;
        // The player counts as one person on top of the rivals. After a fall both fields are the
        // same, so 30 rivals give 31 before and 30 after.
        var after = news.After.Count + (news.HasFallen ? 0 : 1);
        var left = AddCount(page, Icon.People, before, Turbulence.RacerCount, 330).At(190, -90, 0, 1);
        var wins = AddCount(page, Icon.Flag, news.From, Turbulence.Goal, 250).At(-150, -90, 1, 1);
        var dock = AddDock(page);
        // In `TitleOf` the first match counts: going from 5 to 6 wins gives "One more win!", which
        // stays, and not the riding title, which `Finish` removes.
        var title = TitleOf(news) is { } text ? AddTitle(dock, text, 0.3) : null;
        var next = Ui.Button(dock, "Continue", Tone.Green, page.Close, 560, 168).At(0, -184, 0.5f, 1);
        next.Owner.IsActive = false;
        page.CloseButton = next;
        var info = Ui.Button(page.Body, Icon.Info, Tone.Blue, Explain, 100).At(66, -210, 0, 1);
        info.Owner.IsActive = false;
        // The callbacks are in place before the page opens, because `view.Show` runs as soon as it
        // has appeared.
        view.Started = UpdateCounters;
        view.Fell = ShowFall;
        view.Finished = Finish;
        page.Appeared += view.Show;
        // The menu may still show the race as it was before, so it is rebuilt.
        if (news.HasFallen || news.From != news.To || news.To == 0)
            page.Closed += MainAnimation.instance!.RebuildLater;
        page.Open();

        void UpdateCounters()
        {
            if (before != after)
                Tween.Call(news.HasFallen ? 2.4 : 2, () => left.CountTo(after, 1.6), left).RealTime();
            // After a fall `From` equals `To`, so the wins stand still. Otherwise they change
            // after the riders have begun to drop.
            if (news.From != news.To)
                Tween.Call(3.8, () => wins.CountTo(news.To, 0.4), wins).RealTime();
        }

        void ShowFall()
        {
            title?.Destroy();
            title = AddTitle(dock, "A lost level threw you off!", 0);
        }

        void Finish()
        {
            // A won race skips the button "Continue". The prize stays unclaimed until `Claim`, so
            // `HasNews` remains true and the race opens again if the game is closed here.
            if (news.HasArrived)
            {
                page.Close();
                OpenShare(news.After);
                return;
            }
            // `AddTitle` names the ribbon after its text, which makes this comparison work. The
            // title from `ShowFall` has another name and stays.
            if (title is { Name: RidingTitle })
                title.ScaleTo(0, 0.25).Ease(Ease.InBack).RealTime().OnEnd(title.Destroy);
            next.Owner.IsActive = info.Owner.IsActive = true;
            dock.Box!.MoveYTo(TurbulenceView.DockHeight / 2 - 50, 0.35).Ease(Ease.OutBack).RealTime();
            next.Owner.PopUp();
        }
    }

    static Counter AddCount(Page page, Icon icon, int count, int total, float width)
    {
        var it = Ui.Counter(page.Body, icon, count, null, width);
        it.Format = number => $"{number}/{total}";
        // The counter got its number before it had a format, so the value is set again to show it
        // as, say, 50/50.
        it.Value = count;
        return it;
    }

    /// <summary>
    /// Adds the panel at the lower edge, which contains the title and the button "Continue". The panel moves up when the button can be
    /// tapped.
    /// </summary>
    static SceneObject AddDock(Page page)
    {
        var dock = Ui.Element(page.Body, "Dock", View.Width + 80, TurbulenceView.DockHeight + 100)
            .At(0, 50 - TurbulenceView.DockHeight / 2, 0.5f, 0);
        dock.Add<Plate>(plate => plate.Make = WidgetPictures.Dock);
        return dock;
    }

    static SceneObject AddTitle(SceneObject dock, string title, double delay)
    {
        var ribbon = Ui.Element(dock, title, 840, 150).At(0, 0, 0.5f, 1);
        ribbon.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Ribbon(w, h, banner));
        Ui.Label(ribbon, title, style: TextStyles.On(banner, 70)).In(740, 110).At(0, 13);
        ribbon.PopUp(delay);
        return ribbon;
    }

    static void Explain() => Ui.Explain(frame, banner,
        (Icon.Cart, $"Every level that you win shakes some of the {Turbulence.RacerCount} off."),
        (Icon.Heart, "One lost level throws you off. The next cart leaves later."),
        (Icon.Coins, $"After {Turbulence.Goal} wins, everyone still on board shares the coins."));

    /// <summary>
    /// Returns the title that is shown first, or null for none. This title doesn't reveal yet that the player has lost the race.
    /// </summary>
    static string? TitleOf(TurbulenceNews news) => news switch
    {
        { HasFallen: true } => RidingTitle,
        { HasArrived: true } => "The last stop!",
        { To: 0 } => $"Win {Turbulence.Goal} levels in a row!",
        { To: Turbulence.Goal - 1 } => "One more win!",
        _ when news.From != news.To => RidingTitle,
        _ => null,
    };

    /// <summary>Shows with whom the player shares the prize, and pays the share.</summary>
    static void OpenShare(TurbulenceField winners)
    {
        const int most = 12;
        var page = Ui.Page("You made it!", frame, banner, canClose: false).AddRays(Tone.Yellow.Light);
        OwnFace.Put(page.PictureArea, 270, Tone.Yellow).At(0, -20);
        Ui.Icon(page.PictureArea, Icon.Crown, 170).At(0, 130);
        var coins = ShowPrize(page.Body, 0);
        // `Share` divides by the stored field: four other winners give 10,000 / 5 = 2000, and a
        // remainder is dropped. It has to be read before `Claim`, which empties that field.
        page.Appeared += () => coins.CountTo(Turbulence.Share, 1.2);
        var others = winners.racingAvatarList.Concat(winners.avatarList).ToList();
        var text = others.Count switch
        {
            0 => "You are the only one left, and all of it is yours!",
            1 => "You are sharing the reward with one other winner!",
            var count => $"You are sharing the reward with {count} other winners!",
        };
        Ui.Label(page.Body, text, 46, maxWidth: 740);
        // Up to six winners stand in one row, and more are split over two: seven give four
        // columns. The minimum of 1 keeps the grid valid when nobody else is left.
        var columns = others.Count <= 6 ? Math.Max(1, others.Count) : (others.Count + 1) / 2;
        var faces = Ui.Grid(page.Body, columns, 116, 12);
        foreach (var (i, who) in others.Take(most).Index())
            Ui.Portrait(Ui.Element(faces, "Winner", 116, 116), Portrait.Of(who), Tone.Blue, 116).At(0, 0).Owner.PopUp(0.5 + i * 0.07);
        Ui.Button(page.Body, "Claim", Tone.Green, () =>
        {
            page.Close();
            // Pays the share, ends the race and starts the wait until the next day. The rebuild
            // afterwards updates the menu sign.
            Turbulence.Claim();
            MainAnimation.instance!.RebuildLater();
        }, 560, 168).Owner.PopUp(1.6);
        page.Open();
    }

    static void OpenPause()
    {
        var page = OpenFilm("Take a breath", "The next cart leaves soon. Hold on this time!", "Continue");
        var countdown = Ui.Countdown(page.Body, () => Turbulence.WaitTimeLeft);
        // `OpenFilm` has already added film, text and button, so the countdown would come last.
        // Index 2 puts it above the button.
        countdown.SiblingIndex = 2;
    }

    /// <summary>
    /// Returns the page after opening it, so that callers can add to it or react to `Closed`, as
    /// `OpenStart` does to go on to the race.
    /// </summary>
    static Page OpenFilm(string title, string text, string next)
    {
        var page = Ui.Page(title, frame, banner);
        TurbulenceFilm.Build(page.Body);
        Ui.Label(page.Body, text, 46, maxWidth: 740);
        Ui.Button(page.Body, next, Tone.Green, page.Close, 560, 168);
        page.Open();
        return page;
    }

    /// <summary>Adds a row with an amount of coins in large golden figures.</summary>
    static Counter ShowPrize(SceneObject parent, long coins)
    {
        var row = Ui.Row(parent, 20);
        Ui.Icon(row, Icon.Coins, 130);
        // Digits of equal width keep the number from jittering while it counts up.
        var number = Ui.Label(row, Counter.FormatAmount(coins), style: TextStyles.Prize(110) with { HasTabularDigits = true }).In(360, 130);
        return number.Owner.Add<Counter>(counter => (counter.Label, counter.Value) = (number, coins));
    }
}

using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

/// <summary>The interface of a canoe race: the stage and the time left, the chests on the bridge, the crews, and the result.</summary>
sealed class CanoeDisplay : Component
{
    /// <summary>Seconds for which the canoes rest before the rivals are updated again.</summary>
    const double RestSeconds = 5;

    readonly Button[] chests = new Button[CanoeClash.PrizePlaces];
    readonly int[] places = [-1, -1, -1, -1, -1];
    CanoeFleet fleet = null!;
    CanoeFinish finish = null!;
    readonly SceneObject[] tiles = new SceneObject[CanoeCourse.LaneCount];
    SceneObject edges = null!, shelf = null!, top = null!;

    int Stage => Math.Min(CanoeClash.Stage, CanoeClash.StageCount - 1);

    static bool IsLastStage => CanoeClash.Stage == CanoeClash.StageCount - 1;

    static string TooSlowText =>
        "You didn't paddle fast enough! " + (IsLastStage ? "Only the fastest can claim victory!" : "Only the first can move on!");

    public static void Build(SceneObject canvas, CanoeFleet fleet, CanoeFinish finish) =>
        canvas.Add<CanoeDisplay>(it => (it.fleet, it.finish) = (fleet, finish));

    protected override void OnCreate()
    {
        edges = Ui.Edges(Owner, "Edges");
        BuildTop();
        BuildChests();
        var dock = Ui.Element(edges, "Dock", 0, 0);
        dock.Box!.Fill();
        BuildShelf(dock);
        DisplayEntrance.Play(top, dock);
    }

    protected override void OnStart()
    {
        fleet.Arrived = CheerFor;
        StartRoutine(Race());
    }

    /// <summary>
    /// Moves the canoes from where the player last saw them to their current positions, and repeats this until the race is over.
    /// </summary>
    IEnumerator<Wait> Race()
    {
        if (World.Preferences.TryMarkFirstTime("CanoeClashInfo"))
        {
            var info = Explain();
            yield return Wait.Until(() => !info.IsAlive || !info.IsOpen);
        }
        while (true)
        {
            CanoeClash.MarkSeen();
            fleet.Go();
            yield return Wait.Seconds(fleet.Duration);
            switch (CanoeClash.State)
            {
                case CanoeState.Won:
                    ShowPrize(fleet.Racers[0].rank);
                    yield break;
                case CanoeState.Lost:
                    ShowLoss();
                    yield break;
            }
            yield return Wait.Seconds(RestSeconds);
            fleet.Racers = CanoeClash.Advance();
        }
    }

    protected override void OnFrame()
    {
        for (var i = 0; i < tiles.Length && i < fleet.Racers.Count; i++)
        {
            if (!tiles[i].IsAlive)
                continue;
            var place = fleet.PlaceOf(i);
            if (place == places[i])
                continue;
            places[i] = place;
            ShowPlace(i, place);
        }
    }

    /// <summary>Replaces the medal of a crew whose place has changed. Only the first three places have one.</summary>
    void ShowPlace(int racer, int place)
    {
        tiles[racer].Child("Medal")?.Destroy();
        if (place >= CanoeClash.PrizePlaces)
            return;
        var medal = Ui.Icon(tiles[racer], (Icon)((int)Icon.GoldMedal + place), 78).At(-16, -34, 1, 1).Owner;
        medal.Name = "Medal";
        medal.PopUp(seconds: 0.25);
    }

    void BuildTop()
    {
        top = Ui.Element(edges, "Top", 0, 0);
        top.Box!.Fill();
        var end = World.Clock.UtcNow + CanoeClash.TimeLeft;
        Ui.Countdown(top, () => end - World.Clock.UtcNow).At(170, -92, 0, 1);
        var title = Ui.Element(top, "Title", 300, 180).At(0, -90, 0.5f, 1);
        Ui.Label(title, "STAGE", style: new(42, Tone.Yellow.Light) { Outline = Tone.Navy.Deep }).In(240, 50).At(0, 38);
        Ui.Label(title, $"{Stage + 1}", style: TextStyles.On(Tone.Navy, 92)).In(300, 104).At(0, -26);
        Ui.Button(top, Icon.Home, Tone.Blue, GoHome, 128).WithKeys(Key.Escape).At(-96, -92, 1, 1);
    }

    void BuildChests()
    {
        foreach (var (place, x) in ((int, float)[])[(1, -170), (2, 170), (0, 0)])
        {
            var (shut, _) = Rewards.ChestIconsOf(2 - place);
            var contents = CanoeClash.Chests.ElementAtOrDefault(place) ?? new();
            var size = place == 0 ? 168 : 138;
            var chest = Ui.Element(edges, $"Chest {place + 1}", size, size).At(x, 40 - CanoeCourse.BridgeDistance, 0.5f, 1);
            Ui.Icon(chest, shut, size).At(0, 0);
            chests[place] = chest.Add<Button>(button => button.Tapped = () => Ui.Bubble(chest, bubble => Rewards.Show(bubble, contents)));
        }
        foreach (var (i, racer) in fleet.Racers.Index())
            if (racer.HasArrived && racer.lastLevel >= racer.playerLevel)
                ShowTakenChest(i, racer);
    }

    /// <summary>If a rival has won a chest, shows it open and with the rival's portrait.</summary>
    void ShowTakenChest(int i, CanoeRacer racer)
    {
        if (racer.isPlayer || racer.rank >= chests.Length)
            return;
        var chest = chests[racer.rank].Owner;
        chest.GetBelow<Image>()!.Picture = Icons.Of(Rewards.ChestIconsOf(2 - racer.rank).Open, chest.Box!.Size.X);
        Ui.Portrait(chest, CanoeFleet.PortraitOf(racer), CanoeFleet.ToneOf(i), 80).At(0, 10, 0.5f, 1).Owner.PopUp();
    }

    void BuildShelf(SceneObject dock)
    {
        shelf = Ui.Element(dock, "Shelf", View.Width + 36, 400).At(0, CanoeCourse.ShelfHeight - 200, 0.5f, 0);
        shelf.Add<Plate>(plate => plate.Make = (width, height) => WidgetPictures.Panel(width, height, Tone.Navy));
        Ui.Label(shelf, CanoeClash.TaskText, style: TextStyles.On(Tone.Navy, 44)).In(960, 56).At(0, 156);
        foreach (var (i, racer) in fleet.Racers.Index())
        {
            var tone = racer.isPlayer ? Tone.Green : Tone.Navy;
            var tile = Ui.Tile(shelf, 186, 206, tone).At((CanoeFleet.LaneOf(i) - 2) * 200, 18);
            var frame = CanoeFleet.ToneOf(i);
            var portrait = racer.isPlayer ? OwnFace.Put(tile, 116, frame) : PutRival(tile, racer, frame);
            portrait.At(0, 26);
            var name = racer.isPlayer ? UserProfileManager.NameOrYou : racer.playerName;
            Ui.Label(tile, name, style: TextStyles.On(tone, 38) with { IsRichText = false }).In(166, 46, least: 0.76f).At(0, -62);
            tiles[i] = tile;
        }
    }

    /// <summary>
    /// Adds the portrait of a rival. Once the player can have badges, the rival wears one, too, which is the same every time.
    /// </summary>
    static FramedPortrait PutRival(SceneObject tile, CanoeRacer racer, Tone frame)
    {
        var who = CanoeFleet.PortraitOf(racer);
        var badge = BadgeSettings.IsOn ? racer.playerAvatarId % Badges.Count : UserProfile.NoBadge;
        return Ui.Portrait(tile, who, frame, 116).Show(who, badgeNumber: badge);
    }

    Page Explain()
    {
        var page = Ui.Page("Canoe clash", Tone.Teal, Tone.Orange, canClose: false);
        Ui.AddRules(page.Body, (Icon.Canoe, "Every level you win moves your canoe ahead."),
            (Icon.Clock, "The others paddle on while you are away."),
            (Icon.Chest, "The first three get a chest. Only the first moves on!"));
        Ui.Button(page.Body, "Got it!", Tone.Green, page.Close, 560, 168);
        page.Open();
        return page;
    }

    /// <summary>
    /// Makes the spectators cheer for a canoe that has reached the finish. If a rival has won a chest, shows it as taken.
    /// </summary>
    void CheerFor(int racer)
    {
        SoundManager.instance?.Cheer();
        finish.CheersUntil = World.Clock.Time + 1.6;
        // The player's canoe comes to rest where the title is. So the title disappears, together with the time and the home button.
        if (fleet.Racers[racer].isPlayer)
            top.IsActive = false;
        ShowTakenChest(racer, fleet.Racers[racer]);
    }

    /// <summary>
    /// Moves the chest that the player has won from the bridge to the middle of the window. The home button disappears, so that the player
    /// can't leave without the prize.
    /// </summary>
    void ShowPrize(int place)
    {
        top.IsActive = false;
        finish.CheersUntil = double.MaxValue;
        SoundManager.instance?.PlayWinSound();
        var text = place > 0 ? TooSlowText
            : IsLastStage ? "Congratulations! You've completed the challenge!"
            : $"Congratulations! Stage {CanoeClash.Stage + 2} awaits!";
        ShowResult(text, "Open the chest", () => Claim(place));

        var chest = chests[place];
        var rays = Ui.Rays(edges, 520, Tone.Yellow.Light).At(0, 20).Owner;
        chest.Owner.SiblingIndex = int.MaxValue;
        chest.Tapped = () => Claim(place);
        var size = 330 / chest.Owner.Box!.Size.X;
        rays.PopUp(0.5);
        new Sequence(chest.Owner).Append(chest.Owner.JumpTo(rays.Position, 160, 1, 0.7)).Join(chest.Owner.ScaleTo(size, 0.7)).Call(() =>
        {
            Burst.ThrowStars(edges, chest.Owner.Position);
            chest.Owner.ScaleTo(size * 1.1f, 0.35).Ease(Ease.InOutSine).Loop(andBack: true);
        });
        Confetti.Throw(behind: rays);
    }

    void ShowLoss()
    {
        top.IsActive = false;
        SoundManager.instance?.TimeUp();
        fleet.IsSad = true;
        var isTimeUp = fleet.Racers.Count(it => it is { isPlayer: false, HasArrived: true }) < CanoeClash.PrizePlaces;
        ShowResult(isTimeUp ? "Canoe Clash is finished, better luck next time!" : TooSlowText, "Continue", GoHome);
    }

    /// <summary>Replaces the crews on the lower panel with a text about the result of the race and a button.</summary>
    void ShowResult(string text, string button, Action then)
    {
        shelf.DestroyChildren();
        Ui.Label(shelf, text, style: TextStyles.On(Tone.Navy, 50)).In(960, 130, wrap: true).At(0, 116);
        Ui.Button(shelf, button, Tone.Green, then, 620, 150).WithKeys(Key.Enter, Key.Escape).At(0, -32).Owner.PopUp(0.2);
        shelf.Box!.MoveYTo(shelf.Box!.Offset.Y + 56, 0.4).Ease(Ease.OutBack);
    }

    void Claim(int place)
    {
        var prize = CanoeClash.Claim();
        PendingRewards.Add(prize);
        RewardPage.Open(prize, 2 - place).Closed += GoHome;
    }

    /// <summary>
    /// Goes back to the menu. A lost race counts as seen even if the player didn't wait for its end. Otherwise every visit to the menu
    /// would lead straight back to the race.
    /// </summary>
    void GoHome()
    {
        CanoeClash.LeaveLostRace();
        World.Scenes.Load("Main");
    }
}

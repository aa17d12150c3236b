using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Play;

/// <summary>
/// Adds a sign to the menu for each reward that is earned by winning levels. A gauge on the sign shows the progress, and a tap on it opens
/// a page about the reward.
/// </summary>
static class WinRewardPages
{
    const double StepSeconds = 1;

    public static void OnMenuBuilt()
    {
        WinReward.EmptyUsedExpander();
        foreach (var reward in WinReward.All)
            if (reward.IsUnlocked)
                Add(reward);
    }

    static void Add(WinReward reward)
    {
        var sign = MenuSigns.Add(reward.Id, reward.Icon, reward.Tone, () => Explain(reward), MenuSign.SmallScale).WithTitle(reward.Name);
        var gauge = sign.AddGauge(reward.SeenWins, reward.WinsNeeded, reward.IsLost ? Tone.Red : null);
        if (reward.IsActive || reward.IsGift)
            gauge.OnceFull(() => ShowAtWork(reward, sign, gauge));
        if (reward.TutorialKey is { } key)
            sign.Introduce(key, $"Win {reward.WinsNeeded} levels for the {reward.Name}!");
        if (reward.IsGift)
            MainAnimation.instance!.AddFunction(() => Give(reward, sign, gauge), PopupOrder.Lesson);
        else if (reward.SeenWins != reward.Wins)
        {
            MainAnimation.instance!.AddAnimation(() => Show(reward, gauge));
            // The page about the new reward is added now, not when the gauge is full. Otherwise a player who quickly taps "Play" would miss
            // the page.
            if (reward.IsActive)
                MainAnimation.instance!.AddFunction(() =>
                {
                    OpenActive(reward, sign);
                    reward.SeenWins = reward.Wins;
                }, PopupOrder.Result);
        }
    }

    /// <summary>Shows on the menu sign that its reward is active. Each reward has its own effect for this, such as a tick.</summary>
    static void ShowAtWork(WinReward reward, MenuSign sign, MenuGauge gauge)
    {
        if (reward == WinReward.Rocket)
            Ui.CheckMark(gauge.Owner, 50).At(3, 3, 1).PopUp();
        else if (reward == WinReward.ExtraTime)
            sign.KeepTurning();
        else
            sign.Pulse();
    }

    /// <summary>
    /// Moves the gauge from the wins that the player last saw to the current ones. A full gauge counts as seen only when the page about the
    /// new reward has opened.
    /// </summary>
    static void Show(WinReward reward, MenuGauge gauge)
    {
        MainAnimation.instance!.DelayPopups(StepSeconds + 0.3);
        gauge.GoTo(reward.Wins, StepSeconds).OnEnd(() =>
        {
            if (!reward.IsActive)
                reward.SeenWins = reward.Wins;
        });
    }

    static void Give(WinReward reward, MenuSign sign, MenuGauge gauge) => OpenActive(reward, sign).Closed += () =>
    {
        reward.TakeGift();
        MainAnimation.instance!.DelayPopups(StepSeconds + 0.3);
        gauge.GoTo(reward.Wins, StepSeconds);
    };

    /// <summary>
    /// Opens the page that says that a reward is active. Its parts appear one after the other. When the page closes, the reward's icon
    /// flies to its sign in the menu.
    /// </summary>
    static Page OpenActive(WinReward reward, MenuSign sign)
    {
        var (page, icon) = Make(reward, canClose: false);
        SceneObject[] parts =
        [
            Ui.Label(page.Body, "Now active!", style: TextStyles.Prize(84)).Owner,
            Ui.Label(page.Body, reward.Effect, 44, maxWidth: 740).Owner,
            Ui.Label(page.Body, reward.Rule, 40).Owner,
            Ui.Button(page.Body, "Great!", Tone.Green, page.Close, 560, 168).Owner
        ];
        foreach (var (i, part) in parts.Index())
            part.Add<Group>(group => group.Alpha = 0).FadeTo(1, 0.3).Delay(0.2 + i * 0.3).Ease(Ease.InOutSine).RealTime();
        page.Closed += () =>
        {
            MainAnimation.instance!.DelayPopups(StepSeconds);
            Ui.Fly(sign.Owner.Parent!, reward.Icon, icon.Position, sign.IconElement, 1);
            icon.IsActive = false;
        };
        page.Open();
        return page;
    }

    /// <summary>Makes a page with the reward's icon above the title, and a short film that shows what the reward does.</summary>
    static (Page Page, SceneObject Sign) Make(WinReward reward, bool canClose = true)
    {
        const float size = 310;
        var page = Ui.Page(reward.Name, reward.Tone, reward.Tone, canClose);
        Ui.Rays(page.PictureArea, 420, Tone.Yellow.Light).At(0, 22);
        // A white icon needs a coloured plate behind it.
        var sign = Icons.IsWhite(reward.Icon)
            ? Ui.Token(page.PictureArea, reward.Icon, reward.Tone, size * 0.8f)
            : Ui.Icon(page.PictureArea, reward.Icon, size).Owner;
        sign.At(0, 22).PopUp(0.15);
        reward.AddFilm(page);
        return (page, sign);
    }

    /// <summary>Opens a page about what the reward does and how many wins it still takes.</summary>
    static void Explain(WinReward reward)
    {
        var (page, _) = Make(reward);
        Ui.Label(page.Body, reward.Effect, 44, maxWidth: 740);
        if (reward.IsActive)
        {
            Ui.Label(page.Body, $"Congratulations, {reward.Name} is now active!", 52, maxWidth: 700);
            Ui.Label(page.Body, reward.Rule, 40);
        }
        else
        {
            var levels = reward.WinsLeft == 1 ? "level" : "levels";
            Ui.Label(page.Body, $"Beat {reward.WinsLeft} more {levels} to activate the {reward.Name}!", 52, maxWidth: 700);
            var bar = Ui.Bar(page.Body, 640, reward.Wins / (float)reward.WinsNeeded, Tone.Orange, 66);
            Ui.Label(bar, $"{reward.Wins}/{reward.WinsNeeded}");
        }
        Ui.Button(page.Body, "OK", Tone.Green, page.Close);
        page.Open();
    }
}

using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>Shows the player's lives: a heart with their number, and beside it the time until the next life.</summary>
public sealed class HeartGauge : Component
{
    /// <summary>Seconds between two updates of the number and the time.</summary>
    const double UpdateInterval = 0.2;

    Label countLabel = null!, timeLabel = null!;

    /// <summary>The plus beside the lives, and the badge behind the plus. Both are hidden while lives are full or unlimited.</summary>
    SceneObject[] plusParts = [];

    int shownCount = -1;

    public Image Heart { get; private set; } = null!;

    /// <summary>The visible display of the player's lives, or null if there is none. The menu and the team chat each have one.</summary>
    public static HeartGauge? VisibleGauge => World.Current.FindAll<HeartGauge>().FirstOrDefault(gauge => gauge.IsActiveInTree);

    /// <summary>Adds a display of the player's lives. A tap on it opens the lives page.</summary>
    public static HeartGauge Build(SceneObject parent)
    {
        var counter = Ui.Counter(parent, Icon.Heart, 0, () => NoADSControl.instance!.heartControl.OpenPanel(), 330);
        counter.Owner.Name = "Lives";
        return counter.Owner.Add<HeartGauge>(it => it.Build(counter));
    }

    /// <summary>
    /// Says in a speech bubble what the player has lost by closing the game in the middle of a level. Otherwise the player may wonder where
    /// a life has gone.
    /// </summary>
    public static void ShowLosses(IReadOnlyList<FailStake> losses)
    {
        if (VisibleGauge is not { } gauge)
            return;
        string[] all = [.. losses.Select(Describe)];
        var words = all.Length == 1 ? all[0] : $"{string.Join(", ", all[..^1])} and {all[^1]}";
        var text = $"The level you left cost you {words}";
        var (width, height) = (text.Length < 40 ? 500 : 640, 120 + all.Length * 50);
        var note = Ui.Speech(gauge.Owner, text, Tail.Up, width, height, shift: 80 - width / 2).Owner.Parent!;
        note.At(width / 2 - 160, -75 - height / 2).AutoDismiss();
        note.PunchScale(0.12f, 0.35, 1).RealTime();

        static string Describe(FailStake loss)
        {
            var name = char.ToLowerInvariant(loss.Name[0]) + loss.Name[1..];
            return loss.Amount == "" ? name : $"{loss.Amount} {name}";
        }
    }

    protected override void OnStart() => StartRoutine(Follow());

    IEnumerator<Wait> Follow()
    {
        while (true)
        {
            if (NoADSControl.instance is { heartControl: var hearts })
                Show(hearts);
            yield return Wait.RealSeconds(UpdateInterval);
        }
    }

    void Show(HeartControl hearts)
    {
        timeLabel.Text = hearts.TimeText;
        countLabel.Text = hearts.IsUnlimited ? "" : $"{hearts.Count}";
        foreach (var part in plusParts)
            part.IsActive = !hearts.IsFull && !hearts.IsUnlimited;
        Heart.Picture = Icons.Of(hearts.IsUnlimited ? Icon.EndlessHeart : Icon.Heart, 92);
        if (shownCount >= 0 && hearts.Count > shownCount)
            Heart.Owner.PunchScale(0.3f, 0.35).RealTime();
        shownCount = hearts.Count;
    }

    void Build(Counter counter)
    {
        timeLabel = counter.Label;
        Heart = counter.Icon!.Get<Image>()!;
        countLabel = Ui.Label(counter.Icon, "", style: TextStyles.On(Tone.Red, 46)).In(80, 60).At(0, 4);
        plusParts = [Owner.Child("More")!, Owner.Child("Plus")!];
    }
}

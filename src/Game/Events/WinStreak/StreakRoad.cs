using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>
/// The road of the win streak. The player's buddy climbs it, one step for every win, and finds a chest at every fifth step.
/// </summary>
sealed class StreakRoad : Drawable
{
    const double StartDelay = 0.8, SecondsPerStep = 0.75;
    const float Width = 830, VisibleHeight = 1080, StepHeight = 100, FootHeight = 230, SkyHeight = 330;
    const float Height = FootHeight + SkyHeight + WinStreak.StepCount * StepHeight;

    /// <summary>The Y position at which the road begins, measured downwards from the middle of the whole scene.</summary>
    const float FootY = Height / 2 - FootHeight;

    readonly Picture stone = StreakScenery.Stone(false, false), reachedStone = StreakScenery.Stone(true, false);
    readonly Picture largeStone = StreakScenery.Stone(false, true), largeReachedStone = StreakScenery.Stone(true, true);

    /// <summary>
    /// Pictures of the buddy who climbs the road, seen from the front. `hoppingBuddies` and `startledBuddies` each contain a picture for
    /// the way to the left and one for the way to the right.
    /// </summary>
    readonly Picture standingBuddy = Buddy(2, Pose.Stand), cheeringBuddy = Buddy(2, Pose.Cheer),
        worryingBuddy = Buddy(2, Pose.Stand, Mood.Worry);
    readonly Picture[] hoppingBuddies = [Buddy(3, Pose.Walk1), Buddy(1, Pose.Walk1)];
    readonly Picture[] startledBuddies = [Buddy(3, Pose.Cheer, Mood.Surprise), Buddy(1, Pose.Cheer, Mood.Surprise)];

    ScrollView view = null!;
    SceneObject countPlate = null!;
    Label number = null!;

    /// <summary>How far up the road the buddy is, in steps.</summary>
    float at;

    bool isMoving, isFalling, isHappy;

    /// <param name="open">Called when the player opens a chest.</param>
    public static StreakRoad Build(SceneObject parent, Action<StreakChest> open)
    {
        var content = Ui.Scroll(parent, Width, VisibleHeight, 0);
        var it = Ui.Element(content, "Road", Width, Height);
        var road = it.Add<StreakRoad>(road => road.view = content.Parent!.Get<ScrollView>()!);
        var (from, isNew) = WinStreak.MarkSeen();
        var arrival = StartDelay + (WinStreak.Step - from) * SecondsPerStep + 0.3;
        foreach (var chest in WinStreak.AllChests)
        {
            var isAhead = isNew && chest.Number == WinStreak.ChestsReached;
            road.Put(chest, open, isAhead ? arrival : null);
        }
        road.countPlate = Ui.Element(it, "Count", 104, 56);
        road.countPlate.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h, Tone.Green));
        road.number = Ui.Label(road.countPlate, $"{from}", style: TextStyles.On(Tone.Green, 42)).In(90, 52).At(0, 2);
        road.at = from;
        road.After(0, road.Follow);
        if (from != WinStreak.Step)
            road.Move(from, WinStreak.Step);
        return road;
    }

    public override void Draw(Painter painter)
    {
        var top = view.ScrollOffset.Y - Height / 2;
        var bottom = top + VisibleHeight;
        DrawScenery(painter, top, bottom);
        var first = Math.Max(0, (int)((FootY - bottom) / StepHeight) - 1);
        var last = Math.Min(WinStreak.StepCount, (int)((FootY - top) / StepHeight) + 1);
        for (var step = last; step >= first; step--)
        {
            var isReached = step <= at + 0.2f;
            if (step < WinStreak.StepCount)
                DrawDots(painter, step, isReached);
            var (x, y) = PositionOf(step);
            painter.Draw(StoneOf(step, isReached), x, y);
        }
        DrawBuddy(painter);
    }

    /// <summary>Draws the surroundings of the road. Scenery that is far away moves less than the road.</summary>
    /// <param name="top">The upper edge of the visible part of the scene.</param>
    /// <param name="bottom">The lower edge of the visible part of the scene.</param>
    static void DrawScenery(Painter painter, float top, float bottom)
    {
        const float end = Height / 2;
        painter.Draw(StreakScenery.Sky, new SKRect(-Width / 2, -end, Width / 2, end));
        var viewHeight = FootY - (top + bottom) / 2;
        painter.Draw(StreakScenery.Mountains, 0, YOf(end, 15, 0.45f));
        painter.Draw(StreakScenery.Hills, 0, YOf(end, 4, 0.25f));
        foreach (var (picture, x, step, size, lag) in StreakScenery.Props)
        {
            var y = YOf(FootY, step, lag);
            if (y > top - 80 && y < bottom + 300)
                painter.Draw(picture, x, y, size);
        }

        float YOf(float groundY, float step, float lag)
        {
            var height = step * StepHeight;
            return groundY - height - (viewHeight - height) * lag;
        }
    }

    /// <summary>Draws the dots that lead from a stone to the next one.</summary>
    static void DrawDots(Painter painter, int step, bool isReached)
    {
        var (x, y) = PositionOf(step);
        var nextX = PositionOf(step + 1).X;
        for (var i = 1; i < 4; i++)
            painter.Draw(StreakScenery.Dot, x + (nextX - x) * i / 4, y - i * StepHeight / 4, alpha: isReached ? 1 : 0.6f);
    }

    Picture StoneOf(int step, bool isReached)
    {
        if (step % WinStreak.StepsPerChest == 0)
            return isReached ? largeReachedStone : largeStone;
        return isReached ? reachedStone : stone;
    }

    void DrawBuddy(Painter painter)
    {
        const float size = 1.25f, middle = 62 * size;
        var (x, y) = PositionOf(at);
        var hop = 0f;
        if (isMoving)
            hop = at % 1;
        else if (isHappy)
            hop = (float)(World.Clock.RealTime * 1.8 % 1);
        // The road changes its direction at every chest. A falling buddy goes the opposite way.
        var leadsRight = (int)(at / WinStreak.StepsPerChest) % 2 == 1;
        var goesRight = isFalling ? !leadsRight : leadsRight;
        var side = goesRight ? 1 : 0;
        var tumbles = isMoving && isFalling;
        var picture = isHappy ? cheeringBuddy
            : tumbles ? startledBuddies[side]
            : hop > 0 ? hoppingBuddies[side]
            : isFalling ? worryingBuddy
            : standingBuddy;
        painter.Draw(People.Shadow, x, y);
        var hopHeight = isHappy ? 34 : isFalling ? 90 : 60;
        y -= 4 * hop * (1 - hop) * hopHeight;
        // A falling buddy turns head over heels once from one step to the next.
        var turn = tumbles ? (goesRight ? 360 : -360) * (1 - hop) : 0;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(turn));
        painter.Draw(picture, x - sin * middle, y - middle + cos * middle, size, turn);
    }

    protected override void OnLateFrame()
    {
        var (x, y) = PositionOf(at);
        // The number of wins is in front of the buddy's stone, where it covers neither chests nor other steps.
        countPlate.At(x, -y - 62);
    }

    /// <summary>Puts a chest beside its step, with a "Claim" button if the player can open it.</summary>
    /// <param name="after">Seconds until the buddy reaches the chest. Null if the buddy isn't on the way to it.</param>
    /// <param name="slides">Whether the buddy has just reached the chest, so that its button slides in.</param>
    void Put(StreakChest chest, Action<StreakChest> open, double? after, bool slides = false)
    {
        var (x, y) = PositionOf(chest.Number * WinStreak.StepsPerChest);
        var side = x < 0 ? 1 : -1;
        var state = after == null ? WinStreak.StateOf(chest.Number) : RewardState.Locked;
        var place = Ui.Grid(Owner, 1, 170);
        Rewards.Chest(place, chest.Prizes, state, $"{chest.Number * WinStreak.StepsPerChest}", () => open(chest), chest.Kind);
        place.At(x + side * 200, -y + 30);
        if (after is { } seconds)
            After(seconds, () =>
            {
                place.Destroy();
                Put(chest, open, null, slides: true);
            });
        if (state != RewardState.Ready)
            return;
        var claimX = x + side * 410;
        var startX = slides ? claimX + side * 300 : claimX;
        var claim = Ui.Button(Owner, "Claim", Tone.Green, () => open(chest), 230, 116).At(startX, -y + 20).Owner;
        if (slides)
            claim.Box!.MoveXTo(claimX, 0.6).Ease(Ease.OutBack).RealTime();
    }

    void Move(int from, int to)
    {
        isMoving = true;
        isFalling = to < from;
        var step = from;
        Tween.Value(from, to, Math.Abs(to - from) * SecondsPerStep, Show, this)
            .Ease(Ease.Linear).Delay(StartDelay).OnEnd(Arrive).RealTime();

        void Show(float value)
        {
            at = isFalling ? value : Hop(value);
            var reached = (int)(isFalling ? MathF.Ceiling(value) : value);
            if (reached != step)
            {
                step = reached;
                Reach(step);
            }
            if (!view.IsMoving)
                Follow();
        }
    }

    void Reach(int step)
    {
        number.Text = $"{step}";
        SoundManager.instance?.SoftHaptic();
    }

    /// <summary>Makes the buddy rest a little on every step.</summary>
    static float Hop(float value)
    {
        var part = Math.Clamp((value - MathF.Floor(value)) * 1.35f, 0, 1);
        return MathF.Floor(value) + part * part * (3 - 2 * part);
    }

    void Arrive()
    {
        isMoving = false;
        at = WinStreak.Step;
        number.Text = $"{WinStreak.Step}";
        if (isFalling || WinStreak.Step % WinStreak.StepsPerChest != 0)
            return;
        isHappy = true;
        SoundManager.instance?.RewardPops();
        Burst.ThrowStars(Owner, countPlate.Position);
        After(3, () => isHappy = false);
    }

    /// <summary>Scrolls the road so that the buddy is a little below the middle of the view.</summary>
    void Follow() =>
        view.ScrollOffset = new(0, Math.Clamp(Height / 2 + PositionOf(at).Y - VisibleHeight * 0.62f, 0, Height - VisibleHeight));

    static Picture Buddy(int facing, Pose pose, Mood mood = Mood.Calm) => People.Of(Look.Driver, Tone.Green, facing, pose, mood: mood);

    /// <summary>The position of a step. The road winds from side to side.</summary>
    static (float X, float Y) PositionOf(float step) =>
        (MathF.Cos(step / WinStreak.StepsPerChest * MathF.PI) * 215, FootY - step * StepHeight);
}

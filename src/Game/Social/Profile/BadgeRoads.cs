using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>
/// Shows the player's badges: a road for each kind, with the badges of this kind along it. New points fill the road up to the next badge.
/// If they are enough for several badges, the player wins these one after the other. If the player opens another tab before the end, the
/// rest follows later.
/// </summary>
public sealed class BadgeRoads : Component
{
    const float Width = 948, Height = 200, Pitch = 218, FirstX = -322, Step = 222, StationSize = 104, Up = 20;

    const double Pause = 0.1, Run = 1, Rest = 0.45;

    /// <summary>The part of the road that leads to the next badge. Null if the player has all badges.</summary>
    Bar? progressBar;
    Label? points;
    SceneObject? next;

    public static void Explain()
    {
        var page = Ui.Page("Badges", Tone.Purple, Tone.Blue);
        Ui.Picture(page.PictureArea, Badges.Of(Badges.Count - 1, 270)).At(0, 0);
        Ui.AddRules(page.Body, (Icon.Chest, "Find badge points in event chests."), (Icon.Badge, "Points unlock one badge after another."),
            (Icon.Star, "Everybody sees the one that you wear."));
        Ui.Button(page.Body, "Continue", Tone.Green, page.Close, 560, 168);
        page.Open();
    }

    protected override void OnCreate()
    {
        Show();
        this.Listen<ProfileChanged>(Show);
        if (BadgePoints.HasNews)
            StartRoutine(AnimateNewPoints());
    }

    IEnumerator<Wait> AnimateNewPoints()
    {
        // Waits while another page covers the profile. Otherwise nobody would see the points come in.
        yield return Wait.Until(() => Ui.TopPage == Owner.GetAbove<Page>());
        while (BadgePoints.NextBadge < Badges.Count)
        {
            var goal = BadgePoints.Goal;
            var from = BadgePoints.SeenCount;
            var to = Math.Min(BadgePoints.Count, goal);
            ShowProgress(Math.Min(from, goal), goal);
            yield return Wait.RealSeconds(Pause);
            new Tween(progressBar, Run, null, part => ShowProgress((int)(from + (to - from) * part), goal)).Ease(Ease.InOutSine).RealTime();
            yield return Wait.RealSeconds(Run);
            if (!BadgePoints.IsGoalReached)
                break;
            ShowProgress(goal, goal);
            var place = next!.Position;
            BadgePoints.ClaimBadge();
            SoundManager.instance?.RewardLands();
            SpringOff(place);
            Burst.ThrowConfetti(Owner, place);
            yield return Wait.RealSeconds(Rest);
        }
        BadgePoints.MarkSeen();
    }

    /// <summary>
    /// Makes the lock spring off a badge that the player has just won. This lock is a copy, because the badge has already been redrawn
    /// without the real one.
    /// </summary>
    void SpringOff(Vector3 place)
    {
        var it = Ui.Icon(Owner, Icon.Lock, 70).Owner;
        it.Position = place + new Vector3(40, 40, 0);
        it.TurnTo(new(0, 0, -200), 0.6).RealTime();
        it.JumpTo(place + new Vector3(150, -160, 0), 200, 1, 0.6).Ease(Ease.Linear).OnEnd(it.Destroy).RealTime();
    }

    void Show()
    {
        Owner.DestroyChildren();
        (progressBar, points, next) = (null, null, null);
        for (var kind = 0; kind < Badges.Count / Badges.Tiers; kind++)
            MakeRoad(kind);
        if (next != null)
            ShowProgress(BadgePoints.HasNews ? BadgePoints.SeenCount : BadgePoints.Count, BadgePoints.Goal);
    }

    void MakeRoad(int kind)
    {
        var first = kind * Badges.Tiers;
        var owned = UserProfileManager.OwnedBadges.ToHashSet();
        var best = Enumerable.Range(first, Badges.Tiers).LastOrDefault(owned.Contains, UserProfile.NoBadge);
        var isOpen = best != UserProfile.NoBadge || BadgePoints.NextBadge / Badges.Tiers == kind;
        var it = Ui.Tile(Owner, Width, Height, isOpen ? Tone.Cream : Tone.Navy).At(0, -Height / 2 - kind * Pitch, 0.5f, 1);
        it.Name = $"Badges {kind + 1}";
        if (best != UserProfile.NoBadge)
            it.Add<Button>(button => button.Tapped = () => UserProfileManager.ChooseBadge(best));
        // If the player has all badges of this kind, there are no points to show below the road, so the road is placed lower.
        var isDone = Enumerable.Range(first, Badges.Tiers).All(owned.Contains);
        var road = Ui.Element(it, "Road", Width, Height).At(0, isDone ? -14 : 0);
        for (var tier = 0; tier < Badges.Tiers; tier++)
            MakeRoadPart(road, first + tier, owned.Contains(first + tier));
        for (var tier = 0; tier < Badges.Tiers; tier++)
            MakeStation(road, first + tier, owned.Contains(first + tier), isOpen);
    }

    void MakeRoadPart(SceneObject it, int badge, bool isOwned)
    {
        var tier = badge % Badges.Tiers;
        var length = tier == 0 ? 110 : Step;
        var bar = Ui.Bar(it, length, isOwned ? 1 : 0, Tone.Green, 30).At(FirstX + tier * Step - length / 2, Up);
        if (badge == BadgePoints.NextBadge)
            progressBar = bar;
    }

    void MakeStation(SceneObject it, int badge, bool isOwned, bool isOpen)
    {
        var x = FirstX + badge % Badges.Tiers * Step;
        var isNext = badge == BadgePoints.NextBadge;
        var isWorn = badge == UserProfileManager.Badge;
        if (isWorn)
            Ui.Picture(it, WidgetPictures.Halo(96, Tone.Green.Main)).At(x, Up);
        var station = Ui.Picture(it, Badges.Of(badge, StationSize, isGrey: !isOwned && !isNext)).At(x, Up).Owner;
        if (isWorn)
            Ui.CheckMark(station, 46).At(-8, -8, 1, 1);
        if (isOwned)
            return;
        var color = isNext ? TextStyles.Strong
            : isOpen ? TextStyles.Pale
            : TextStyles.PaleOnNavy;
        var label = Ui.Label(it, Counter.FormatAmount(BadgePoints.GoalOf(badge)), style: TextStyles.Plain(36, color))
            .In(Step - 10, 44).At(x, -62);
        if (!isNext)
            return;
        next = station;
        points = label;
        Ui.Icon(station, Icon.Lock, 46).At(-8, -8, 1, 1);
    }

    void ShowProgress(int count, int goal)
    {
        progressBar!.Value = count / (float)goal;
        points!.Text = $"{Counter.FormatAmount(count)}/{Counter.FormatAmount(goal)}";
    }
}

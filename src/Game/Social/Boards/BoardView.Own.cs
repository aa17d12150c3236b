using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Social;

// A copy of the player's own row, which is pinned to the lower edge while the row itself is out of sight. Also the arrow buttons that
// scroll to the top and the end of the list.
public sealed partial class BoardView
{
    /// <summary>Height of the middle of the pinned row above the space that stays free at the lower edge.</summary>
    const float PinnedRowY = 78;

    const float ArrowSize = 84, ArrowX = 150;

    /// <summary>Seconds for which the arrow buttons stay visible after the list has stopped scrolling.</summary>
    const float ArrowSeconds = 1;

    SceneObject pinnedRow = null!, up = null!, down = null!;
    Group fade = null!, arrows = null!;
    int ownIndex;
    float arrowTime;

    void MakePinnedRow()
    {
        var ground = Ui.Element(scroll, "Fade", 0, 0);
        ground.Add<Image>();
        fade = ground.Add<Group>(group => (group.Alpha, group.BlocksTouches) = (0, false));
        pinnedRow = Ui.Element(scroll, "Own row", BoardRow.Width, BoardRow.Height);
        pinnedRow.IsActive = false;
    }

    void PlacePinnedRow()
    {
        const float above = 190;
        pinnedRow.At(0, CoveredHeight + PinnedRowY, 0.5f, 0);
        var ground = fade.Get<Image>()!;
        ground.Picture = WidgetPictures.BoardFade(
            IsWide ? BoardRow.Width + 60 : window.X, CoveredHeight + PinnedRowY + above - BottomMargin);
        ground.Owner.Box!.Size = new(ground.Picture.SolidArea.Width, ground.Picture.SolidArea.Height);
        ground.At(0, BottomMargin - 3 + ground.Picture.SolidArea.Height / 2, 0.5f, 0);
    }

    void ShowPinnedRow()
    {
        pinnedRow.DestroyChildren();
        pinnedRow.IsActive = false;
        // A player on the podium has no row in the list, so there is none to pin.
        ownIndex = place - 1 - PodiumPlaceCount;
        if (ownIndex < 0 || look.HasResultArea)
            return;
        row.Fill(pinnedRow, place, rows[place - 1], isYou: true, isPinned: true);
        UpdatePinnedRow();
    }

    void UpdatePinnedRow()
    {
        var height = scroll.Box!.Size.Y;
        var y = list.PaddingTop + ownIndex * BoardRow.Pitch + BoardRow.Height / 2 - view.ScrollOffset.Y;
        var isBelow = y > height - CoveredHeight - PinnedRowY;
        pinnedRow.IsActive = pinnedRow.Children.Count > 0 && (isBelow || y < look.HeaderHeight);
        var goal = pinnedRow.IsActive ? 1 : 0;
        fade.Alpha += (goal - fade.Alpha) * Math.Min(1, World.Clock.RealDelta * 14);

        // While the leaderboard shows the player's result in a contest, there are no arrow buttons, because they would cover the result's
        // button.
        arrowTime = view.IsMoving && list.Count > 0 && !look.HasResultArea ? ArrowSeconds : arrowTime - World.Clock.RealDelta;
        arrows.Alpha = Math.Clamp(arrows.Alpha + World.Clock.RealDelta * (arrowTime > 0 ? 4 : -4), 0, 1);
        arrows.BlocksTouches = arrows.Alpha > 0.5f;
        up.IsActive = view.ScrollOffset.Y > PlateTravel + BoardRow.Pitch;
        down.IsActive = view.ScrollOffset.Y < view.Range.Y - BoardRow.Pitch;
        up.At(ArrowX, -look.HeaderHeight - ArrowSize * 0.8f, 0.5f, 1);
        down.At(ArrowX, CoveredHeight + PinnedRowY + (pinnedRow.IsActive ? BoardRow.Pitch : 0), 0.5f, 0);
    }

    void MakeArrows()
    {
        var all = Ui.Element(scroll, "Arrows", 0, 0);
        all.Box!.Fill();
        arrows = all.Add<Group>(group => group.Alpha = 0);
        up = Ui.Button(all, Icon.Up, Tone.Blue, () => list.ScrollTo(0, 0.35, 1), ArrowSize).Owner;
        var button = Ui.Button(all, Icon.Up, Tone.Blue, () => list.ScrollTo(list.Count - 1, 0.35, 0), ArrowSize);
        down = button.Owner;
        up.Name = "To the top";
        down.Name = "To the end";
        button.Get<ButtonLook>()!.Icon!.Owner.LocalAngles = new(0, 0, 180);
    }
}

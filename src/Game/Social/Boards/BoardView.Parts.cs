using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Social;

// Arranges the parts of a leaderboard when the window changes its size and while the list scrolls.
public sealed partial class BoardView
{
    /// <summary>
    /// Sizes in a wide window. `WideGroundHeight`: Height of the street above the lower edge. `WideSceneScale`: Largest scale of the scene.
    /// </summary>
    const float WideListWidth = 1100, WideSideMargin = 72, WideTopMargin = 190, WideBottomMargin = 221, WideGroundHeight = 343,
        WideSceneScale = 1.68f;

    /// <summary>
    /// Height of the lowest part of the scene, with the podium's wheels. In a tall window, the plate behind the list covers this part.
    /// </summary>
    const float HiddenHeight = 56;

    const float PodiumScale = 0.95f, NoteHeight = 56;

    SceneObject scroll = null!, plate = null!, rowsBelowHeader = null!, message = null!, note = null!;
    RowList list = null!;
    ScrollView view = null!;
    Group sceneGroup = null!;
    Vector2 window;

    /// <summary>Whether the window is so wide that the list is beside the scene, and not below it.</summary>
    public static bool IsWide
    {
        get
        {
            var window = World.Current.View.Size;
            return window.X > window.Y * 1.2f;
        }
    }

    /// <summary>Whether the player touches the screen, or the list is still moving.</summary>
    public bool IsTouched => World.Input.IsPointerHeld || view.IsMoving;

    /// <summary>Horizontal distance from the middle of the window to the middle of the scene.</summary>
    public static float SceneX => IsWide ? -(WideListWidth + WideSideMargin) / 2 : 0;

    /// <summary>
    /// How far the player can scroll the plate behind the list up over the scene. 0 in a wide window, where it's beside the scene.
    /// </summary>
    float PlateTravel => IsWide ? 0 : look.PlateTop - look.HighestPlateTop;

    /// <summary>Height of the part at the lower edge of the list that stays free below the last row.</summary>
    float CoveredHeight => IsWide ? 40 : look.CoveredHeight;

    /// <summary>
    /// Distance from the lower edge to the line at which rows are cut off. In a wide window, this line is inside the plate behind the list.
    /// In a tall window, it's behind the menu's tabs, or at the window's edge if there are no tabs.
    /// </summary>
    float BottomMargin => IsWide ? 16 : Math.Max(0, look.CoveredHeight - 60);

    /// <summary>Height between the header and the part that stays free below the last row, before the player scrolls.</summary>
    float FreeHeight => scroll.Box!.Size.Y - PlateTravel - look.HeaderHeight - CoveredHeight;

    void Make()
    {
        scroll = Ui.Element(Owner, "List", 0, 0);
        Scene = Ui.Element(scroll, "Scene", View.Width, look.PlateTop + HiddenHeight);
        Scene.Box!.Pivot = new(0.5f, 0);
        sceneGroup = Scene.Add<Group>();
        look.AddBackdrop?.Invoke(Scene);
        if (look.HasPodium)
        {
            Action<SceneObject, int>? tell = look.Prize is { } prize ? (chest, place) => Rewards.ShowContents(chest, prize(place)) : null;
            podium = Podium.Build(Scene, look.Tone, look.IsChequered, look.Icon, tell).At(-23, 0, 0.5f, 0);
            podium.Owner.LocalScale = new(PodiumScale);
        }
        plate = Ui.Element(scroll, "Plate", 0, 0);
        plate.Add<Plate>(it => it.Make = WidgetPictures.BoardGround);

        rowsBelowHeader = Ui.Element(scroll, "Rows", 0, 0);
        rowsBelowHeader.Add<Mask>();
        var middle = Ui.Element(rowsBelowHeader, "Middle", 0, 0);
        var content = Ui.Element(middle, "Content", BoardRow.Width + 80, 0);
        note = Ui.Label(content, "The computer plays everyone else", style: TextStyles.On(Tone.Navy, 36)).Owner;
        ResultArea = Ui.Element(content, "Lead", BoardRow.Width, 0);
        view = scroll.Add<ScrollView>(it => it.Content = content.Box!);
        Header = Ui.Element(scroll, "Head", BoardRow.Width, look.HeaderHeight);
        MakePinnedRow();
        message = Ui.Column(scroll, 28);
        message.Name = "Word";
        Arrange();
        list = scroll.Add<RowList>(it =>
        {
            it.Row = new("Row", row => row.Add<Box>());
            it.Bind = (row, index) =>
            {
                row.DestroyChildren();
                fill(row, index);
            };
        });
        MakeArrows();
        Pad();
    }

    protected override void OnLateFrame()
    {
        if (window != World.View.Size)
        {
            Arrange();
            Pad();
        }
        MoveWithList();
        UpdatePinnedRow();
    }

    /// <summary>Arranges all parts for the current size of the window.</summary>
    void Arrange()
    {
        window = World.View.Size;
        if (IsWide)
        {
            var height = window.Y - WideTopMargin - WideBottomMargin;
            scroll.Box!.At(Vector2.One, new(-WideSideMargin - WideListWidth / 2, -WideTopMargin - height / 2), new(WideListWidth, height));
            plate.Box!.Size = new(WideListWidth, height);
            plate.At(0, 0);
            var left = window.X - WideListWidth - WideSideMargin;
            Scene.LocalScale = new(Math.Min(WideSceneScale, left / View.Width));
            Scene.At(-WideListWidth / 2 - left / 2, WideGroundHeight - WideBottomMargin, 0.5f, 0);
        }
        else
        {
            scroll.Box!.Fill(look.HighestPlateTop, 0);
            // The plate behind the list needn't reach the lower edge of the window if the menu's tabs cover that part.
            plate.Box!.Size = new(window.X + 30, window.Y - look.HighestPlateTop - BottomMargin + 80);
            Scene.LocalScale = Vector3.One;
        }
        rowsBelowHeader.Box!.Fill(look.HeaderHeight, BottomMargin);
        // The scroll view measures the position of the rows from the middle of the whole list, so their parent is moved there.
        rowsBelowHeader.Child(0)!.At(0, (look.HeaderHeight - BottomMargin) / 2);
        message.At(0, CoveredHeight + FreeHeight / 2, 0.5f, 0);
        PlacePinnedRow();
        MoveWithList();
    }

    /// <summary>
    /// Leaves room in the list: above the rows for everything that is shown there, and below them for the player's pinned row.
    /// </summary>
    void Pad()
    {
        var lead = look.HasResultArea ? FreeHeight + 30 : 0;
        ResultArea.Box!.Size = new(BoardRow.Width, lead);
        ResultArea.At(0, -PlateTravel - look.HeaderHeight - lead / 2, 0.5f, 1);
        list.PaddingTop = PlateTravel + look.HeaderHeight + lead + (look.ShowsRivalsNote ? NoteHeight : 0);
        list.PaddingBottom = CoveredHeight + (look.HasResultArea ? 20 : BoardRow.Pitch + 20);
        note.At(0, -list.PaddingTop + NoteHeight / 2 + 6, 0.5f, 1);
    }

    /// <summary>Moves the scene and the plate up with the list, until the plate is as high as it can go.</summary>
    void MoveWithList()
    {
        if (IsWide)
        {
            sceneGroup.Alpha = 1;
            Header.At(0, -look.HeaderHeight / 2, 0.5f, 1);
            return;
        }
        var down = Math.Clamp(PlateTravel - view.ScrollOffset.Y, 0, PlateTravel);
        plate.At(0, -down - plate.Box!.Size.Y / 2, 0.5f, 1);
        Header.At(0, -down - look.HeaderHeight / 2, 0.5f, 1);
        Scene.At(0, -down - HiddenHeight, 0.5f, 1);
        sceneGroup.Alpha = Math.Clamp(down / PlateTravel * 1.5f - 0.3f, 0, 1);
    }
}

using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>One of the portraits to choose from.</summary>
public sealed class PortraitCell : Component
{
    const int Columns = 4;
    const float Size = 200, Across = 244, Down = 240;

    FramedPortrait portrait = null!;

    /// <summary>The glow and the tick on this portrait if the player has chosen it. Otherwise empty.</summary>
    SceneObject[] marks = [];

    public int Number { get; set; }

    /// <summary>
    /// Fills the element with a list of all portraits. The rows in sight are made first, and the others in the following frames.
    /// </summary>
    public static void Fill(SceneObject it)
    {
        it.Add<Mask>();
        var content = Ui.Element(it, "Content", Columns * Across, 0);
        it.Add<ScrollView>(view => view.Content = content.Box!);
        it.Add<RowList>(list =>
        {
            list.Row = new("Row", row => row.Add<Box>());
            list.Bind = MakeRow;
            list.RowHeight = Down;
            // Leaves room for the glow of a chosen portrait in the first row.
            list.PaddingTop = 44;
            list.PaddingBottom = 20;
            list.KeepsAllRows = true;
            list.Count = (Portrait.All.Count + Columns - 1) / Columns;
            list.JumpTo(PlaceOf(UserProfileManager.PortraitId) / Columns, 0.4f);
        });
    }

    static void MakeRow(SceneObject row, int index)
    {
        row.DestroyChildren();
        var it = Ui.Element(row, "Portraits", Columns * Across, Down).At(0, 0);
        var first = index * Columns;
        var count = Math.Min(Columns, Portrait.All.Count - first);
        for (var i = 0; i < count; i++)
        {
            var number = (first + i + Portrait.FirstForPlayers) % Portrait.All.Count;
            Ui.Element(it, $"Portrait {number}", Size, Size).At((i - (Columns - 1) / 2f) * Across, 0)
                .Add<PortraitCell>(cell => cell.Number = number);
        }
        it.Add<WhenDrawn>();
    }

    /// <summary>
    /// Returns the index of a portrait in this list. The list begins with the portraits that the player's rivals can't have.
    /// </summary>
    static int PlaceOf(int number) => (number + Portrait.All.Count - Portrait.FirstForPlayers) % Portrait.All.Count;

    protected override void OnCreate()
    {
        Owner.Add<Button>(button => button.Tapped = () => UserProfileManager.ChoosePortrait(Number));
        portrait = Ui.Portrait(Owner, Portrait.Of(Number), size: Size).At(0, 0);
        Show();
        this.Listen<ProfileChanged>(Show);
    }

    void Show()
    {
        var isChosen = UserProfileManager.PortraitId == Number;
        var isMarked = marks.Length > 0;
        if (isChosen == isMarked)
            return;
        foreach (var mark in marks)
            mark.Destroy();
        marks = [];
        portrait.Tone = isChosen ? Tone.Green : Tone.Blue;
        portrait.Show(Portrait.Of(Number));
        if (!isChosen)
            return;
        var light = Ui.Picture(Owner, WidgetPictures.Halo(Size * 0.85f, Tone.Green.Light)).At(0, 0).Owner;
        light.SiblingIndex = 0;
        var tick = Ui.CheckMark(Owner, 70).At(-12, -12, 1, 1);
        tick.PopUp();
        marks = [light, tick];
        Owner.PunchScale(0.08f, 0.3).RealTime();
    }
}

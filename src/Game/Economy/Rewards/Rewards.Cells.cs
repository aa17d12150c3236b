using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>How prizes look wherever they are shown.</summary>
public static partial class Rewards
{
    /// <summary>Room for so many kinds on a page. Up to five stand in one row; more of them fill several.</summary>
    public static SceneObject Grid(SceneObject parent, int kinds)
    {
        var columns = kinds <= 5 ? Math.Max(1, kinds) : Math.Min(5, (kinds + 1) / 2);
        return Ui.Grid(parent, columns, cell: columns switch { <= 3 => 220, 4 => 180, _ => 150 });
    }

    /// <summary>Shows every kind in a cell of its own.</summary>
    /// <param name="isForSale">Nobody has paid for it yet: boosters say from which level on they can be used, if not now.</param>
    public static void Show(SceneObject parent, AnimationElement contents, RewardState state = RewardState.Plain, bool isForSale = false)
    {
        foreach (var row in RewardRow.All.Where(row => row.In(contents) > 0))
        {
            var cell = Ui.Cell(parent, row.Icon, row.Text(row.In(contents)), state, plate: row.Plate);
            if (isForSale && row.Slot >= 0 && BoosterButtonControl.GetUnlockLevel(row.Slot) is var level && level > LevelManager.CurrentLevel)
                Ui.LevelTag(cell, level);
        }
    }

    /// <summary>A chest that opens at a tap when it is ready, and otherwise tells what is in it.</summary>
    /// <param name="kind">How precious it looks.</param>
    public static Button Chest(SceneObject parent, AnimationElement contents, RewardState state, string text, Action open, int kind = 2)
    {
        var (shut, empty) = ChestOf(kind);
        var it = Ui.Cell(parent, state == RewardState.Taken ? empty : shut, text, state);
        it.Name = text;
        return it.Add<Button>(button => button.Tapped = state == RewardState.Ready ? open : () => Tell(it, contents));
    }

    /// <summary>Tells in a bubble what is in a chest or a gift.</summary>
    public static void Tell(SceneObject about, AnimationElement contents) => Ui.Bubble(about, bubble => Show(bubble, contents));

    /// <summary>One cell for all, as a row of a table has room for. Several kinds lie in a chest, which tells at a tap what is in it.</summary>
    /// <param name="grade">How precious the chest looks.</param>
    public static void ShowShort(SceneObject parent, AnimationElement contents, int grade, RewardState state = RewardState.Plain)
    {
        if (RewardRow.All.Count(row => row.In(contents) > 0) > 1)
            Chest(parent, contents, state, "", () => { }, grade);
        else
            Show(parent, contents, state);
    }

    /// <summary>Shows at the corner of a button that it brings endless lives.</summary>
    public static void ShowGift(Button button, int minutes)
    {
        var it = Ui.Element(button.Owner, "Gift", 190, 150).At(6, -4, 1, 1);
        Ui.Icon(it, Icon.EndlessHeart, 130).At(0, 6);
        Ui.Label(it, Helper.ConvertToTime(minutes), style: Letters.On(Tone.Red, 50)).In(180, 60).At(0, -48);
    }

    /// <summary>A kind of chest, shut and open: wood, silver or gold.</summary>
    public static (Icon Shut, Icon Open) ChestOf(int kind) => kind switch
    {
        <= 0 => (Icon.WoodenChest, Icon.OpenWoodenChest),
        1 => (Icon.SilverChest, Icon.OpenSilverChest),
        _ => (Icon.Chest, Icon.OpenChest)
    };
}

using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

// How prizes are shown: in cells, in chests and in bubbles.
public static partial class Rewards
{
    /// <summary>Adds a grid with room for a number of cells. Up to five are in one row; more are in several rows.</summary>
    public static SceneObject Grid(SceneObject parent, int cellCount)
    {
        var columns = cellCount <= 5 ? Math.Max(1, cellCount) : Math.Min(5, (cellCount + 1) / 2);
        var cellSize = columns switch { <= 3 => 220, 4 => 180, _ => 150 };
        return Ui.Grid(parent, columns, cellSize);
    }

    /// <summary>Shows each kind of reward in a cell of its own.</summary>
    /// <param name="isForSale">
    /// Whether the contents are for sale. Boosters that the player can't use yet then show the level that unlocks them.
    /// </param>
    public static void Show(SceneObject parent, AnimationElement contents, RewardState state = RewardState.Plain, bool isForSale = false)
    {
        foreach (var reward in RewardInfo.All.Where(reward => reward.AmountIn(contents) > 0))
        {
            var cell = Ui.PrizeCell(parent, reward.Icon, reward.Text(reward.AmountIn(contents)), state, plate: reward.PlateTone);
            var isBooster = reward.Slot >= 0;
            if (!isForSale || !isBooster)
                continue;
            var unlockLevel = BoosterButtonControl.GetUnlockLevel(reward.Slot);
            if (unlockLevel > LevelManager.CurrentLevel)
                Ui.AddLevelTag(cell, unlockLevel);
        }
    }

    /// <summary>Adds a chest. If it is ready, a tap opens it. Otherwise a tap shows what is in it.</summary>
    /// <param name="kind">The kind of chest, as in <see cref="ChestIconsOf"/>.</param>
    public static Button Chest(SceneObject parent, AnimationElement contents, RewardState state, string text, Action open, int kind = 2)
    {
        var (shut, empty) = ChestIconsOf(kind);
        var it = Ui.PrizeCell(parent, state == RewardState.Taken ? empty : shut, text, state);
        it.Name = text;
        return it.Add<Button>(button => button.Tapped = state == RewardState.Ready ? open : () => ShowContents(it, contents));
    }

    /// <summary>Shows in a bubble what is in a chest or a gift.</summary>
    public static void ShowContents(SceneObject about, AnimationElement contents) => Ui.Bubble(about, bubble => Show(bubble, contents));

    /// <summary>
    /// Shows a prize in a single cell, for places with little room such as the row of a table. If the prize has several kinds of rewards,
    /// the cell shows a chest, and a tap shows what is in it.
    /// </summary>
    /// <param name="grade">The kind of chest, as in <see cref="ChestIconsOf"/>.</param>
    public static void ShowShort(SceneObject parent, AnimationElement contents, int grade, RewardState state = RewardState.Plain)
    {
        if (CountKinds(contents) > 1)
            Chest(parent, contents, state, "", () => { }, grade);
        else
            Show(parent, contents, state);
    }

    /// <summary>Shows at the corner of a button that the player gets unlimited lives for joining the event.</summary>
    public static void ShowGift(Button button, int minutes)
    {
        var it = Ui.Element(button.Owner, "Gift", 190, 150).At(6, -4, 1, 1);
        Ui.Icon(it, Icon.EndlessHeart, 130).At(0, 6);
        Ui.Label(it, Helper.ConvertToTime(minutes), style: TextStyles.On(Tone.Red, 50)).In(180, 60).At(0, -48);
    }

    /// <summary>The icons of a kind of chest, shut and open. 0 is a wooden chest, 1 a silver one, and 2 a golden one.</summary>
    public static (Icon Shut, Icon Open) ChestIconsOf(int kind) => kind switch
    {
        <= 0 => (Icon.WoodenChest, Icon.OpenWoodenChest),
        1 => (Icon.SilverChest, Icon.OpenSilverChest),
        _ => (Icon.Chest, Icon.OpenChest)
    };
}

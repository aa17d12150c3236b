/*
 * Registers the shop's tab with a routine that builds its page; `ShopShelves` stocks the scroll
 * view over several frames, while the awning is added at once.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Economy;

/// <summary>The menu's shop: an awning with its sign, and the shelves below it.</summary>
public static class ShopPage
{
    public static void OnMenuBuilt() => MenuTabs.Add(MenuTab.Shop, Icon.Shop, "Shop", Fill);

    static IEnumerator<Wait> Fill(SceneObject page)
    {
        const float roof = WidgetPictures.AwningHeight;
        var all = Ui.Scroll(page, 0, 0, ShopShelves.Gap);
        all.Parent!.Box!.Fill(roof - 30, -MenuTabs.CoveredHeight);
        all.Parent.GetBelow<ScrollThumb>()!.Tint = Tone.Navy.Main;
        // The shelves build their columns inside `ScrollContent` as soon as they are created, so
        // it has to be set here.
        var shelves = page.Add<ShopShelves>(it => it.ScrollContent = all);

        var awning = Ui.Element(page, "Awning", 0, roof).At(0, -roof / 2, 0.5f, 1);
        awning.Add<ShopAwning>();
        var sign = Ui.Tile(awning, 760, 132, Tone.Blue).At(0, 4);
        Ui.Label(sign, "Shop", style: TextStyles.On(Tone.Blue, 70)).At(0, 26);
        Ui.Label(sign, "Practice shop. Nothing is ever charged.", style: TextStyles.On(Tone.Blue, 34)).At(0, -32);
        // Keeps this routine unfinished until the last card is in place.
        yield return Wait.Until(() => shelves.AreStocked);
    }
}

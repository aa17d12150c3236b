using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Scenes;

/// <summary>The main menu.</summary>
static class Main
{
    public static void Build()
    {
        if (NoADSControl.instance == null)
            BuildStore();
        new SceneObject("Menu").Add<MainControl>();
        var street = Ui.Canvas("Street", Layer.Street);
        MenuStreet.Build(street);
        var page = Ui.Canvas("Page");
        Ui.Canvas("Animation", Layer.Flights).Add<MainAnimation>();
        MenuPage.Build(page, street);
        LoadingControl.Build();
    }

    /// <summary>Creates lives, coins and boosters. This happens with the first menu, and they stay for the whole run.</summary>
    static void BuildStore()
    {
        var store = new SceneObject("Store");
        var hearts = store.Add<HeartControl>();
        store.Add<IAPController>();
        store.Add<NoADSControl>(control => control.heartControl = hearts);
    }
}

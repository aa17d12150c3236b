/*
 * Fills the menu with made-up content for testers. Fill wires its buttons to InMenu, which closes
 * the debug panel and goes on only if the menu's MainAnimation exists. The action then adds signs
 * or a tab, or queues popups. Signs and popups both lead to Open, which shows the same small page
 * under their own title.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Tools;

/// <summary>The debug page that adds example signs, a tab and popups to the menu, to show how the menu looks when it's full.</summary>
static class MenuExamples
{
    static readonly Icon[] icons =
    [
        Icon.Ticket, Icon.Gift, Icon.Flag, Icon.Trophy, Icon.Rocket, Icon.Calendar, Icon.Crown, Icon.Star, Icon.GoldMedal, Icon.Gem,
        Icon.Shield, Icon.Chest,
    ];

    public static void Fill(DebugPage page)
    {
        page.AddText(() => "Examples, until the menu opens anew");
        page.AddNumber("Signs", "how many", count => InMenu(() => AddSigns(count)));
        page.AddButton("One more tab", () => InMenu(AddTab));
        page.AddButton("A sign's last seconds", () => InMenu(() => AddSigns(1).WithTimeLeft(TimeSpan.FromSeconds(10))));
        page.AddButton("A sign is explained", () => InMenu(() =>
        {
            World.Current.Preferences.Delete("ExampleSeen");
            AddSigns(1).Introduce("ExampleSeen", "Something new is going on!");
        }));
        page.AddButton("Popups in their turns", () => InMenu(() =>
        {
            // Adds the popups from the highest order value to the lowest, so the sequence of
            // adding is the reverse of the enum's values.
            foreach (var order in Enum.GetValues<PopupOrder>().Reverse())
                MainAnimation.instance!.AddFunction(() => Open(order.ToString(), Tone.Blue), order);
        }));
    }

    /// <summary>
    /// Adds 1 to 40 signs, whatever the count says, and returns the last one. The lower bound makes
    /// the loop run at least once, so the initial null is never returned.
    /// </summary>
    static MenuSign AddSigns(int count)
    {
        MenuSign sign = null!;
        for (var i = 0; i < Math.Clamp(count, 1, 40); i++)
        {
            var number = World.Current.FindAll<MenuSign>().Length;
            // Steps of 3 modulo 7 give 0, 3, 6, 2, 5, 1, 4: seven signs in a row use seven
            // different entries.
            var tone = Tone.Passengers[i * 3 % 7];
            sign = MenuSigns.Add($"Example {number}", icons[number % icons.Length], tone, () => Open($"Example {number}", tone));
            // The fifth of every five signs gets no time here. The others get 50, 350, 1250, 2750
            // minutes and so on.
            if (i % 5 != 4)
                sign.WithTimeLeft(TimeSpan.FromMinutes(50 + i * i * 300));
            sign.WithCount(() => number % 3);
        }
        return sign;
    }

    static void AddTab()
    {
        if (!MenuTabs.instance!.Has(MenuTab.Teams))
            MenuTabs.Add(MenuTab.Teams, Icon.Shield, "Teams", page => Ui.Label(page, "Teams", style: TextStyles.On(Tone.Blue, 120)));
    }

    static void Open(string title, Tone tone)
    {
        var page = Ui.Page(title, tone);
        Ui.Label(page.Body, "An example");
        Ui.Button(page.Body, "Continue", Tone.Green, page.Close);
        page.Open();
    }

    static void InMenu(Action action)
    {
        SpecialBuild.instance!.Close();
        if (MainAnimation.instance != null)
            action();
    }
}

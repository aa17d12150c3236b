/*
 * Switches the age gate on by a remote setting and reopens the menu, which then asks for the age.
 * The test moves the clock and returns to the menu to see when a minor's answer can be changed.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Flow;

/// <summary>If the publisher asks for the player's age, only adults get into the menu.</summary>
public sealed class AgeGateTests : IDisposable
{
    readonly MenuWorld game = new();

    public AgeGateTests()
    {
        game.OpenMenu();
        RemoteConfig.GetInstance().Set("age_gate_active", "true");
        Return();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_minor_can_correct_the_age_a_day_later()
    {
        Tap("13 to 17", "Continue", "Change age");
        Assert.Contains("after 24 hours", Bubble);
        // 24 - 2.5 leaves 21.5 hours, which the bubble rounds up to 22.
        game.Test.StartTime = game.Test.StartTime.AddHours(2.5);
        Return();
        Tap("Change age");
        Assert.Contains("after 22 hours", Bubble);

        // Now 24.5 hours have passed, so the age can be changed.
        game.Test.StartTime = game.Test.StartTime.AddHours(22);
        Return();
        Tap("Change age", "18 and older", "Continue");
        Assert.False(Ui.IsAnyPageOpen);
        Return();
        Assert.False(Ui.IsAnyPageOpen);
    }

    string Bubble => game.Test.Find("Bubble").GetBelow<Label>()!.Text;

    void Return()
    {
        game.Test.Open("Main");
        game.Test.Run(2);
    }

    /// <summary>
    /// The pause after each tap lets the page react before the next name is looked for.
    /// </summary>
    void Tap(params string[] names)
    {
        foreach (var name in names)
        {
            game.Test.Tap(name);
            game.Test.Run(0.6);
        }
    }
}

/*
 * Supplies sample legal texts, their links and a gift for showing dialogs; each property builds
 * its value anew whenever it is read.
 */
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Gallery;

// Sample texts for the publisher's dialogs.
public static partial class Drawings
{
    static HyperlinkData[] Links =>
    [
        new(HyperlinkUtils.TERMS_MASK, "Terms and Conditions", "https://coach-hop.example/terms"),
        new(HyperlinkUtils.PRIVACY_MASK, "Privacy Policy", "https://coach-hop.example/privacy"),
    ];

    static Collectible Gift => new()
    {
        message = "Something for the way!", button_name = "Thank you!",
        payload = [new() { key = "Stats/Money", value = 150 }, new() { key = "Stats/JumpBooster", value = 1 }]
    };

    static string Terms => HyperlinkUtils.ProcessHyperlinks(
        "To play \"Coach Hop\" you must agree to the {{terms}} and {{privacy}} from the developer of this app.", Links);

    static string Privacy => HyperlinkUtils.ProcessHyperlinks("More in our {{privacy}}.", Links);

    /// <summary>
    /// The forty sections are added after Terms has been through ProcessHyperlinks, so masks
    /// written into them would not be processed.
    /// </summary>
    static string LongTerms => Terms + string.Concat(Enumerable.Range(1, 40).Select(number =>
        $"\n\n<b>{number}. Seats</b>\nWho has found a seat may keep it until the last stop. Luggage travels on its owner's knees."));
}

using System.Runtime.InteropServices;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>Prepares mails to the game's support, and knows their addresses. The player's own mail program sends the mails.</summary>
public sealed class SupportMail
{
    public string to = "", copyTo = "";

    public static string Version { get; } = typeof(SupportMail).Assembly.GetName().Version!.ToString(3);

    /// <summary>A link to a new mail, which already says which level and which computer it is about.</summary>
    public static string Link()
    {
        var mail = Assets.SupportMail;
        var body = $"""




            ________
            Please Do Not Modify This

            Level: {LevelManager.CurrentLevel}
            LevelID: {LevelSchedule.DesignId}
            Country: {CountryCodeConverter.HomeCode}
            Device Type: Desktop {RuntimeInformation.OSArchitecture}
            OS: {RuntimeInformation.OSDescription}

            Hadrix ID: {HadrixCore.Instance?.userId}
            IDFV: {HadrixCore.Instance?.idfv}
            Game ID: {HadrixCore.Instance?.gameID}
            ________
            """;
        var subject = $"Coach Hop Version {Version}";
        return $"mailto:{mail.to}?cc={mail.copyTo}&subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(body)}";
    }
}

using System.Globalization;
using CoachHop.Engine;
using Newtonsoft.Json;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Stores data that the game needs again at its next start, in files next to the progress. Data that can't be read counts as missing.
/// </summary>
static class LaunchFiles
{
    const string User = "USER_DB_ID", Answer = "CACHED_OPEN_RESPONSE", Offline = "OFFLINE_FLAG", ConsentText = "HADRIX_TC_STRING";
    const string FirstOpen = "HADRIX_FIRST_OPEN_TIME", FirstOpenCopy = "FIRST_OPEN_TS", FirstOpenDate = "INSTALL_TIME_FOR_CV";

    /// <summary>The greatest length of a player's id at the services.</summary>
    const int MaxIdLength = 100;

    /// <summary>The player's id at the services; empty if there is none yet.</summary>
    public static string UserId
    {
        get => Read(User).Trim() is { Length: <= MaxIdLength } id ? id : "";
        set => Write(User, value);
    }

    /// <summary>The services' last answer at the start of the game; null if there is none that can be read.</summary>
    public static OpenResponse? OpenResponse
    {
        get
        {
            try
            {
                return ObjectJson.Read<OpenResponse>(Read(Answer));
            }
            catch (JsonException e)
            {
                HadrixLog.LogError("Init", $"The earlier answer can't be read: {e.Message}");
                return null;
            }
        }
        set => Write(Answer, JsonConvert.SerializeObject(value));
    }

    /// <summary>The id of a session without a network connection that still has to be reported; empty if there is none.</summary>
    public static string OfflineSession
    {
        get => Read(Offline);
        set => Write(Offline, value);
    }

    /// <summary>Whether the player allows gameplay reports and crash reports, as a text that is sent with requests.</summary>
    public static string TCString
    {
        get => Read(ConsentText);
        set => Write(ConsentText, value);
    }

    /// <summary>
    /// Returns when the game was first opened, in milliseconds since 1970. If that isn't known, stores and returns the current time.
    /// </summary>
    public static long FirstOpenTime()
    {
        if (long.TryParse(Read(FirstOpen), NumberStyles.Integer, CultureInfo.InvariantCulture, out var time))
            return time;
        time = Utils.Timestamp();
        Write(FirstOpen, $"{time}");
        Write(FirstOpenCopy, $"{time}");
        Write(FirstOpenDate, World.Current.Clock.UtcNow.ToString("o", CultureInfo.InvariantCulture));
        return time;
    }

    /// <summary>Gives the player a new id, so that the services see a new player from the next start on.</summary>
    public static void ResetUser()
    {
        UserId = Guid.NewGuid().ToString("N");
        OpenResponse = null;
    }

    static string Read(string name) => Utils.IsFileExists(name) ? Utils.ReadFromFile(name) ?? "" : "";

    static void Write(string name, string text)
    {
        if (Read(name) != text)
            Utils.SaveToFile(name, text);
    }
}

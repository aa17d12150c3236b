using System.Globalization;
using CoachHop.Engine;
using Newtonsoft.Json;

namespace CoachHop.Game.PublisherSdk;

/// <summary>What a start hands on to the next one, in files of its own. With junk in them it begins as if they were missing.</summary>
static class LaunchFiles
{
    const string User = "USER_DB_ID", Answer = "CACHED_OPEN_RESPONSE", Offline = "OFFLINE_FLAG", ConsentText = "HADRIX_TC_STRING";
    const string FirstOpen = "HADRIX_FIRST_OPEN_TIME", FirstOpenCopy = "FIRST_OPEN_TS", FirstOpenDate = "INSTALL_TIME_FOR_CV";

    /// <summary>The services know no longer id of a player.</summary>
    const int LongestId = 100;

    /// <summary>The player's id at the services.</summary>
    public static string UserId
    {
        get => Read(User).Trim() is { Length: <= LongestId } id ? id : "";
        set => Write(User, value);
    }

    /// <summary>What the services said last.</summary>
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

    /// <summary>The session in which nobody could be reached; empty when there was none.</summary>
    public static string OfflineSession
    {
        get => Read(Offline);
        set => Write(Offline, value);
    }

    /// <summary>The player's consents, as they go along with requests.</summary>
    public static string TCString
    {
        get => Read(ConsentText);
        set => Write(ConsentText, value);
    }

    /// <summary>Milliseconds since 1970 at which the game was first opened. That may be now.</summary>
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

    /// <summary>From the next start on, the services meet somebody whom they don't know.</summary>
    public static void BeginAnew()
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

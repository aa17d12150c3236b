using System.Buffers.Text;
using System.Globalization;
using System.Reflection;
using System.Runtime.InteropServices;
using System.Runtime.Serialization;
using System.Security.Cryptography;
using System.Text;
using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Helpers for the publisher's services: time, files, signatures, and codes of countries and languages.</summary>
public static class Utils
{
    const int MaxFileNameLength = 120;

    static readonly HashSet<string> EeaCountryCodes = [
        "AT", "BE", "BG", "HR", "CY", "CZ", "DK", "EE", "FI", "FR", "DE", "GR", "HU", "IE", "IT", "LV", "LT", "LU", "MT", "NL", "PL",
        "PT", "RO", "SK", "SI", "ES", "SE", "IS", "LI", "NO", "CH", "UK", "GB"];

    /// <summary>Languages for which the services use the usual code. <see cref="GetISOCODE"/> handles the others.</summary>
    static readonly HashSet<string> Languages = [
        "AF", "AR", "EU", "BG", "CA", "CS", "DA", "NL", "EN", "ET", "FO", "FI", "FR", "DE", "EL", "HU", "IS", "IT", "JA", "KO",
        "LV", "LT", "NO", "PL", "PT", "RO", "RU", "SH", "SK", "SL", "ES", "SV", "TH", "TR", "UK", "VI"];

    /// <summary>Milliseconds since the start of 1970 in UTC.</summary>
    public static long Timestamp() => (long)(World.Current.Clock.UtcNow - DateTime.UnixEpoch).TotalMilliseconds;

    public static void SaveToFile(string filename, string text)
    {
        HadrixLog.Log("SaveToFile", $"filename: {filename} text: {HadrixLog.Shorten(text)}");
        SaveImageToFile(filename, Encoding.UTF8.GetBytes(text));
    }

    public static void SaveImageToFile(string filename, byte[] bytes)
    {
        try
        {
            World.Current.Files.Write(filename, bytes);
        }
        catch (Exception e)
        {
            HadrixLog.LogError("SaveToFile", e.Message);
        }
    }

    /// <summary>Creates a text and writes it to a file, while the game goes on.</summary>
    public static async Task SaveLater(string filename, Func<string> make)
    {
        try
        {
            await World.Current.Files.WriteLater(filename, make);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            HadrixLog.LogError("SaveToFile", $"\"{filename}\" can't be saved: {e.Message}");
        }
    }

    /// <summary>Returns the text of a file, or null if it's missing or can't be read.</summary>
    public static string? ReadFromFile(string filename)
    {
        try
        {
            if (World.Current.Files.ReadText(filename) is not { } text)
            {
                HadrixLog.Log("ReadFromFile", $"File not found: {filename}");
                return null;
            }
            HadrixLog.Log("ReadFromFile", $"Read file '{filename}'. Content preview: '{HadrixLog.Shorten(text)}'");
            return text;
        }
        catch (Exception e)
        {
            HadrixLog.LogError("ReadFromFile", e.Message);
            return null;
        }
    }

    public static long ReadLongFromFile(string filename, long defaultValue)
    {
        var text = ReadFromFile(filename);
        if (string.IsNullOrWhiteSpace(text))
            HadrixLog.LogError("ReadLongFromFile", $"File '{filename}' is null/empty/whitespace. Raw: '{text}'");
        else if (long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
            return number;
        else
            HadrixLog.LogError("ReadLongFromFile", $"File '{filename}' contains invalid long. Raw: '{text.Trim()}'");
        return defaultValue;
    }

    public static bool IsFileExists(string filename) => World.Current.Files.Exists(filename);

    /// <summary>
    /// Returns a file name for the picture at a web address. The address itself may contain characters that aren't allowed in file names.
    /// </summary>
    public static string GetFileNameFromUrl(string url)
    {
        var bytes = Encoding.UTF8.GetBytes(url);
        var name = Base64Url.EncodeToString(bytes);
        return name.Length <= MaxFileNameLength ? name : Convert.ToHexStringLower(SHA256.HashData(bytes));
    }

    public static bool IsConnected() => World.Current.Web.IsReachable;

    /// <summary>Returns a signature. It proves that the text comes from somebody who knows the secret.</summary>
    public static string SignString(string message, string secret) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(secret), Encoding.UTF8.GetBytes(message)));

    public static string GetDeviceCpuArch() => RuntimeInformation.ProcessArchitecture switch
    {
        Architecture.Arm64 => "ARM64",
        Architecture.Arm or Architecture.Armv6 => "ARM",
        Architecture.X64 => "x86_64",
        Architecture.X86 => "x86",
        _ => "unsupported_identifier"
    };

    /// <summary>
    /// Returns the two-letter code by which the services know a language. Languages that they don't know count as English.
    /// </summary>
    public static string GetISOCODE(CultureInfo language) => language.TwoLetterISOLanguageName.ToUpperInvariant() switch
    {
        "BE" => "BY",
        "HE" => "IW",
        "ID" => "IN",
        "NB" or "NN" => "NO",
        "BS" or "HR" or "SR" => "SH",
        var code => Languages.Contains(code) ? code : "EN"
    };

    /// <summary>
    /// Whether the privacy rules of the European Economic Area apply in a country. Switzerland and the United Kingdom count as well.
    /// </summary>
    public static bool IsEeaCountry(string? countryCode) =>
        countryCode is not null && EeaCountryCodes.Contains(countryCode.ToUpperInvariant());

    /// <summary>The name under which the services know a value of an enumeration.</summary>
    public static string GetEnumMemberValue(Enum value) =>
        value.GetType().GetField(value.ToString())?.GetCustomAttribute<EnumMemberAttribute>()?.Value ?? value.ToString();
}

using System.Globalization;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

// The names and portraits of players, as others see them.
public sealed partial class Service
{
    const int MinNameLength = 3, MaxNameLength = 20;

    /// <summary>
    /// The most characters in "profile_picture", the number of a portrait. It is sent with every chat message, so it must be short.
    /// </summary>
    const int MaxPictureLength = 20;

    /// <summary>The most characters in "content", where a game can store anything about its player.</summary>
    const int MaxContentLength = 1000;

    People People => field ??= new(Read("People"));

    long UnixSeconds => UnixMilliseconds / 1000;

    /// <summary>
    /// Answers with the profile of the player who asks: name, portrait, frame ("status") and badge, the id by which others know the player,
    /// and the team, if there is one.
    /// </summary>
    Answer Player(Call call)
    {
        storage.Run("UPDATE players SET country = @country WHERE user_id = @user_id", ("country", CountryOf(call.Get<string>("locale"))),
            ("user_id", call.Player));
        return Json(OwnProfile(call.Player));
    }

    /// <summary>
    /// Stores a new name, portrait, frame and badge, and answers as <see cref="Player"/>. Refuses names that are too short or too long.
    /// </summary>
    Answer SavePlayer(Call call)
    {
        if (!IsValidName(call.Get<string>("player_name")))
            return Refusal(Reason.WrongName, $"Names have {MinNameLength} to {MaxNameLength} letters.");
        if (call.Get<string>("profile_picture")?.Length > MaxPictureLength)
            return Refusal(Reason.OutOfRange, "There is no such portrait.");
        if (call.Get<string>("content")?.Length > MaxContentLength)
            return Refusal(Reason.TooLong, "This is too much.");
        storage.Run(
            """
            UPDATE players SET player_name = @name, profile_picture = @picture, content = @content, status = @status, badge = @badge
            WHERE user_id = @user_id
            """, ("name", call.Get<string>("player_name")!.Trim()), ("picture", call.Get<string>("profile_picture") ?? ""),
            ("content", call.Get<string>("content")), ("status", call.Get<int>("status")), ("badge", call.Get<int>("badge")),
            ("user_id", call.Player));
        return Json(OwnProfile(call.Player));
    }

    /// <summary>
    /// Answers with the profile of somebody else, whose "social_id" is in the address: another player, or one whom the computer plays.
    /// </summary>
    Answer OtherPlayer(Call call)
    {
        if (storage.Row("SELECT user_id FROM players WHERE social_id = @social_id", ("social_id", call.Subject)) is { } other)
            return Json(Profile((string)other["user_id"]!));
        var onBoards = RivalRows(board: 0, (string)Profile(call.Player)["country"]!);
        var inContests = Entries(call.Player).SelectMany(entry => GroupOf(call.Player, entry));
        var rival = onBoards.Concat(inContests).FirstOrDefault(row => row.social_id == call.Subject);
        return rival != null ? Json(rival) : Refusal(Reason.Unknown, "There is no such player.");
    }

    JObject OwnProfile(string player)
    {
        var profile = Profile(player);
        profile["team"] = MemberOf(player) is { } me ? Team(me.Team) : null;
        return profile;
    }

    JObject Profile(string player) => storage.Row(
        "SELECT player_name, country, social_id, profile_picture, content, status, badge, 0 AS server_id FROM players WHERE user_id = @user_id",
        ("user_id", player))!;

    /// <summary>
    /// The country of a locale such as "pt-BR". If the locale names no country, as in "pt" or "es-419", this is the main country of its
    /// language, or else "US". Friends' servers don't need countries, so this is empty there, even if an older version of the game sends a
    /// locale.
    /// </summary>
    string CountryOf(string? locale)
    {
        if (IsForFriends)
            return "";
        locale ??= "";
        var language = locale.Split('-')[0];
        return FindCountry(locale) ?? FindCountry(language) ?? "US";

        static string? FindCountry(string name)
        {
            try
            {
                var culture = CultureInfo.CreateSpecificCulture(name);
                var country = new RegionInfo(culture.Name).TwoLetterISORegionName;
                return country.Length == 2 ? country : null;
            }
            catch (ArgumentException)
            {
                // The system doesn't know this locale.
                return null;
            }
        }
    }
}

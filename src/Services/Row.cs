namespace CoachHop.Services;

/// <summary>A place on a board, as it goes out.</summary>
/// <param name="profile_picture">The number of the portrait.</param>
/// <param name="status">The number of the frame around it.</param>
sealed record Row(string player_name, string country, string social_id, string profile_picture, int status, int badge, int score)
{
    /// <summary>Frames are won by those who have played every level, badges by those who have played long.</summary>
    const int LastLevel = 1350, LevelsToBadge = 100, Laurel = 10, Badges = 16;

    public int server_id => 0;

    /// <summary>Somebody whom the computer plays.</summary>
    /// <param name="level">How far he has come, which shows on his face.</param>
    public static Row Of(Person person, int level, int score) => new(person.Name, person.Country, person.SocialId, $"{person.Portrait}",
        level > LastLevel && person.Portrait % 2 == 0 ? Laurel : 0, Math.Min(level / LevelsToBadge, Badges) - 1, score);
}

namespace CoachHop.Game.Social;

/// <summary>Honours are awards that the services keep for players.</summary>
public static class HonorWall
{
    public static Task<Answer<List<Honor>>> GetHonors() => SocialClient.Ask<List<Honor>>("/honorwall", new());

    public static Task<Answer<object>> GrantHonor(int id) => SocialClient.Ask<object>("/honorwall/grant", new NumberedRequest(id));
}

/// <param name="unlocked_at">When the player received the honour, in seconds since 1970.</param>
public sealed record Honor(int id, string? name, string? description, string? social_id, string? player_name, long unlocked_at);

namespace CoachHop.Services;

/// <summary>A request as it arrived, from inside the program or over a network.</summary>
/// <param name="Path">The path without the host, such as "/v3/open".</param>
/// <param name="GameId">The game id that the sender claims to have.</param>
/// <param name="Signature">The signature of the body, which proves the game id.</param>
public sealed record Request(string Path, string GameId, string Signature, byte[] Body);

/// <param name="Status">The HTTP status.</param>
/// <param name="Body">JSON, or nothing. With the status 503, it is the message of an exception.</param>
public sealed record Answer(int Status, string Body = "")
{
    /// <summary>A file that is sent in place of the body.</summary>
    public byte[]? Picture { get; init; }
}

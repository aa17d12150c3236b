namespace CoachHop.Services;

/// <summary>A request as it arrived, whichever way it came.</summary>
/// <param name="Path">Without the host: "/v3/open".</param>
/// <param name="GameId">Who says to have sent it.</param>
/// <param name="Signature">What proves it.</param>
public sealed record Request(string Path, string GameId, string Signature, byte[] Body);

/// <summary>What goes back.</summary>
/// <param name="Status">As in HTTP.</param>
/// <param name="Body">JSON, or nothing.</param>
public sealed record Answer(int Status, string Body = "")
{
    /// <summary>A file that is sent in place of the body.</summary>
    public byte[]? Picture { get; init; }
}

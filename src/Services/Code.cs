namespace CoachHop.Services;

/// <summary>Why something is refused, as "error_code" in the answer.</summary>
enum Code
{
    WrongName = 1001,
    OutOfRange = 1002,
    Unknown = 1003,
    NotJoined = 4001,

    /// <summary>The game takes every code from 4002 to 4005 for this one, and forgets what it still wanted to send.</summary>
    HasEnded = 4002,

    NotOver = 4006
}

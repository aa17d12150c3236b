namespace CoachHop.Services;

/// <summary>Why the services refuse a request. Their answer contains this number as "error_code".</summary>
enum Reason
{
    WrongName = 1001,
    OutOfRange = 1002,
    Unknown = 1003,
    TooLong = 1004,
    TooFast = 1005,
    Trouble = 1006,
    WrongInvitation = 1007,
    NotKnown = 1008,

    NotInTeam = 2001,
    InTeam = 2002,
    NotAllowed = 2003,
    TeamIsFull = 2004,
    LevelTooLow = 2005,
    AlreadyDone = 2006,

    NotJoined = 4001,

    /// <summary>The contest has ended. If points are refused with any code from 4001 to 4005, the game doesn't send them again.</summary>
    HasEnded = 4002,

    NotOver = 4006
}

namespace Starveil.Net;

/// <summary>The outcome of a request. The first thirteen and the last come from the HTTP status alone, never from the body of the reply.</summary>
public enum ResponseCode
{
    /// <summary>The server was not reached, or no request has been sent yet.</summary>
    CONNECTION_ERROR = 0,
    UNAUTHORIZED = 1,
    BAD_REQUEST = 2,
    NOT_FOUND = 3,
    CONFLICT = 4,
    FORBIDDEN = 5,
    INTERNAL_SERVER_ERROR = 6,
    TOO_MANY_REQUESTS = 7,
    ALREADY_REPORTED = 8,
    SERVICE_UNAVAILABLE = 9,
    LOCKED = 10,
    PRECONDITION_FAILED = 11,
    SUCCESS = 12,

    /// <summary>The request is still running.</summary>
    UNDEFINED = 13,

    /// <summary>The reply could not be parsed, or its status is unknown.</summary>
    INTERNAL_ERROR = 14,

    /// <summary>The account in the cloud could not be signed in.</summary>
    HANDLED_ERROR = 15,
    DISPLAY_MSG = 16,
    UNVERIFIED_EMAIL = 17,
    USER_ALREADY_EXISTS = 18,

    /// <summary>The server has refused what the player did while offline.</summary>
    RECOVER_FAILED = 19,

    /// <summary>The game and the server disagree about who is signed in. The game has to log in again from the start.</summary>
    RELOAD = 20,
    UNKNOWN = 21,
    VERSION_MISMATCH = 22,
}

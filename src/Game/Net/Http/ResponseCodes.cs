using static Starveil.Net.ResponseCode;

namespace Starveil.Net;

/// <summary>What a code means for whoever has asked.</summary>
public static class ResponseCodes
{
    extension(ResponseCode code)
    {
        /// <summary>
        /// The server, or the way to it, fails at the moment. Nothing has been decided, so the same can be asked again later. All other failures are
        /// verdicts, but for <see cref="UNAUTHORIZED"/>: there the player has to sign in anew.
        /// </summary>
        public bool IsAway => code is CONNECTION_ERROR or INTERNAL_SERVER_ERROR or TOO_MANY_REQUESTS or SERVICE_UNAVAILABLE or INTERNAL_ERROR;
    }
}

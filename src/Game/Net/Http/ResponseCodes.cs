using static Starveil.Net.ResponseCode;

namespace Starveil.Net;

/// <summary>What a code means for the caller.</summary>
public static class ResponseCodes
{
    extension(ResponseCode code)
    {
        /// <summary>
        /// Whether the server, or the connection to it, is failing at the moment. Nothing has been decided then, so the same request can be sent
        /// again later. All other failures are final, except for <see cref="UNAUTHORIZED"/>, after which the player has to sign in again.
        /// </summary>
        public bool IsAway => code is CONNECTION_ERROR or INTERNAL_SERVER_ERROR or TOO_MANY_REQUESTS or SERVICE_UNAVAILABLE or INTERNAL_ERROR;

        /// <summary>
        /// Whether the server no longer knows the player, or a proxy has refused the request in its name. The server itself never refuses a player
        /// their own document in this way. <see cref="CloudHandler.RequestToken"/> finds out which of the two it is.
        /// </summary>
        public bool IsPlayerRefused => code is UNAUTHORIZED or NOT_FOUND or FORBIDDEN or UNVERIFIED_EMAIL;
    }
}

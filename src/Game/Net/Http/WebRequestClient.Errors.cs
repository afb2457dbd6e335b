using Starveil.Ui;

namespace Starveil.Net;

/// <summary>Messages for requests that have failed.</summary>
public sealed partial class WebRequestClient
{
    /// <summary>The message for the player if there is no better one.</summary>
    public static string GetDefaultErrorText(ResponseCode code) => code switch
    {
        ResponseCode.SUCCESS => "",
        ResponseCode.CONNECTION_ERROR => LocalizedTexts.ConnectionError,
        ResponseCode.UNAUTHORIZED => LocalizedTexts.Unauthorized,
        ResponseCode.TOO_MANY_REQUESTS => ApiTexts.TooFast,
        _ => $"{LocalizedTexts.Error} : {(int)code}",
    };
}

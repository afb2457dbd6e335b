using Starveil.Ui;

namespace Starveil.Net;

/// <summary>What a failure is called.</summary>
public sealed partial class WebRequestClient
{
    /// <summary>What the player is told when nothing better is known.</summary>
    public static string GetDefaultErrorText(ResponseCode code) => code switch
    {
        ResponseCode.SUCCESS => "",
        ResponseCode.CONNECTION_ERROR => LocalizedTexts.ConnectionError,
        ResponseCode.UNAUTHORIZED => LocalizedTexts.Unauthorized,
        _ => $"{LocalizedTexts.Error} : {(int)code}",
    };
}

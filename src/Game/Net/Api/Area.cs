using static Starveil.Net.WebRequestClient;

namespace Starveil.Net;

/// <summary>
/// What the clients of the server's areas have in common: a request ends with one call of the callback, with the code, what the reply
/// brings, and a text for the player, which is empty after a success.
/// </summary>
internal static class Area
{
    public static WebRequestClient Server => PersistentManagers.m_SVRequestsManager;

    /// <summary>What is put into an address, so that it stays one piece of it.</summary>
    public static string Escape(string value) => Uri.EscapeDataString(value);

    /// <summary>What an area says to some codes, which stay as they are.</summary>
    public static Func<ResponseCode, (ResponseCode, string)?> Says(params (ResponseCode Code, string Text)[] texts) =>
        code => Array.Find(texts, text => text.Code == code) is { Text: { } text } ? (code, text) : null;

    /// <summary>Sends a request whose reply brings something.</summary>
    /// <param name="refusal">What an area says itself to a code, in place of the usual text.</param>
    /// <param name="isNeeded">A success that brings nothing counts as a failure, because the caller would take it for an answer.</param>
    /// <param name="onSuccess">What changes in the game before the caller hears of it.</param>
    public static IEnumerator Ask<T>(
        Func<RequestResponse<StarveilResponse<T>>, IEnumerator> send, Action<ResponseCode, T?, string> callback,
        Func<ResponseCode, (ResponseCode, string)?>? refusal = null, bool isNeeded = false, Action<T?>? onSuccess = null) =>
        Ask<StarveilResponse<T>, T>(send, callback, refusal, isNeeded, onSuccess);

    /// <summary>Sends a request whose reply brings something in an envelope of its own kind.</summary>
    public static IEnumerator Ask<TEnvelope, T>(
        Func<RequestResponse<TEnvelope>, IEnumerator> send, Action<ResponseCode, T?, string> callback,
        Func<ResponseCode, (ResponseCode, string)?>? refusal = null, bool isNeeded = false, Action<T?>? onSuccess = null)
        where TEnvelope : class, IEnvelope<T>
    {
        var response = new RequestResponse<TEnvelope>();
        yield return send(response);
        var payload = response.m_Value is { } envelope ? envelope.payload : default;
        var code = isNeeded && payload == null && response.m_Code == ResponseCode.SUCCESS ? ResponseCode.INTERNAL_ERROR : response.m_Code;
        var (told, text) = refusal?.Invoke(code) ?? (code, GetDefaultErrorText(code));
        if (code == ResponseCode.SUCCESS) onSuccess?.Invoke(payload);
        callback(told, payload, text);
    }

    /// <summary>Sends a request whose reply brings nothing but its code.</summary>
    public static IEnumerator Tell(
        Func<RequestResponse<StarveilResponse>, IEnumerator> send, Action<ResponseCode, string>? callback,
        Func<ResponseCode, (ResponseCode, string)?>? refusal = null, Action? onSuccess = null)
    {
        var response = new RequestResponse<StarveilResponse>();
        yield return send(response);
        var (code, text) = refusal?.Invoke(response.m_Code) ?? (response.m_Code, GetDefaultErrorText(response.m_Code));
        if (response.m_Code == ResponseCode.SUCCESS) onSuccess?.Invoke();
        callback?.Invoke(code, text);
    }
}

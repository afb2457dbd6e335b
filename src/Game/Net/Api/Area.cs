using static Starveil.Net.WebRequestClient;

namespace Starveil.Net;

/// <summary>
/// What the clients of the server's areas have in common. Each request ends with one call of the callback, which gets the code, the payload of the
/// reply, and a message for the player, which is empty after a success.
/// </summary>
internal static class Area
{
    public static WebRequestClient Server => PersistentManagers.m_SVRequestsManager;

    /// <summary>Escapes a value, so that it stays a single part of an address.</summary>
    public static string Escape(string value) => Uri.EscapeDataString(value);

    /// <summary>An area's own messages for some codes. The codes themselves stay as they are.</summary>
    public static Func<ResponseCode, (ResponseCode, string)?> Says(params (ResponseCode Code, string Text)[] texts) =>
        code => Array.Find(texts, text => text.Code == code) is { Text: { } text } ? (code, text) : null;

    /// <summary>Sends a request whose reply has a payload.</summary>
    /// <param name="refusal">Returns the area's own message for a code, or null for the usual one.</param>
    /// <param name="isNeeded">Treats a success without a payload as a failure, because the caller relies on the payload.</param>
    /// <param name="onSuccess">Updates the game before the callback is called.</param>
    public static IEnumerator Ask<T>(
        Func<RequestResponse<StarveilResponse<T>>, IEnumerator> send, Action<ResponseCode, T?, string> callback,
        Func<ResponseCode, (ResponseCode, string)?>? refusal = null, bool isNeeded = false, Action<T?>? onSuccess = null) =>
        Ask<StarveilResponse<T>, T>(send, callback, refusal, isNeeded, onSuccess);

    /// <summary>Sends a request whose reply has a payload in a special kind of envelope.</summary>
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

    /// <summary>Sends a request whose reply has a code, but no payload.</summary>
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

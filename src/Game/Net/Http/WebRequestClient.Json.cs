using System.Text.Json;
using System.Text.Json.Serialization;
using Starveil.Ui;

namespace Starveil.Net;

/// <summary>How the game and its server write things down, and what a failure is called.</summary>
public sealed partial class WebRequestClient
{
    private static readonly JsonSerializerOptions Writing = GameLogicManager.GetCachedSerializer();

    // Others may write names in another case, and enumerations by name.
    private static readonly JsonSerializerOptions Reading = new(Writing)
    {
        PropertyNameCaseInsensitive = true,
        Converters = { new JsonStringEnumConverter() },
    };

    /// <summary>Reads a text in the form that the server writes; throws when it is something else.</summary>
    public static T FromJson<T>(string text) => JsonSerializer.Deserialize<T>(text, Reading) ?? throw new JsonException("The text says nothing.");

    public static string ToJson<T>(T value) => JsonSerializer.Serialize(value, Writing);

    /// <summary>What the player is told when nothing better is known.</summary>
    public static string GetDefaultErrorText(ResponseCode code) => code switch
    {
        ResponseCode.SUCCESS => "",
        ResponseCode.CONNECTION_ERROR => LocalizedTexts.ConnectionError,
        ResponseCode.UNAUTHORIZED => LocalizedTexts.Unauthorized,
        _ => $"{LocalizedTexts.Error} : {(int)code}",
    };
}

namespace Starveil.App;

/// <summary>Remembers who has recommended the game to the player, for the day they sign up.</summary>
public static class DeepLinkHandler
{
    private const string ReferralKey = "DPReferralParam";

    private static Preferences Preferences => PersistentManagers.Instance.Preferences;

    /// <summary>Takes the code out of a link that has led to the game. The first one counts.</summary>
    public static void HandleReferalCode(string? code)
    {
        if (string.IsNullOrEmpty(code)) return;
        Log.Info($"Deeplink Param: {code}");
        if (GetDeepLinkReferralParam().Length > 0) return;
        Preferences.Set(ReferralKey, code);
        Preferences.Save();
    }

    /// <summary>Empty when nobody has.</summary>
    public static string GetDeepLinkReferralParam() => Preferences.GetText(ReferralKey);
}

namespace Starveil.App;

/// <summary>Remembers the code of the player who recommended the game, until this player signs up.</summary>
public static class DeepLinkHandler
{
    private const string ReferralKey = "DPReferralParam";

    private static Preferences Preferences => PersistentManagers.Instance.Preferences;

    /// <summary>Stores the referral code of a link that opened the game. Only the first code counts.</summary>
    public static void HandleReferalCode(string? code)
    {
        if (string.IsNullOrEmpty(code)) return;
        Log.Info($"Deeplink Param: {code}");
        if (GetDeepLinkReferralParam().Length > 0) return;
        Preferences.Set(ReferralKey, code);
        Preferences.Save();
    }

    /// <summary>The stored referral code; empty if there is none.</summary>
    public static string GetDeepLinkReferralParam() => Preferences.GetText(ReferralKey);
}

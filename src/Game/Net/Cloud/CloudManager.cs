using Starveil.Ui;

namespace Starveil.Net;

/// <summary>Brings up the service that knows who the player is.</summary>
public sealed class CloudManager(ServerAccount account)
{
    public CloudHandler m_CloudHandler { get; } = new(account);

    /// <summary>It is known who is signed in. That takes no connection.</summary>
    public bool m_IsLoaded { get; private set; }

    /// <summary>What a player is told about a sign-in that failed without a word.</summary>
    public static string GetErrorMessage(CloudHandler.AuthResultCode code) => code == CloudHandler.AuthResultCode.CONNECTION_ERROR
        ? LocalizedTexts.ConnectionError
        : $"{LocalizedTexts.UnhandledError}: {code}";

    /// <summary>Finds out who is still signed in from the last time.</summary>
    public void Setup()
    {
        PersistentManagers.Instance.m_AnalyticsManager.Measure("03_CloudManager", account.Load);
        m_IsLoaded = true;
    }

    /// <summary>The id of whoever is signed in, else <see cref="PlayerData.LOCAL_ID"/>.</summary>
    public string GetUserID() => m_CloudHandler.GetUserId();

    /// <summary>Ends the session: who has no account is signed out.</summary>
    public void OnApplicationClose()
    {
        if (m_CloudHandler.IsUserLoaded() && m_CloudHandler.CurrentUserIsAnonymous()) m_CloudHandler.LogoutUser();
    }
}

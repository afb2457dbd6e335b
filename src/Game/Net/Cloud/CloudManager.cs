using Starveil.Ui;

namespace Starveil.Net;

/// <summary>Sets up the service that knows who the player is.</summary>
public sealed class CloudManager(ServerAccount account)
{
    public CloudHandler m_CloudHandler { get; } = new(account);

    /// <summary>Whether the game knows who is signed in. Finding out takes no connection.</summary>
    public bool m_IsLoaded { get; private set; }

    /// <summary>The message for a sign-in that has failed and has no message of its own.</summary>
    public static string GetErrorMessage(CloudHandler.AuthResultCode code) => code == CloudHandler.AuthResultCode.CONNECTION_ERROR
        ? LocalizedTexts.ConnectionError
        : $"{LocalizedTexts.UnhandledError}: {code}";

    /// <summary>Loads the account that is stored on the device.</summary>
    public void Setup()
    {
        PersistentManagers.Instance.m_AnalyticsManager.Measure("03_CloudManager", account.Load);
        m_IsLoaded = true;
    }

    /// <summary>The id of the player who is signed in; <see cref="PlayerData.LOCAL_ID"/> if there is none.</summary>
    public string GetUserID() => m_CloudHandler.GetUserId();

    /// <summary>Ends the session. Players without an account are signed out.</summary>
    public void OnApplicationClose()
    {
        if (m_CloudHandler.IsUserLoaded() && m_CloudHandler.CurrentUserIsAnonymous()) m_CloudHandler.LogoutUser();
    }
}

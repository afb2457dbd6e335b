/*
 * Offers an account to players without one, and a change of account to those who have one. Both
 * popup types lead to this class, and Setup picks the words from HasVelkId, not from the type. The
 * two buttons differ in the page that they pass to Connect.
 */
using Starveil.Analytics;
using Starveil.LevelVisuals;
using Starveil.Net;
using Starveil.Social;
using Starveil.Ui;
using static Starveil.Net.VelkOAuthManager;

namespace Starveil.Settings;

/// <summary>
/// Leads to the pages on which the player signs in with an account or gets one, so that their workshop is not lost with this device.
/// </summary>
[Popup(PopupManager.PopupType.SAVE_PROGRESS, PopupManager.PopupMemoryMode.MENU_ONLY)]
[Popup(PopupManager.PopupType.LOGIN_OPTIONS, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupSaveProgressHandler : CustomPopupBehaviour
{
    private readonly PopupPaper m_Paper = new() { Name = "SaveProgress", Width = 860 };
    private readonly Label m_Words = new() { Color = Palette.Ink, Margin = new Edges(Space.S, 0) };
    private readonly Button m_SignUp = new() { Name = "SignUp", Height = 140, OnClick = () => Connect(OAuthUrlType.REGISTER_EMAIL) };
    private readonly Button m_LogIn = new() { Name = "LogIn", Tone = Palette.Calm, Height = 140, OnClick = () => Connect(OAuthUrlType.LOGIN) };

    protected internal override Element Layout(PopupHandler popup)
    {
        var casket = new PictureElement { Picture = new PiecePicture(Sprite.CASKET), Width = 250, Height = 250, AlignX = Align.CENTER };
        m_Paper.Rows = [casket, m_Words, new Column { Gap = Space.S, Children = [m_SignUp, m_LogIn] }];
        return m_Paper;
    }

    protected internal override void Setup()
    {
        // Read in Setup, so a player who has signed in since an earlier showing gets the other
        // words.
        var isLinked = GameUtils.PlayerLocalState.HasVelkId();
        m_Paper.Title = isLinked ? SettingsTexts.Account : LocalizedTexts.SaveProgress;
        m_Words.Text = isLinked ? LocalizedTexts.SignedinVelkid : SocialTexts.AboutAccount;
        m_SignUp.Text = SettingsTexts.SignUp;
        m_LogIn.Text = isLinked ? LocalizedTexts.ChangeAccount : SettingsTexts.LogIn;
        // A linked player keeps only the log-in button, which then reads as a change of account.
        m_SignUp.Active = !isLinked;
    }

    private static void Connect(OAuthUrlType page)
    {
        TrackingService.TrackVelkIdClick();
        // Runs on the managers rather than on this popup, so the routine doesn't depend on the
        // popup staying open.
        PersistentManagers.Instance.StartRoutine(LoginApi.ConnectPlatformAccount(page));
    }
}

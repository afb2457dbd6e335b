/*
 * Fills the likes button, and shows the entrance as a full picture that can be shared.
 * OnSeeEntranceClicked opens the photo mode and ClosePhotoMode ends it; they switch the bottom bar
 * off and on again. In between, TogglePhotoModeUI fades the controls, with m_IsPhotoModeUIVisible
 * as the state to reverse. OnShareClicked starts ShareGallery, which loads the picture, has
 * AddLogoWatermark stamp it and passes it on as a JPEG.
 */
using SkiaSharp;
using Starveil.Analytics;
using Starveil.Content;
using Starveil.Economy;
using Starveil.Entrances;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Gallery;

/// <summary>The likes of the gallery, and its entrance as a picture to look at and to share.</summary>
public sealed partial class GalleryCreatorManager
{
    /// <summary>
    /// LogoMargin is a fraction of each side of the picture, not a number of pixels.
    /// </summary>
    private const float SecondsOfFade = 0.5f, LogoMargin = 0.05f;
    private const int SharedQuality = 90;

    private static readonly SKSizeI LogoSize = new(330, 110);

    /// <summary>
    /// The latest fade, kept so that a second one cannot start while it runs.
    /// </summary>
    private Routine? m_PhotoModeFade;
    private bool m_IsPhotoModeUIVisible = true;

    /// <summary>Shows the number of likes, whether a reward can be claimed, and the progress towards the next one.</summary>
    public void SetupLikesButton()
    {
        var likes = Player.m_Stats.m_SocialPoints;
        m_ButtonLikes.Text = m_TextLikes.Text = TextFormatter.FormatLikes(likes, basic: true);
        m_ButtonLikes.HasNews = GameUtils.GameLogic.CanClaimSocialPointsProgressionReward();
        // Progress stays null when no step lies above the likes.
        var (previous, progress) = (0, (float?)null);
        // Relies on steps in ascending order. With steps at 100 and 300 and 150 likes, the first
        // step becomes previous, and the second gives (150 - 100) / (300 - 100) = 0.25. A step
        // that is reached exactly counts as passed.
        foreach (var step in GameUtils.GameLogic.GetLikesProgressionRewards())
        {
            if (step.m_Amount > likes)
            {
                progress = (likes - previous) / (float)(step.m_Amount - previous);
                break;
            }
            previous = step.m_Amount;
        }
        m_ButtonLikes.Progress = progress;
    }

    private static void OnLikesClicked()
    {
        if (!Managers.m_TutorialManager.InProgress) PopupProgressionHandler.Open(PopupProgressionHandler.ProgressionType.SOCIAL_POINTS);
    }

    private void OnSeeEntranceClicked()
    {
        ShowEntrance(m_ImagePhotoMode);
        m_ContainerPhotoMode.Active = true;
        m_ContainerShare.Active = Player.m_AvatarVisuals.HasGeneratedGalleryEquipped();
        Menus.m_BottomHomeBar.Active = false;
    }

    private void ClosePhotoMode()
    {
        m_ContainerPhotoMode.Active = false;
        Menus.m_BottomHomeBar.Active = true;
    }

    /// <summary>Hides everything in front of the picture, or shows it again.</summary>
    private void TogglePhotoModeUI()
    {
        // True for no fade yet and for a finished one; a tap during a fade is ignored.
        if (m_PhotoModeFade is not { IsDone: false }) m_PhotoModeFade = m_ContainerPhotoMode.StartRoutine(FadePhotoModeUI(!m_IsPhotoModeUIVisible));
    }

    private IEnumerator FadePhotoModeUI(bool fadeIn)
    {
        // Both change before the fade starts, so controls that are fading out no longer take
        // touches.
        m_IsPhotoModeUIVisible = m_CanvasGroupPhotoModeUI.BlocksTouches = fadeIn;
        yield return m_CanvasGroupPhotoModeUI.FadeTo(fadeIn ? 1 : 0, SecondsOfFade).With(Ease.LINEAR);
    }

    // Ends with the photo mode, because the player may not want to wait for a picture that has to be downloaded first.
    private void OnShareClicked() => m_ContainerPhotoMode.StartRoutine(ShareGallery());

    private IEnumerator ShareGallery()
    {
        const float secondsOfToast = 0.25f;
        // Counted before loading, so attempts that fail are included.
        TrackingService.TrackGalleryShare();
        GameUtils.ShowToast(LocalizedTexts.SharingGallery);
        m_ContainerShare.State = ButtonState.BUSY;
        // A separate flag is needed because the loader can also answer with null, which must end
        // the wait too.
        var (picture, isThere) = ((IPicture?)null, false);
        try
        {
            yield return Wait.Seconds(secondsOfToast);
            ExternalImageLoader.LoadProfileGallery(GameUtils.GetProfile(), result => (picture, isThere) = (result, true), readWriteTex: false);
            yield return Wait.Until(() => isThere);
        }
        finally
        {
            // Also runs when loading throws, so the button does not stay busy.
            m_ContainerShare.State = ButtonState.ENABLED;
        }
        if (picture == null)
        {
            GameUtils.ShowErrorPopup(ResponseCode.UNKNOWN, LocalizedTexts.UnknownError);
            yield break;
        }
        using var stamped = new ImagePicture(AddLogoWatermark(picture));
        GameUtils.OpenShareSheet(LocalizedTexts.ShareScreenshotText, stamped.ToJpeg(SharedQuality));
    }

    /// <summary>Puts the name of the game into the lower right corner.</summary>
    private static SKImage AddLogoWatermark(IPicture picture)
    {
        // The result has the size of an entrance, whatever the size of the loaded picture.
        var whole = new SKRectI(0, 0, EntranceArtist.WIDTH, EntranceArtist.HEIGHT);
        using var surface = SKSurface.Create(new SKImageInfo(whole.Width, whole.Height));
        picture.Draw(surface.Canvas, whole);
        // For a width of 1000, the left edge is 1000 - 330 - 50 = 620.
        var logo = SKRect.Create(whole.Width - LogoSize.Width - MathF.Round(whole.Width * LogoMargin),
            whole.Height - LogoSize.Height - MathF.Round(whole.Height * LogoMargin), LogoSize.Width, LogoSize.Height);
        // Only the centre of the rectangle is used; LogoSize does not limit the size of the text.
        surface.Canvas.GoldText("Starveil", logo.MidX, logo.MidY, TypeScale.Title);
        return surface.Snapshot();
    }
}

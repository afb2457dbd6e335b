using Starveil.Analytics;
using Starveil.Ui;
using SoundEffectId = Starveil.Audio.AudioManager.SoundEffectId;

namespace Starveil.Jewels;

/// <summary>Photographs of the jewel in its room, larger than it is among the buttons.</summary>
public sealed partial class JewelSceneManager
{
    // Pixels per unit of the logical screen. At 1, a photograph has 1080 x 1920 pixels, whatever the size of the window.
    private const float FinenessOfPhoto = 1;

    private ImagePicture? m_Photo;

    /// <summary>Opens the photo mode. The jewel stands still, and the player turns it for the picture.</summary>
    public void EnterScreenshotMode()
    {
        if (GetActiveJewel() is not { } jewel) return;
        m_ViewerHandler.EnterScreenshotMode(RequestScreenshot, OnScreenshotShare, OnScreenshotClose, ExitScreenshotMode);
        jewel.m_Rotator.SetStoppedMode();
        jewel.ResetZoom();
        m_JewelViewManager.MoveTo(JewelScenery.Studio);
    }

    public void RequestScreenshot()
    {
        if (m_Photo != null) return;
        AudioShortcuts.PlaySoundEffect(SoundEffectId.SCREENSHOT);
        GetActiveJewel()?.m_Rotator.SetStoppedMode();
        m_Photo = new ImagePicture(m_JewelViewManager.m_Scenery.TakePicture(FinenessOfPhoto));
        m_ViewerHandler.m_PhotoMode.ShowPrint(m_Photo);
    }

    /// <summary>Puts the photograph away and returns to the photo mode.</summary>
    public void OnScreenshotClose() => StartRoutine(PutPrintAway());

    /// <summary>Saves the photograph among the player's pictures and puts a text for it on the clipboard.</summary>
    public void OnScreenshotShare() => StartRoutine(Share());

    /// <summary>Closes the photo mode and brings back the buttons around the jewel.</summary>
    public void ExitScreenshotMode()
    {
        ForgetPhoto();
        m_ViewerHandler.ExitScreenshotMode();
        m_JewelViewManager.MoveTo(PlaceInViewer);
        if (GetActiveJewel() is not { } jewel) return;
        if (m_JewelListOwner == null) jewel.SetRotatorOnCustomizationOpen(instant: false);
        else jewel.SetDefaultRotation(instant: false);
    }

    private IEnumerator Share()
    {
        if (m_Photo is not { } photo) yield break;
        byte[] file;
        using (World.Input.SoftBlock.Take("sharing a photograph"))
        {
            GameUtils.ShowToast(LocalizedTexts.SharingGallery);
            var name = $"{m_JewelViewManager.GetJewelDataDef()!.m_LocalizedName}";
            var composing = Task.Run(() => SharedPhoto.Compose(photo, name));
            yield return composing;
            file = composing.Result;
        }
        TrackingService.SendGameTracking(GameTrackingRequest.JewelryShared(m_JewelList[m_JewelListIndex].defId));
        GameUtils.OpenShareSheet(LocalizedTexts.ShareScreenshotText, file, OnScreenshotClose);
    }

    private IEnumerator PutPrintAway()
    {
        // A second tap on the cross would put away the next photograph, too, and then there would be no buttons left.
        using var block = World.Input.SoftBlock.Take("a photograph that is put away");
        yield return m_ViewerHandler.m_PhotoMode.ClosePrint();
        ForgetPhoto();
    }

    private void ForgetPhoto()
    {
        m_Photo?.Dispose();
        m_Photo = null;
    }
}

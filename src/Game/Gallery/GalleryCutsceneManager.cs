using Starveil.Content;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Gallery;

/// <summary>
/// The way into a gallery: the curtains in front of its entrance open, a sign with its name comes down, and a tap leads through the door. Exists as
/// long as the program, because it is also shown behind the loading screen while the menus open.
/// </summary>
public sealed partial class GalleryCutsceneManager : Component
{
    private const float SecondsOfVisit = 1, SecondsBeforeHand = 1;

    /// <summary>True from <see cref="ShowGallery"/> until the player is inside.</summary>
    public bool IsPlaying { get; private set; }

    private static PersistentManagers Managers => PersistentManagers.Instance;

    /// <summary>Shows the entrance of a gallery, with the curtains still closed.</summary>
    public void ShowGallery(Profile owner)
    {
        IsPlaying = true;
        m_AnimationHide.Rewind();
        m_AnimationShow.Rewind();
        m_ContainerEntrance.Active = true;
        m_TextGalleryName.Text = GalleryTexts.TitleOf(owner);
        m_TutorialHand.Hide();
        ExternalImageLoader.SetProfileGalleryImage(owner, m_ImageGallery);
    }

    /// <summary>Opens the curtains and goes in.</summary>
    /// <param name="zoomInJewel">Whether to zoom in on the jewel inside.</param>
    /// <param name="skipUserAction">Whether to go in after a moment, without a tap.</param>
    /// <param name="showHand">Whether a hand points at the door if the player does not tap.</param>
    public IEnumerator PlaySequence(bool zoomInJewel, bool skipUserAction, bool showHand)
    {
        try
        {
            m_AnimationShow.Play();
            if (skipUserAction) yield return Wait.Seconds(SecondsOfVisit);
            else yield return WaitForTap(showHand);
            m_TutorialHand.Hide();
            m_AnimationShow.Pause();
            m_AnimationHide.Play();
            AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.DOOR_OPENING);
            if (zoomInJewel && MenusScreenManager.Instance?.m_ViewerController.GetActiveJewel() is { } jewel)
                yield return jewel.ShowGalleryEntranceAnimation();
        }
        finally
        {
            IsPlaying = false;
            // Whatever has happened, the player must not be stuck in front of the door.
            if (!m_AnimationHide.IsPlaying) Hide();
        }
        if (Managers.m_TutorialManager.InProgress) Managers.m_TutorialManager.GalleryCutsceneFinished();
    }

    /// <summary>Hides the entrance at once.</summary>
    public void Hide() => m_ContainerEntrance.Active = false;

    /// <summary>Waits for a tap, which can come at any time. The hand only appears after the animation has ended.</summary>
    private IEnumerator WaitForTap(bool showHand)
    {
        var input = World.Input;
        for (var waited = 0f; !input.WasAnythingPressed; waited += m_AnimationShow.IsPlaying ? 0 : World.Clock.DeltaTime)
        {
            if (showHand && waited >= SecondsBeforeHand)
            {
                showHand = false;
                m_TutorialHand.ShowHandClickingTargetStaticPosition();
            }
            yield return null;
        }
        ClickFeedback.Give();
    }
}

using Starveil.Content;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Gallery;

/// <summary>
/// The way into a gallery: the curtains before its entrance part, the name comes down, and a tap leads through the door. Lives as long as the
/// program, because it also stands behind the loading screen when the menus open.
/// </summary>
public sealed partial class GalleryCutsceneManager : Component
{
    private const float SecondsOfVisit = 1, SecondsBeforeHand = 1;

    /// <summary>From <see cref="ShowGallery"/> until the player is inside.</summary>
    public bool IsPlaying { get; private set; }

    private static PersistentManagers Managers => PersistentManagers.Instance;

    /// <summary>Stands before a gallery, whose curtains are still closed.</summary>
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
    /// <param name="zoomInJewel">The jewel inside comes to meet the visitor.</param>
    /// <param name="skipUserAction">Goes in after a moment, without a tap.</param>
    /// <param name="showHand">Shows whoever waits what to do.</param>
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
            if (zoomInJewel && MenusScreenManager.Instance?.m_ViewerController.GetActiveJewel() is { } jewel)
                yield return jewel.ShowGalleryEntranceAnimation();
        }
        finally
        {
            IsPlaying = false;
            // Nobody may be left standing before a door.
            if (!m_AnimationHide.IsPlaying) Hide();
        }
        if (Managers.m_TutorialManager.InProgress) Managers.m_TutorialManager.GalleryCutsceneFinished();
    }

    /// <summary>Takes the card away at once.</summary>
    public void Hide() => m_ContainerEntrance.Active = false;

    /// <summary>A tap can come at any time; the hand only after everything has been seen.</summary>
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

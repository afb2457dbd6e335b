/*
 * Celebrates the move to the next jewel on two pages of one popup. Callers fill it through the
 * Setup that takes a jewel and a callback, while the parameterless Setup puts it back on the
 * picture page. The Begin button starts Reveal, which fades to black, runs the callback, swaps the
 * pages, hides the menus and waits for the viewer to load before it lifts the black again. After
 * that, the next press ends in Close. While this goes on, m_IsRevealing refuses both a second
 * reveal and a close.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.App;
using Starveil.Content;
using Starveil.Menus;
using Starveil.Ui;
using SoundEffectId = Starveil.Audio.AudioManager.SoundEffectId;

namespace Starveil.Jewels;

/// <summary>Presents the next jewel of the progression: first its picture, then, after a black screen, its dream on the bench.</summary>
[Popup(PopupManager.PopupType.CHAPTER, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupSetProgression : CustomPopupBehaviour
{
    private const float SecondsOfFade = 0.25f, SecondsToBegin = 0.1f, PictureSize = 560;

    private readonly PopupPaper m_ContainerConfirmUnlock = new();
    private readonly SetProgressionJewelSlotView m_JewelSlotConfirm = new() { Height = PictureSize };
    private readonly Button m_Begin = new() { Name = "Begin", Width = 580, Height = 156, Style = TypeScale.Title };

    private readonly Label m_TextTitle = new()
    {
        Style = TypeScale.Heading,
        Color = Palette.GoldLight,
        Finish = TextFinish.Edge(Palette.Night.Fade(0.6)),
        Anchors = Anchors.Point(0.5f, 130 / Canvas.HEIGHT),
    };

    private readonly SameWidthMultipleLineText m_TextSubtitle = new()
    {
        Style = TypeScale.Display,
        Finish = FestiveText.Gold,
        Anchors = Anchors.Point(0.5f, 300 / Canvas.HEIGHT),
        MaxWidth = 800,
        m_Spacing = 0.76f,
    };

    private readonly Splendour m_ContainerParticles = new() { Active = false };
    private readonly Element m_BlackScreen = new Artwork(canvas => canvas.Dim(1)) { Active = false, Solid = true };
    private readonly Element m_ContainerMain;
    private readonly Sequence m_MainAnimation;

    private Action? m_OnConfirmed;
    private bool m_IsRevealing;

    public PopupSetProgression()
    {
        m_ContainerMain = new Element { Active = false, Children = [m_TextTitle, m_TextSubtitle] };
        // The black clears over 0.6 seconds. The name starts to grow at 0.2 and takes 0.4, so it
        // reaches full size just as the last of the black goes.
        m_MainAnimation = new Sequence(m_ContainerMain)
            .AppendCall(() => AudioShortcuts.PlaySoundEffect(SoundEffectId.SWOOSH_TITLE_2))
            .Append(m_BlackScreen.FadeTo(0, 0.6f).From(1f))
            .Insert(0.2f, m_TextSubtitle.ScaleTo(1, 0.4f).From(new Vector2(0.5f)).With(Ease.OUT_BACK))
            .Insert(0.2f, m_ContainerMain.FadeTo(1, 0.25f).From(0f));
    }

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static MenusScreenManager Menus => MenusScreenManager.Instance;

    /// <param name="jewel">The jewel in the picture.</param>
    /// <param name="onConfirmed">Runs while the screen is black, and may put the next jewel on the bench.</param>
    public void Setup(JewelDataDef jewel, Action onConfirmed)
    {
        // Only kept here. Reveal runs it once the screen is black, so closing from the picture
        // page leaves it unrun.
        m_OnConfirmed = onConfirmed;
        // At the end of the progression there is no next jewel, so the popup names the one in the picture.
        var name = $"{(Managers.m_JewelsManager.GetNextProgressionJewelDef() ?? jewel).m_LocalizedName}";
        m_TextTitle.Text = LocalizedTexts.NewJewelry;
        m_TextSubtitle.SetText(name);
        m_ContainerConfirmUnlock.Title = name;
        m_Begin.Text = JewelTexts.Begin;
        m_JewelSlotConfirm.SetupFakeUnlocked(jewel);
    }

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Begin.OnClick = OnConfirmUnlockClicked;
        m_ContainerConfirmUnlock.CloseButton.OnClick = Close;
        m_ContainerConfirmUnlock.Rows = [m_JewelSlotConfirm];
        m_ContainerConfirmUnlock.Foot = m_Begin;
        return new Element { Children = [m_ContainerConfirmUnlock, m_ContainerParticles, m_BlackScreen, m_ContainerMain] };
    }

    protected internal override void Setup()
    {
        m_ContainerConfirmUnlock.Active = true;
        m_ContainerMain.Active = m_BlackScreen.Active = m_ContainerParticles.Active = false;
        m_MainAnimation.Rewind();
        m_IsRevealing = false;
    }

    protected internal override bool OnClose() => !m_IsRevealing;

    /// <summary>Runs on the managers, so that the reveal ends even if the popup closes.</summary>
    private void OnConfirmUnlockClicked() => Managers.StartRoutine(Reveal());

    private IEnumerator Reveal()
    {
        // Stands before the try, so that a second click leaves without running the finally, which
        // would clear the flag while the first reveal is still under way.
        if (m_IsRevealing) yield break;
        m_IsRevealing = true;
        var viewer = Menus.m_ViewerController;
        try
        {
            (m_BlackScreen.Active, m_BlackScreen.BlocksTouches) = (true, true);
            AudioShortcuts.PlaySoundEffect(SoundEffectId.DISAPPEAR);
            yield return m_BlackScreen.FadeTo(1, SecondsOfFade).From(0f).With(Ease.LINEAR);
            // The change of jewel goes unseen behind the full black. It has to come before the
            // wait on IsLoadingJewel below, which then covers a load that the callback starts.
            Managers.World.Faults.Raise(m_OnConfirmed, "the confirmed chapter");
            (m_ContainerMain.Active, m_ContainerConfirmUnlock.Active) = (true, false);
            Managers.m_PopupManager.HideBlurredMenus();
            Managers.m_PopupManager.SetDarkLayerAlpha(0);
            Menus.StartRoutine(Menus.HideMenus());
            yield return Wait.Seconds(SecondsToBegin);
            yield return Wait.Until(() => !viewer.IsLoadingJewel);
            viewer.EnterHall(instant: true);
            viewer.GetActiveJewel()?.SetDefaultRotation(instant: true);
            // Lasts until Close sets the idle mode.
            viewer.GetActiveJewel()?.m_Rotator.SetBlockedMode();
            yield return m_MainAnimation;
            m_ContainerParticles.Active = true;
            // The black screen stays active although it is transparent now, so it must stop taking
            // touches. Setup switches it off at the next opening.
            m_BlackScreen.BlocksTouches = false;
        }
        finally
        {
            // Also runs when something above throws, so that the popup does not go on refusing to
            // close. The Close at the end of this routine depends on it too.
            m_IsRevealing = false;
        }
        // The next press of any key or button closes the popup. What is held already does not count.
        yield return Wait.Until(() => !Managers.World.Input.IsAnythingHeld);
        yield return Wait.Until(() => Managers.World.Input.IsAnythingHeld);
        Close();
    }

    private void Close()
    {
        if (m_IsRevealing) return;
        // Reveal activates the title page just before it hides the menus. From the picture page
        // there is no hall to leave and there are no panels to bring back.
        if (m_ContainerMain.Active)
        {
            Menus.m_ViewerController.LeaveHall();
            Menus.ReturnPanels();
        }
        Menus.m_ViewerController.GetActiveJewel()?.m_Rotator.SetIdleMode();
        m_PopupHandler.ClosePopup();
    }
}

/*
 * Runs one celebration as a routine that starts once the popup is open and closes the popup itself
 * at its end. Taps do not close anything directly; they only set a flag that the routine polls.
 * Whether the jewel was acquired or crafted decides if the menus are hidden at the start, brought
 * back on closing and followed by the return home. The instance can be opened again, so its
 * animations, texts and flags are reset before each run.
 */
using System.Numerics;
using Starveil.Characters;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>Celebrates a finished jewel: Ondine announces it, and the jewel is shown from all sides. A tap ends the celebration.</summary>
[Popup(PopupManager.PopupType.JEWEL_COMPLETED, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupJewelCompletedHandler : CustomPopupBehaviour
{
    private const float SecondsOfTurn = 5, SecondsOfIntro = 0.45f, SecondsToSpeak = 0.5f, SecondsOfGlints = 0.75f, FigureHeight = 880;

    private readonly SameWidthMultipleLineText m_TextHandler = new()
    {
        Style = TypeScale.Display,
        Finish = FestiveText.Gold,
        Anchors = Anchors.Point(0.5f, 275 / Canvas.HEIGHT),
        MaxWidth = 900,
        m_Spacing = 0.76f,
    };

    private readonly Element m_Ondine = new PopupGuest("ONDINE_WOW")
    {
        Anchors = Anchors.Bottom,
        Pivot = new Vector2(0.5f, 1),
        Width = FigureHeight * Figure.WIDTH / Figure.HEIGHT,
        Height = FigureHeight,
        Position = new Vector2(0, FigureHeight),
    };

    private readonly Label m_TapToContinue = new()
    {
        Style = TypeScale.Heading,
        Color = Palette.Ivory,
        Finish = TextFinish.Edge(Palette.Night),
        Anchors = Anchors.Point(0.5f, 1780 / Canvas.HEIGHT),
    };

    private readonly Splendour m_ParticleEffect = new() { Active = false };
    private readonly BeatText m_AnimationTapToContinue;
    private readonly Sequence m_AnimationOndineIntro;

    /// <summary>
    /// Read by the routine and by both closing hooks, so it must keep its value until the last of
    /// them has run.
    /// </summary>
    private bool m_Acquired;
    private bool m_BackgroundClicked;
    /// <summary>
    /// Held here until the routine has asked the popup to close, then cleared.
    /// </summary>
    private Action? m_OnClosed;

    public PopupJewelCompletedHandler()
    {
        // Ondine's pivot is at her feet, so an offset of 880, her full height, puts her just below
        // the bottom edge. Played backwards, the same sequence takes her out again.
        m_AnimationOndineIntro = new Sequence(m_Ondine)
            .Append(m_Ondine.MoveTo(Vector2.Zero, SecondsOfIntro).From(new Vector2(0, FigureHeight)).With(Ease.OUT_BACK, 0.8f));
        m_AnimationTapToContinue = m_TapToContinue.AddComponent(new BeatText());
    }

    private static MenusScreenManager Menus => MenusScreenManager.Instance;

    /// <summary>Optional: without this call, the popup celebrates a jewel that the player has crafted.</summary>
    /// <param name="onClosed">Called once, when the celebration is over.</param>
    public void Setup(bool acquired, Action? onClosed) => (m_Acquired, m_OnClosed) = (acquired, onClosed);

    protected internal override Element Layout(PopupHandler popup)
    {
        (popup.m_ShowBackground, popup.m_BackgroundClosesPopup) = (false, false);
        return new Element { OnTap = _ => m_BackgroundClicked = true, Children = [m_ParticleEffect, m_Ondine, m_TextHandler, m_TapToContinue] };
    }

    protected internal override void Setup()
    {
        m_AnimationOndineIntro.Rewind();
        m_AnimationTapToContinue.StopBeating();
        m_ParticleEffect.Active = m_BackgroundClicked = false;
        m_TapToContinue.Text = LocalizedTexts.TapToContinue;
        m_TextHandler.Text = "";
    }

    /// <summary>Begins the celebration. It runs on the managers, so that it finishes even if the popup is closed early.</summary>
    protected internal override void OnAfterOpen() => PersistentManagers.Instance.StartRoutine(Celebrate());

    protected internal override bool OnClose()
    {
        // Undoes EnterHall from the routine. The menus come back only for a crafted jewel, because
        // only then were they hidden.
        Menus.m_ViewerController.LeaveHall();
        if (!m_Acquired) Menus.ReturnPanels();
        return true;
    }

    /// <summary>Only returns home now, because that may open the next popup.</summary>
    protected internal override void OnAfterClose()
    {
        PersistentManagers.Instance.m_TutorialManager.CloseJewelCompletedPopupFinished();
        if (!m_Acquired) Menus.OnHomeEnter(resetJewel: false, runEntry: true);
        // Cleared last, so that a later opening without the optional Setup counts as a crafted
        // jewel.
        m_Acquired = false;
    }

    private IEnumerator Celebrate()
    {
        Menus.m_ViewerController.EnterHall();
        if (!m_Acquired) yield return Menus.HideMenus();
        m_TextHandler.SetText(m_Acquired ? LocalizedTexts.JewelryAcquired : LocalizedTexts.JewelryCompleted);
        AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.SWOOSH_TITLE_1);
        m_TextHandler.ScaleTo(1, SecondsOfIntro).From(new Vector2(0.6f)).With(Ease.OUT_BACK).Play();
        yield return m_AnimationOndineIntro;
        yield return Wait.Seconds(SecondsToSpeak);
        // Forgets taps made during the introduction, which would otherwise skip the turn of the
        // jewel.
        m_BackgroundClicked = false;
        // For a crafted jewel the turn waits until Ondine has left; for an acquired one it starts
        // while she is leaving.
        m_AnimationOndineIntro.PlayBackwards();
        if (!m_Acquired) yield return m_AnimationOndineIntro;

        m_AnimationTapToContinue.StartBeating();
        m_ParticleEffect.Active = true;
        var jewel = Menus.m_ViewerController.GetActiveJewel();
        // Without a jewel there is no callback to wait for, so this starts as false and the wait
        // below ends at once.
        var isTurning = jewel != null;
        jewel?.Celebrate(SecondsOfTurn, () => isTurning = false);
        yield return Wait.Until(() => !isTurning || m_BackgroundClicked);
        jewel?.m_Rotator.StopCustomRotation();
        jewel?.m_Rotator.SetIdleMode();
        // Leaves the glints on for up to 0.75 seconds after a full turn. A tap that cut the turn
        // short is still set here, so the loop is then skipped entirely.
        for (var seconds = 0f; seconds < SecondsOfGlints && !m_BackgroundClicked; seconds += Menus.World.Clock.DeltaTime) yield return null;
        m_PopupHandler.ClosePopup();

        // Cleared before the call, so that a callback which sets up the next celebration does not
        // have its new handler wiped.
        var onClosed = m_OnClosed;
        m_OnClosed = null;
        onClosed?.Invoke();
    }
}

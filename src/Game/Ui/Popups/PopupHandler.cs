using System.Numerics;
using Starveil.App;

namespace Starveil.Ui;

/// <summary>What all popups share: how they come and go, what closes them, and what is behind them.</summary>
public sealed class PopupHandler : Component
{
    private const float IntroSeconds = 0.25f, OutroSeconds = 0.16f, SmallScale = 0.85f;

    private CustomPopupBehaviour[] m_Behaviours = [];
    private Routine? m_Appearing;

    /// <summary>The element of the popup. While it is interactable, the popup takes touches.</summary>
    public Element m_CanvasGroup => (Element)Owner;

    public Sequence m_IntroAnimation { get; set; } = null!;
    public Sequence m_OutroAnimation { get; set; } = null!;

    /// <summary>Null when the layout has none.</summary>
    public ButtonBase? m_CloseButton { get; private set; }

    /// <summary>Whether the popup covers everything, so that the menus behind it need not be drawn.</summary>
    public bool m_IsFullscreen { get; set; }

    /// <summary>Whether everything behind the popup is darkened.</summary>
    public bool m_ShowBackground { get; set; } = true;

    /// <summary>Whether a tap beside the popup closes it.</summary>
    public bool m_BackgroundClosesPopup { get; set; } = true;

    public AudioManager.SoundEffectId m_IntroAudioSound { get; set; }

    /// <summary>Whether the popup has been set up and not yet put away. It may be active, covered by others, or closing.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>Counts the showings since the popup was loaded.</summary>
    public int Showing { get; private set; }

    private bool IsMoving => m_IntroAnimation.IsPlaying || m_OutroAnimation.IsPlaying;

    /// <summary>Creates a popup from its behaviours. Each can have a layout; the later ones are in front.</summary>
    public static PopupHandler Make(params CustomPopupBehaviour[] behaviours)
    {
        var root = new Element { Active = false };
        var popup = root.AddComponent(new PopupHandler { m_Behaviours = behaviours });
        foreach (var behaviour in behaviours)
        {
            root.AddComponent(behaviour);
            if (behaviour.Layout(popup) is { } layout) root.Add(layout);
        }
        popup.m_IntroAnimation ??= new Sequence(root)
            .Append(root.ScaleTo(1, IntroSeconds).From(new Vector2(SmallScale)).With(Ease.OUT_BACK))
            .Join(root.FadeTo(1, OutroSeconds).From(0f));
        popup.m_OutroAnimation ??= new Sequence(root)
            .Append(root.ScaleTo(SmallScale, OutroSeconds).From(Vector2.One).With(Ease.IN_CUBIC))
            .Join(root.FadeTo(0, OutroSeconds).From(1f).With(Ease.IN_CUBIC));
        // Popups open and close even while the game is paused.
        popup.m_IntroAnimation.InRealTime();
        popup.m_OutroAnimation.InRealTime();
        popup.m_CloseButton = root.GetComponentInChildren<CloseButton>();
        if (popup.m_CloseButton != null) popup.m_CloseButton.OnClick ??= popup.ClosePopup;
        return popup;
    }

    /// <summary>Sets the popup up and shows it.</summary>
    public void PerformOnShowOperations(bool skipAnimation)
    {
        IsOpen = true;
        var showing = ++Showing;
        foreach (var behaviour in m_Behaviours)
        {
            behaviour.GetDependencies();
            World.Faults.Raise(behaviour.Setup, "the popup's opening");
        }
        // A behaviour may have closed everything.
        if (!IsOpen || Showing != showing) return;

        m_OutroAnimation.Rewind();
        m_IntroAnimation.Rewind();
        if (skipAnimation)
        {
            m_IntroAnimation.Complete();
            return;
        }
        m_Appearing = StartRoutine(Appear());
    }

    /// <summary>Hides the popup.</summary>
    public void PerformOnHideOperations(bool skipAnimation)
    {
        // Otherwise, a second tap on a button would give the answer twice.
        SetInput(false);
        m_Appearing?.Stop();
        m_IntroAnimation.Pause();
        m_OutroAnimation.Rewind();
        if (skipAnimation) m_OutroAnimation.Complete();
        else m_OutroAnimation.Play();
    }

    public void ClosePopup() => Close(skipAnimation: false);

    public void ClosePopupSkipAnim() => Close(skipAnimation: true);

    /// <summary>Sets whether the player can close the popup: by its cross, which is hidden otherwise, and by a tap beside it.</summary>
    public void SetClosable(bool value)
    {
        if (m_CloseButton != null) m_CloseButton.Active = value;
        m_BackgroundClosesPopup = value;
    }

    /// <summary>Sets whether the player can close the popup. Its cross stays visible in any case.</summary>
    public void SetClosableWithoutVisuals(bool value)
    {
        if (m_CloseButton != null) m_CloseButton.Interactable = value;
        m_BackgroundClosesPopup = value;
    }

    public void SetInput(bool enabled) => m_CanvasGroup.Interactable = enabled;

    public ButtonBase? GetCloseButton() => m_CloseButton;

    /// <summary>Asks every behaviour; one that agrees is enough.</summary>
    internal bool AllowsClose()
    {
        var allows = m_Behaviours.Length == 0;
        foreach (var behaviour in m_Behaviours)
        {
            // A behaviour that throws must not keep the player in the popup.
            var answer = true;
            World.Faults.Raise(() => answer = behaviour.OnClose(), "the popup's closing");
            allows |= answer;
        }
        return allows;
    }

    internal void TellOpened()
    {
        foreach (var behaviour in m_Behaviours) World.Faults.Raise(behaviour.OnAfterOpen, "the popup's opening");
    }

    internal void TellClosed()
    {
        foreach (var behaviour in m_Behaviours) World.Faults.Raise(behaviour.OnAfterClose, "the popup's closing");
    }

    /// <summary>Removes the popup from the screen, even in the middle of an animation.</summary>
    internal void PutAway(SceneObject pool)
    {
        IsOpen = false;
        m_Appearing?.Stop();
        m_IntroAnimation.Rewind();
        m_OutroAnimation.Rewind();
        Owner.Active = false;
        Owner.SetParent(pool);
    }

    private IEnumerator Appear()
    {
        m_IntroAnimation.Seek(m_IntroAnimation.Duration);
        yield return m_CanvasGroup.PaintAhead();
        m_IntroAnimation.Rewind();
        m_IntroAnimation.Play();
        if (m_IntroAudioSound != AudioManager.SoundEffectId.NONE) PersistentManagers.Instance.m_AudioManager.PlaySoundEffect(m_IntroAudioSound);
    }

    private void Close(bool skipAnimation)
    {
        if (!IsMoving) PersistentManagers.Instance.m_PopupManager.PopPopup(this, skipAnimation);
    }
}

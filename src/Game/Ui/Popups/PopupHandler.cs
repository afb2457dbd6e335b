using System.Numerics;
using Starveil.App;

namespace Starveil.Ui;

/// <summary>What all popups share: how they come and go, what closes them, and what lies behind them.</summary>
public sealed class PopupHandler : Component
{
    private const float IntroSeconds = 0.25f, OutroSeconds = 0.16f, SmallScale = 0.85f;

    private CustomPopupBehaviour[] m_Behaviours = [];
    private Routine? m_Appearing;

    /// <summary>It takes touches while this is interactable.</summary>
    public Element m_CanvasGroup => (Element)Owner;

    public Sequence m_IntroAnimation { get; set; } = null!;
    public Sequence m_OutroAnimation { get; set; } = null!;

    /// <summary>Null when the layout has none.</summary>
    public ButtonBase? m_CloseButton { get; private set; }

    /// <summary>It covers everything, so the menus behind it need not be drawn.</summary>
    public bool m_IsFullscreen { get; set; }

    /// <summary>What lies behind it is darkened.</summary>
    public bool m_ShowBackground { get; set; } = true;

    /// <summary>A tap beside it closes it.</summary>
    public bool m_BackgroundClosesPopup { get; set; } = true;

    public AudioManager.SoundEffectId m_IntroAudioSound { get; set; }

    /// <summary>It has been set up and not yet been put away: active, covered by others, or on its way out.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>Which showing it is, counted from its loading.</summary>
    public int Showing { get; private set; }

    private bool IsMoving => m_IntroAnimation.IsPlaying || m_OutroAnimation.IsPlaying;

    /// <summary>Puts a popup together from its behaviours. Each may bring a layout; the later ones lie in front.</summary>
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
        // Popups come and go while the game stands still, too.
        popup.m_IntroAnimation.InRealTime();
        popup.m_OutroAnimation.InRealTime();
        popup.m_CloseButton = root.GetComponentInChildren<CloseButton>();
        if (popup.m_CloseButton != null) popup.m_CloseButton.OnClick ??= popup.ClosePopup;
        return popup;
    }

    /// <summary>Sets the popup up and lets it appear.</summary>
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

    /// <summary>Lets the popup disappear.</summary>
    public void PerformOnHideOperations(bool skipAnimation)
    {
        // A second tap on an answer must not give it twice.
        SetInput(false);
        m_Appearing?.Stop();
        m_IntroAnimation.Pause();
        m_OutroAnimation.Rewind();
        if (skipAnimation) m_OutroAnimation.Complete();
        else m_OutroAnimation.Play();
    }

    public void ClosePopup() => Close(skipAnimation: false);

    public void ClosePopupSkipAnim() => Close(skipAnimation: true);

    /// <summary>Whether the player can close it: by its cross, which is hidden otherwise, and by a tap beside it.</summary>
    public void SetClosable(bool value)
    {
        if (m_CloseButton != null) m_CloseButton.Active = value;
        m_BackgroundClosesPopup = value;
    }

    /// <summary>Whether the player can close it, while its cross stays in sight in any case.</summary>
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
            // Whoever fails to answer must not keep the player in the popup.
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

    /// <summary>Takes the popup off the screen, wherever its motions are.</summary>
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

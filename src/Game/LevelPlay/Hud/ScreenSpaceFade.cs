using System.Numerics;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>
/// Darkens a level around what the player should look at: the cells for a power-up, or what a tutorial explains. It can also block touches elsewhere
/// and offer one button.
/// </summary>
public sealed class ScreenSpaceFade : SceneObject
{
    public enum FadeInputMode
    {
        /// <summary>Lets every touch through.</summary>
        DISABLED,

        /// <summary>Blocks all touches.</summary>
        FRONT_GAMEPLAY,

        /// <summary>Blocks touches outside the cells of the board.</summary>
        BACK_GAMEPLAY,
    }

    private const float Strength = 0.7f, FadeSeconds = 0.2f;

    /// <summary>Larger than any picture of the board.</summary>
    private const int Size = 60;

    private readonly SpriteBody m_FadeObject = new()
    {
        Name = "Fade",
        Order = VisualizationManager.FADE_ORDER,
        Picture = SpritePicture.Paint(1, 1, canvas => canvas.Clear(Palette.Night)),
        PixelsPerUnit = 1,
        Scale = new Vector3(Size),
        Active = false,
    };

    private readonly Button m_ButtonShuffle = new() { Style = TypeScale.Title, Anchors = Anchors.Middle, Width = 580, Height = 166 };
    private readonly Element m_ButtonFront = new() { Solid = true }, m_ButtonBack = new() { Solid = true };
    private readonly Canvas m_FrontCanvas, m_BackCanvas;
    private IDisposable? m_ClearPowerUps;

    public ScreenSpaceFade()
    {
        m_FrontCanvas = new Canvas { Order = LevelLayers.FADE_FRONT, Active = false, Children = [m_ButtonFront, m_ButtonShuffle] };
        m_BackCanvas = new Canvas { Order = LevelLayers.FADE_CATCHER, Active = false, Children = [m_ButtonBack] };
        Children = [m_FrontCanvas, m_BackCanvas];
    }

    private static GameplayManagers Gameplay => GameplayManagers.Instance;

    /// <param name="onFadeClicked">Called when the player touches the fade.</param>
    /// <param name="onButton">Called by the button; null for no button.</param>
    /// <param name="buttonText">The text on the button. If empty, the button keeps its last text.</param>
    /// <param name="keepPowerUpsClear">Leaves the power-ups bright and usable.</param>
    public void ShowFade(FadeInputMode mode, Action? onFadeClicked, Action? onButton, string buttonText, bool keepPowerUpsClear)
    {
        if (mode != FadeInputMode.DISABLED)
        {
            m_ButtonFront.Active = mode == FadeInputMode.FRONT_GAMEPLAY;
            m_ButtonBack.Active = mode == FadeInputMode.BACK_GAMEPLAY;
            (m_ButtonFront.Active ? m_ButtonFront : m_ButtonBack).OnTap = _ => onFadeClicked?.Invoke();
        }
        m_FrontCanvas.BlocksTouches = m_BackCanvas.BlocksTouches = mode != FadeInputMode.DISABLED;

        m_ButtonShuffle.Active = onButton != null;
        m_ButtonShuffle.OnClick = onButton;
        if (!string.IsNullOrWhiteSpace(buttonText)) m_ButtonShuffle.Text = buttonText;

        m_ClearPowerUps?.Dispose();
        m_ClearPowerUps = keepPowerUpsClear ? Gameplay.m_UIManager.m_BoostersPanel.Lift(LevelLayers.LIFTED) : null;
        if (m_FadeObject.Active) return;
        m_FadeObject.Active = m_FrontCanvas.Active = m_BackCanvas.Active = true;
        m_FadeObject.FadeTo(Strength, FadeSeconds).From(0).Play();
    }

    public void HideFade()
    {
        m_FadeObject.Active = m_FrontCanvas.Active = m_BackCanvas.Active = false;
        m_ClearPowerUps?.Dispose();
        m_ClearPowerUps = null;
    }

    /// <summary>Darkens everything that the tutorial does not lift. The tutorial itself decides what may be touched.</summary>
    public void ShowTutorialFade(bool keepPowerUpsClear) => ShowFade(FadeInputMode.DISABLED, null, null, "", keepPowerUpsClear);

    /// <summary>Darkens the level while the player does what a tutorial asks for on the board.</summary>
    /// <param name="allowedPowerUp">The only power-up that takes touches; <see cref="PowerUp.POWERUP_TYPE.UNDEFINED"/> for none.</param>
    public void ShowNonBlockingTutorialFade(PowerUp.POWERUP_TYPE allowedPowerUp, bool withShuffleButton)
    {
        Gameplay.m_GameManager.m_SimulatorManager.UnsetHints();
        Gameplay.m_UIManager.m_ButtonOptions.Interactable = false;
        foreach (var powerUp in Gameplay.m_PowerUpsManager.GetPowerUpControllers())
            powerUp.TutorialIgnoreInput(allowedPowerUp == PowerUp.POWERUP_TYPE.UNDEFINED || powerUp.m_PowerUpType != allowedPowerUp);
        if (withShuffleButton) ShowFade(FadeInputMode.FRONT_GAMEPLAY, null, Gameplay.m_PowerUpsManager.ConfirmShuffle, "", keepPowerUpsClear: false);
        else ShowFade(FadeInputMode.DISABLED, null, null, "", keepPowerUpsClear: false);
    }

    /// <summary>Hides the fade of a tutorial, and enables everything that it had disabled.</summary>
    public void HideTutorialFade()
    {
        HideFade();
        Gameplay.m_GameManager.m_SimulatorManager.SetHints();
        Gameplay.m_UIManager.m_ButtonOptions.Interactable = true;
        foreach (var powerUp in Gameplay.m_PowerUpsManager.GetPowerUpControllers())
        {
            powerUp.SetEnabled(true);
            powerUp.TutorialIgnoreInput(false);
        }
    }

    /// <summary>The fade is part of the board's scene, behind the pieces that are lifted there.</summary>
    protected override void OnCreated() => Gameplay.m_VisualizationManager.m_Camera.Add(m_FadeObject);
}

using System.Numerics;
using Starveil.LevelPlay;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>Lets the light of a level follow how the device is turned.</summary>
public sealed class DeviceOrientationManager : Component
{
    private readonly WanderingLight m_Light = new();
    private int m_FrameCounter;

    private static VisualizationManager BoardView => GameplayManagers.Instance.m_VisualizationManager;
    private Gyroscope m_Gyroscope => World.Device.Gyroscope;

    // How the sensor behaves. Of the first two, sliders give powers of ten.
    public float m_GyroscopeSensitivity => m_Gyroscope.Sensitivity;
    public float m_FallbackRawInput => m_Gyroscope.LeastMovement;
    public float m_SmoothFactor => m_Gyroscope.SmoothFactor;
    public float m_TimeToFallback => m_Gyroscope.TimeToFallback;

    public void SetGyroscopeSensitivity(float exponent) => m_Gyroscope.Sensitivity = MathF.Pow(10, exponent);
    public void SetFallbackRawInput(float exponent) => m_Gyroscope.LeastMovement = MathF.Pow(10, exponent);
    public void SetSmoothFactor(float value) => m_Gyroscope.SmoothFactor = value;
    public void SetTimeToFallback(float value) => m_Gyroscope.TimeToFallback = value;

    protected override void OnCreated() => BoardView.m_Board.Add(m_Light);

    protected override void OnStart() => m_Gyroscope.Enabled = true;

    protected override void OnDestroyed() => m_Gyroscope.Enabled = false;

    protected override void OnUpdate()
    {
        // Every other frame is enough for the eye.
        if (GameMenusManager.Instance is not { IsInMenus: false } || ++m_FrameCounter % 2 == 0) return;
        var constants = BoardView.m_Constants;
        constants.AddExtraRotation(Body.RotationBy(2 * World.Clock.DeltaTime * m_Gyroscope.AngularVelocity));
        constants.ApplyEnvironmentRotation();
        m_Light.Show(constants.m_ExtraAngles);
    }
}

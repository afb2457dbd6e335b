using Starveil.LevelPlay;
using Starveil.Menus;

namespace Starveil.LevelVisuals;

/// <summary>Turns the reflections on the gems of a level when the player tilts the device. Without a gyroscope they do not move.</summary>
public sealed class DeviceOrientationManager : Component
{
    private Gyroscope? m_Gyroscope;
    private StoneReflections? m_Reflections;
    private int m_FrameCounter;

    // For experiments with sensors only: the reflections use the plain readings.
    public float m_GyroscopeSensitivity { get; private set; } = 0.05f;
    public float m_SmoothFactor { get; set; } = 0.25f;
    public float m_TimeToFallback { get; set; } = 2;
    public float m_FallbackRawInput { get; private set; } = 0.5f;

    public bool m_HasGyroscope => m_Gyroscope != null;

    public void SetGyroscopeSensitivity(float exponent) => m_GyroscopeSensitivity = MathF.Pow(10, exponent);
    public void SetFallbackRawInput(float exponent) => m_FallbackRawInput = MathF.Pow(10, exponent);

    protected override void OnStart()
    {
        m_Gyroscope = World.Device.Gyroscope;
        if (m_Gyroscope != null) m_Gyroscope.Enabled = true;
    }

    protected override void OnDisabled()
    {
        m_Reflections?.Dispose();
        m_Reflections = null;
    }

    protected override void OnDestroyed()
    {
        if (m_Gyroscope != null) m_Gyroscope.Enabled = false;
    }

    protected override void OnUpdate()
    {
        // Every other frame is enough for the eye.
        if (m_Gyroscope == null || GameMenusManager.Instance is not { IsInMenus: false } || ++m_FrameCounter % 2 == 0) return;
        var constants = GameplayManagers.Instance.m_VisualizationManager.m_Constants;
        constants.AddExtraRotation(Body.RotationBy(2 * World.Clock.DeltaTime * m_Gyroscope.AngularVelocity));
        constants.ApplyEnvironmentRotation();
        if (World.Stage is { } stage) (m_Reflections ??= new StoneReflections(stage)).Refresh();
    }
}

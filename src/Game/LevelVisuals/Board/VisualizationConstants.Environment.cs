using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>The rotation of the environment that lights the jewels and that they reflect.</summary>
public sealed partial class VisualizationConstants
{
    /// <summary>Degrees about each axis: first z, then x, then y.</summary>
    public Vector3 m_EnvMapRotations { get; set; }

    public bool m_AutoRotateEnabled { get; set; }

    /// <summary>Degrees a second.</summary>
    public Vector3 m_EnvMapRotationSpeeds { get; init; }

    /// <summary>The rotation that the tilt of the device has added.</summary>
    public Quaternion m_ExtraAngles { get; private set; } = Quaternion.Identity;

    public static void SetEnvMapRotation(float degrees) => Shader.SetGlobal("_Enmap_Rotation", degrees * MathF.PI / 180);

    public static void SetEnvMapRotationAxis(Vector3 axis) => Shader.SetGlobal("_Envmap_Rotation_Axis", new Vector4(axis, 0));

    public void AdvanceEnvironmentRotation(float deltaTime)
    {
        if (m_AutoRotateEnabled) m_EnvMapRotations += m_EnvMapRotationSpeeds * deltaTime;
    }

    public void AddExtraRotation(Quaternion rotation) => m_ExtraAngles *= rotation;

    public void ResetExtraAngles() => m_ExtraAngles = Quaternion.Identity;

    /// <summary>Resets the environment at the end of a level, so that the jewels at home are lit as before.</summary>
    public void ResetEnvironment()
    {
        ResetExtraAngles();
        SetEnvMapRotation(0);
        SetEnvMapRotationAxis(Vector3.UnitX);
    }

    public void ApplyEnvironmentRotation()
    {
        var (degrees, axis) = Split(OwnRotation * m_ExtraAngles);
        SetEnvMapRotation(degrees);
        SetEnvMapRotationAxis(axis == Vector3.Zero ? Vector3.UnitZ : axis);
    }

    /// <summary>Returns the rotation without the part that the device has added.</summary>
    public (float AngleDegrees, Vector3 Axis) GetEnvironmentAxisAngle() => Split(OwnRotation);

    private Quaternion OwnRotation => Body.RotationBy(m_EnvMapRotations);

    private static (float Degrees, Vector3 Axis) Split(Quaternion rotation)
    {
        var axis = new Vector3(rotation.X, rotation.Y, rotation.Z);
        var length = axis.Length();
        return (2 * MathF.Atan2(length, rotation.W) * 180 / MathF.PI, length > 0 ? axis / length : Vector3.Zero);
    }
}

using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>Shakes the board for hits and explosions. Shakes in quick succession add up, to a limit, instead of starting over.</summary>
public sealed partial class VisualizationManager
{
    private readonly BoardShake m_SmallShake = new(), m_BigShake = new();

    /// <summary>Shakes the board for an ordinary hit. Has no effect while an explosion is still shaking it.</summary>
    public void SmallShakeBoard()
    {
        if (m_BigShake.IsPlaying) return;
        m_SmallShake.Add(this, m_Constants.m_SmallShakeDuration, m_Constants.m_SmallShakeStrength, m_Constants.m_SmallShakeVibrato);
    }

    /// <summary>Shakes the board for an explosion, and cuts a small shake short.</summary>
    public void BigShakeBoard()
    {
        m_SmallShake.End();
        m_BigShake.Add(this, m_Constants.m_BigShakeDuration, m_Constants.m_BigShakeStrength, m_Constants.m_BigShakeVibrato);
    }

    private Tween ShakeBoard(float duration, float strength, int vibrato) => m_Board.MoveTo(new Vector3(strength, strength, 0), duration)
        .Shake(vibrato, m_Constants.m_ShakeRandomness, m_Constants.m_ShakeFadeOut, m_Constants.m_ShakeRandomnessMode);

    /// <summary>The shakes of one kind.</summary>
    private sealed class BoardShake
    {
        private Tween? m_Tween;
        private float m_Duration, m_Strength;
        private int m_Vibrato;

        public bool IsPlaying => m_Tween is { IsPlaying: true };

        public void Add(VisualizationManager board, float duration, float strength, int vibrato)
        {
            var start = 0f;
            if (IsPlaying)
            {
                start = m_Tween!.Position * m_Duration;
                End();
                var longer = start + m_Duration;
                m_Strength = Math.Min(m_Strength * 1.1f, 2 * strength);
                m_Vibrato = Math.Min((int)(longer / m_Duration * m_Vibrato), 2 * vibrato);
                m_Duration = Math.Min(longer, 4 * duration);
            }
            else
            {
                (m_Duration, m_Strength, m_Vibrato) = (duration, strength, vibrato);
            }
            m_Tween = board.ShakeBoard(m_Duration, m_Strength, m_Vibrato);
            m_Tween.Seek(start);
            m_Tween.Play();
        }

        /// <summary>Brings the board to rest at once.</summary>
        public void End()
        {
            if (IsPlaying) m_Tween!.Kill(complete: true);
        }
    }
}

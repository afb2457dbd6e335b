/*
 * Keeps the picture in step with the piece's break value. OnHit compares the value shown last with
 * the current one and runs ShowStep for each value lost between them. Build creates the chunks
 * through AddChunks, and SetLogicPiece poses a piece that arrives damaged through
 * ApplyBreakValuePose.
 */
using static Starveil.LevelVisuals.PieceAnimationMode;
using static Starveil.LevelVisuals.PieceAnimationTrigger;

namespace Starveil.LevelVisuals;

/// <summary>How damaged the piece looks. The picture follows the piece's value hit by hit, with the clip, sound and chunks of each step.</summary>
public partial class Piece3DVisuals
{
    /// <summary>
    /// The value that the picture shows. It stays behind the piece's own value until OnHit catches
    /// up.
    /// </summary>
    private int m_VisualBreakValue;

    public override IEnumerator OnHit(bool playEffect)
    {
        if (m_LogicPiece is not { } piece) yield break;
        var hit = GetAnimationData(ON_HIT);
        var sound = hit?.m_AudioClip;
        // Such a piece goes through no steps; a hit gives only the sound and the hit clip.
        if (piece.m_DroneTargetType == Piece.DRONE_TARGET_TYPE.UNLIMITED)
        {
            PlayHitSound(sound);
            if (hit != null) yield return PlayAnimationData(hit, playEffect, PLAY);
            yield break;
        }

        var (before, now) = (m_VisualBreakValue, piece.GetBreakValue(0, 0));
        // Stored before the first wait, so that another hit during the clip does not repeat these
        // steps.
        m_VisualBreakValue = now;
        if (before < now) yield break;
        // From 3 to 1 this shows steps 3 and 2. An equal value shows none, but still plays the
        // hit.
        for (var step = before; step > now; step--)
        {
            if (!m_BreakAnimations.TryGetValue(step, out var data)) continue;
            ShowStep(step, data);
            sound = data.m_AudioClip ?? sound;
        }
        // One sound for all steps: the last step that has its own decides.
        PlayHitSound(sound);
        if (hit != null) yield return PlayAnimationData(hit, playEffect, BLEND);
    }

    public override void SetToLastState()
    {
        if (m_BreakAnimations.Count == 0) OnTPose();
        foreach (var (value, step) in m_BreakAnimations.OrderBy(step => step.Key))
        {
            if (step.m_Animation != null) ShowEnd(step.m_Animation);
            foreach (var chunk in m_Chunks[value]) chunk.Owner.Active = false;
        }
    }

    private void ShowStep(int value, BreakValueData step)
    {
        foreach (var chunk in m_Chunks[value]) chunk.StartFalling(m_ParticlesTransform);
        if (step.m_Animation != null) StartClip(step.m_Animation, PLAY);
        PlayEffect(step.m_OnStart);
    }

    /// <summary>Shows a piece that is already damaged when it appears, by applying all earlier steps.</summary>
    private void ApplyBreakValuePose()
    {
        // Max would throw on an empty collection.
        if (m_BreakAnimations.Count == 0) return;
        for (var value = m_BreakAnimations.Keys.Max(); value > m_VisualBreakValue; value--)
            if (m_BreakAnimations.GetValueOrDefault(value)?.m_Animation is { } step) ShowEnd(step);
    }

    /// <summary>
    /// Makes an entry for every step, even one without chunks, so lookups by a step's value
    /// succeed.
    /// </summary>
    private void AddChunks()
    {
        foreach (var (value, step) in m_BreakAnimations)
        {
            m_Chunks[value] = [.. step.m_DisableObjects.Select((sprite, i) =>
            {
                // Until they fall, they are part of the model's picture.
                var chunk = m_AnimationTransform.Add(new PieceSprite(sprite, i) { Active = false, Tint = step.m_Tint });
                return chunk.AddComponent(new PieceFallingChunk { m_JustDisappear = false, m_MaxTorque = 60 });
            })];
        }
    }

    private void EndFalls()
    {
        foreach (var chunks in m_Chunks.Values)
            foreach (var chunk in chunks) chunk.EndFalling();
    }
}

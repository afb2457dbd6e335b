/*
 * Turns the triggers of a piece into clips, effects and sounds. Most On... methods pass a trigger
 * and a mode to Play, which looks up the data, starts its sound and hands over to
 * PlayAnimationData. That starts the effect and the clip, then waits for the clip to end, so a
 * caller that yields on the routine waits too. ChooseClip and ChooseEffect pick a variant by
 * GetAnimationVersion. RegisterClips must have run, as it does in Build, because clips are started
 * by name.
 */
using System.Numerics;
using Starveil.DevTools;
using Starveil.LevelPlay;
using static Starveil.LevelVisuals.PieceAnimationMode;
using static Starveil.LevelVisuals.PieceAnimationTrigger;

namespace Starveil.LevelVisuals;

/// <summary>What the visual plays for each trigger.</summary>
public partial class Piece3DVisuals
{
    private const float HitSoundCooldown = 0.2f, Volume = 0.5f;

    /// <summary>
    /// Effects that move with the piece, created on first use and then kept. StopEffect,
    /// ClearAllParticles and Reset can reach only these, not the effects played at a fixed place.
    /// </summary>
    private readonly Dictionary<EffectStyle, ParticleEffect> m_OwnEffects = [];
    /// <summary>
    /// True from OnIdle until the next trigger that gets as far as CutOffIdle, or until Reset.
    /// </summary>
    private bool m_IdlePlaying;

    public override IEnumerator OnClick(bool playEffect)
    {
        if (m_OnClickShouldPlayAudio) PlayClickSound();
        yield return Play(ON_CLICK, BLEND, playEffect);
    }

    public override IEnumerator OnMatch(bool playEffect) => Play(ON_MATCH, BLEND, playEffect);
    public override IEnumerator OnLoop() => Play(ON_LOOP, BLEND);
    public override IEnumerator OnLocked() => Play(ON_LOCK, BLEND);
    public override IEnumerator OnUnlocked() => Play(ON_UNLOCK, BLEND);
    public override IEnumerator OnFall() => Play(ON_FALL, BLEND);
    public override IEnumerator OnUse(bool playEffect) => Play(ON_USE, PLAY, playEffect);
    public override IEnumerator OnGoalCompleted() => Play(ON_GOAL_COMPLETED, BLEND);
    public override IEnumerator OnFusion() => Play(ON_FUSION, BLEND);

    public override IEnumerator OnReset()
    {
        // The next hit counts from the restored value.
        m_VisualBreakValue = m_LogicPiece?.GetBreakValue(0, 0) ?? 0;
        yield return Play(ON_RESET, BLEND);
    }

    public override IEnumerator OnBreak(bool instant, bool playEffect)
    {
        if (!Owner.IsActive) yield break;
        // The hit runs as a routine of its own, so its steps and sound go along with the break
        // clip instead of delaying it.
        StartOnSelf(OnHit(playEffect));
        yield return Play(ON_BREAK, PLAY, playEffect);
    }

    public override IEnumerator OnBreakByBooster(bool instant, bool playEffect)
    {
        if (!Owner.IsActive) yield break;
        StartOnSelf(OnHit(playEffect));
        yield return Play(ON_BREAK_BY_BOOSTER, PLAY, playEffect);
    }

    public override IEnumerator OnCreated(bool playEffect)
    {
        yield return Play(ON_CREATED, PLAY, playEffect);
        // The shadow depends on the scale, so it is updated once the clip has left its final
        // scale.
        UpdateShadows(true);
    }

    public override IEnumerator OnSpecialCreation(bool playEffect)
    {
        yield return Play(ON_SPECIAL_CREATION, PLAY, playEffect);
        UpdateShadows(true);
    }

    public override void OnIdle()
    {
        StartOnSelf(Play(ON_IDLE, BLEND));
        // Set only after the start, because PlayAnimationData calls CutOffIdle. With the flag set
        // earlier, that call would clear it, and the next trigger would not cut the idle clip off.
        m_IdlePlaying = true;
        // Start anywhere in the loop. Otherwise coins that have landed together would also turn together.
        if (ChooseClip(GetAnimationData(ON_IDLE)) is { } idle) m_AnimationHandler.Seek(idle.Name, World.Random.NextSingle() * idle.Length);
    }

    public override void OnCharged() => StartOnSelf(Play(ON_CHARGED, BLEND));

    public override IEnumerator OnUnLoop(bool idle)
    {
        if (GetAnimationData(ON_LOOP) is not { m_Animation: { } loop } data) yield break;
        // Stopping the clip also ends the routine of OnLoop that waits for it.
        m_AnimationHandler.Stop(loop.Name);
        StopEffect(data.m_OnStart);
        StopEffect(GetAnimationData(ON_FUSION)?.m_OnStart);
        yield return null;
        if (idle && GetAnimationData(ON_TPOSE)?.m_Animation is { } rest) StartClip(rest, PLAY);
    }

    /// <summary>
    /// Selection has no animation here. These routines just take one frame.
    /// </summary>
    public override IEnumerator OnSelected() => NextFrame();
    public override IEnumerator OnUnSelected() => NextFrame();
    public override IEnumerator OnDiscoSelected() => NextFrame();
    public override IEnumerator OnDiscoUnselected() => NextFrame();

    /// <summary>Only logs a warning. Kinds of pieces that send such events have their own visuals, which handle them.</summary>
    public override IEnumerator OnCustomEventTriggered(IReadOnlyDictionary<string, string> values)
    {
        Log.Warning($"[{GetType().Name}] {Owner.Name} ignores the values {string.Join(", ", values.Keys)}.");
        yield break;
    }

    public override void OnHitWall() => PlayClickSound();

    public override void OnTPose()
    {
        // Ends the falls and all clips first, then shows the end of the rest clip at once, without
        // playing it.
        EndFalls();
        m_AnimationHandler.Stop();
        if (ChooseClip(GetAnimationData(ON_TPOSE)) is { } rest) ShowEnd(rest);
    }

    /// <summary>
    /// Plays only the effect of a trigger, without its clip or sound.
    /// </summary>
    public override void TriggerEffect(PieceAnimationTrigger trigger)
    {
        if (GetAnimationData(trigger) is { } data) PlayEffect(ChooseEffect(data));
    }

    public override void OnAnimationEvent(PieceAnimationTrigger animation) => PlayEffect(GetAnimationData(animation)?.m_OnEventTriggered);

    public override void ClearAllParticles()
    {
        foreach (var effect in m_OwnEffects.Values) effect.Stop();
    }

    /// <summary>Returns what to play for a trigger; null if this kind of piece has nothing for it.</summary>
    protected AnimationData? GetAnimationData(PieceAnimationTrigger trigger) => m_AnimationClips.GetValueOrDefault(trigger);

    /// <summary>Plays the effect and the clip, and returns when the clip has ended. Does nothing if the clip is already playing.</summary>
    protected IEnumerator PlayAnimationData(AnimationData? data, bool playEffect, PieceAnimationMode mode)
    {
        // Leaves before CutOffIdle, so a repeated idle trigger does not cut off its own clip.
        if (IsDestroyed || data?.m_Animation is { } main && m_AnimationHandler.IsPlayingClip(main.Name)) yield break;
        // Comes before the check for null: a trigger that has nothing to play still ends the idle
        // animation.
        CutOffIdle();
        if (data == null) yield break;
        if (playEffect) PlayEffect(ChooseEffect(data));
        else StopEffect(ChooseEffect(data));
        // Data may hold an effect without a clip. The effect has started by now, and there is
        // nothing to wait for.
        if (ChooseClip(data) is not { } clip) yield break;

        StartClip(clip, mode);
        // Remembers the piece, because SetLogicPiece can give this visual another one during the
        // clip. The wait then ends, as it does when the visual is destroyed or the clip is
        // stopped.
        var piece = m_LogicPiece;
        yield return Wait.Until(() => IsDestroyed || m_LogicPiece != piece || !m_AnimationHandler.IsPlayingClip(clip.Name));
    }

    /// <summary>Plays the sound of a hit. All pieces of one kind share a cooldown.</summary>
    protected void PlayHitSound(SoundClip? clip)
    {
        // The cooldown is counted by the piece's ID, so without a piece there is no sound.
        if (m_LogicPiece == null) return;
        PersistentManagers.Instance?.m_AudioManager.PlaySoundEffectWithCooldown(
            clip ?? m_OnHitAudioClip, m_LogicPiece.m_ExternalID, HitSoundCooldown, Volume);
    }

    protected void PlayEffect(EffectStyle? effect)
    {
        if (effect == null || DebugManager.m_DisableGameplayVFX || !Owner.IsActive) return;
        if (effect.Follows)
        {
            // One instance per style is enough, since it hangs on the piece's own particle body
            // and is played again each time.
            if (!m_OwnEffects.TryGetValue(effect, out var own)) m_OwnEffects[effect] = own = m_ParticlesTransform.Add(effect.Create());
            own.Play();
            return;
        }
        // A fixed effect plays once per cell. For a block of 2 by 2 cells the offsets are -0.5 and
        // 0.5 on both axes, which gives four effects around its middle.
        ForEachCell(cell => PlayEffectAt(effect, GetTransform(), cell));
    }

    /// <summary>Plays an effect at the place of a part. It stays there even if the part disappears.</summary>
    protected static void PlayEffectAt(EffectStyle? effect, Body part, Vector2 offset = default)
    {
        if (effect == null || GameplayManagers.Instance?.m_VisualizationManager.m_SharedEffects is not { } shared) return;
        // Converts to the coordinates of the shared body: a part at (3, 2) and a shared body at
        // (1, 0) give (2, 2), plus the offset.
        shared.Play(effect, (part.WorldPosition - shared.WorldPosition).AsVector2() + offset);
    }

    /// <summary>Stops emitting particles. Those that are already in the air continue.</summary>
    protected void StopEffect(EffectStyle? effect)
    {
        if (effect != null && m_OwnEffects.TryGetValue(effect, out var own)) own.Stop();
    }

    protected void ShowEnd(Clip clip) => m_AnimationHandler.Sample(clip.Name, clip.Length);

    private static IEnumerator NextFrame()
    {
        yield return null;
    }

    private IEnumerator Play(PieceAnimationTrigger trigger, PieceAnimationMode mode, bool playEffect = true)
    {
        var data = GetAnimationData(trigger);
        // The sound does not depend on playEffect, and it is requested even if the clip turns out
        // to be playing already.
        if (data?.m_AudioClip != null) PlayHitSound(data.m_AudioClip);
        yield return PlayAnimationData(data, playEffect, mode);
    }

    private void PlayClickSound()
    {
        if (PersistentManagers.Instance?.m_AudioManager is not { } audio) return;
        if (m_OnClickAudioClip != null) audio.PlaySoundEffect(m_OnClickAudioClip, Volume);
        else audio.PlaySoundEffect(AudioManager.SoundEffectId.GAMEPLAY_BLOCKER_CLICK);
    }

    private void StartClip(Clip clip, PieceAnimationMode mode)
    {
        // UpdateState disables the player when nothing plays, so it has to be enabled before each
        // start.
        m_AnimationHandler.Enabled = true;
        // With nothing playing there is nothing to blend with or queue behind, so every mode then
        // plays the clip directly.
        if (mode == PLAY || !m_AnimationHandler.IsPlaying) m_AnimationHandler.Play(clip.Name);
        else if (mode == BLEND) m_AnimationHandler.Blend(clip.Name);
        else m_AnimationHandler.Queue(clip.Name);
    }

    /// <summary>Cuts the idle animation short, in the pose in which it would have ended.</summary>
    private void CutOffIdle()
    {
        if (!m_IdlePlaying) return;
        m_IdlePlaying = false;
        // The idle clip is chosen again by the current version. Without one, the pose stays as it
        // is.
        if (ChooseClip(GetAnimationData(ON_IDLE)) is not { } idle) return;
        m_AnimationHandler.Stop(idle.Name);
        ShowEnd(idle);
    }

    /// <summary>
    /// Returns the variant for the current version, counted from 1: version 1 takes index 0.
    /// Version 0, or a version beyond the list, gives null.
    /// </summary>
    private OptionalAnimationData? Variant(AnimationData data)
    {
        var version = GetAnimationVersion();
        return version >= 1 && version <= data.m_OptionalAnimations.Count ? data.m_OptionalAnimations[version - 1] : null;
    }

    /// <summary>
    /// A variant without an effect plays none; the normal effect is used only if there is no
    /// variant.
    /// </summary>
    private EffectStyle? ChooseEffect(AnimationData data) => Variant(data) is { } variant ? variant.m_OnStart : data.m_OnStart;

    /// <summary>
    /// Falls back to the normal clip only for version 0 or an empty list. With one variant, version
    /// 2 gives null, so no clip plays.
    /// </summary>
    private Clip? ChooseClip(AnimationData? data)
    {
        if (data == null) return null;
        return GetAnimationVersion() >= 1 && data.m_OptionalAnimations.Count > 0 ? Variant(data)?.m_Animation : data.m_Animation;
    }

    private void RegisterClips()
    {
        // Variants share the layer of their trigger, and break steps use that of ON_HIT, so they
        // override idle clips on the same parts.
        foreach (var (trigger, data) in m_AnimationClips)
        {
            Register(data.m_Animation, LayerOf(trigger));
            foreach (var variant in data.m_OptionalAnimations) Register(variant.m_Animation, LayerOf(trigger));
        }
        foreach (var step in m_BreakAnimations.Values) Register(step.m_Animation, LayerOf(ON_HIT));

        void Register(Clip? clip, int layer)
        {
            if (clip != null) m_AnimationHandler.Add(clip, layer);
        }
    }

    /// <summary>Returns the layer for the clips of a trigger. If several clips move the same part, the highest layer wins.</summary>
    private static int LayerOf(PieceAnimationTrigger trigger) => trigger switch
    {
        ON_MATCH or ON_CREATED or ON_CHARGED or ON_IDLE => 0,
        ON_HIT or ON_BREAK or ON_USE or ON_LOOP or ON_BREAK_BY_BOOSTER => 1,
        ON_CLICK or ON_FALL or ON_SUGGEST or ON_FUSION => 2,
        ON_TPOSE or ON_RESET or ON_GOAL_COMPLETED => 3,
        _ => 5,
    };
}

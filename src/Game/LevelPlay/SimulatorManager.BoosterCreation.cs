/*
 * Shows how boosters come into being and swaps pieces for them. For a match, HandleBoosterCreated
 * creates the booster's visual hidden, slides the matched pieces into its cell, and reveals it
 * once delay and fusion time have passed. For conversions, one routine at a time sends a trail to
 * each old piece that has a visual and then calls ReplaceByBooster. Conversions pause the board
 * and block input, while merges run alongside the simulation.
 */
using Starveil.LevelVisuals;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Audio.AudioManager;
using static Starveil.LevelVisuals.GameplayEffectsManager;

namespace Starveil.LevelPlay;

/// <summary>Pieces become boosters: by a match, as a gift, or from leftover moves.</summary>
public sealed partial class SimulatorManager
{
    private const string StreakGift = "StreakGift";

    /// <summary>The leftover moves of a won level: each piece with the booster that takes its place.</summary>
    private List<(Piece Old, Piece New)> m_MovesToBoosters = [];

    /// <summary>
    /// True while a conversion plays its trails. Later conversions wait for it to become false, so
    /// their trails do not mix.
    /// </summary>
    private bool m_ConversionRunning;

    /// <summary>The place of the golden booster gauge in the world of the board. The gauge moves this body there when it is set up.</summary>
    public Body m_ImprovedBoosterSource { get; } = new() { Name = "GoldenBoosterSource" };

    /// <summary>Slides the matched pieces into the cell of the new booster, which appears when they have arrived.</summary>
    private void HandleBoosterCreated(Piece booster, Piece matchPiece, List<Piece> pieces, short delayTicks, short fusionTicks, bool playerMade)
    {
        // The visual is created now but stays inactive, so trails already have a body to aim at
        // before the booster can be seen.
        if (GetOrCreatePieceVisual(booster, appears: false) is not { } visual) return;
        visual.Owner.Active = false;
        var (delay, fusion) = (Seconds(delayTicks), Seconds(fusionTicks));
        var isImproved = ((Booster)booster).m_BoosterLevel > 0;
        // The trail lands shortly before the booster appears. With a delay of 0.1 and a fusion of
        // 0.5, it arrives after 0.5 seconds and the booster shows after 0.6.
        if (isImproved)
            PlayTrail(m_ImprovedBoosterSource.WorldPosition, visual.GetTransform(), delay + 0.8f * fusion, TrailType.CONVERT_BOOSTER);

        for (var i = 0; i < pieces.Count; i++)
        {
            if (GetPieceAt(pieces[i].m_SimulationID) is { } merged)
                StartRoutine(PerformMergeAnimation(merged, booster.m_TilePosition, delay, fusion, i));
        }
        StartRoutine(RevealBooster(visual, (Booster)booster, delay + fusion, playerMade));
    }

    /// <param name="index">The piece's position among the merged ones.</param>
    private IEnumerator PerformMergeAnimation(PieceVisuals visual, Vector2Int cell, float delay, float fusion, int index)
    {
        if (visual.GetLogicPiece() is not { } piece) yield break;
        // Set before the wait, because BreakPieceVisual and PerformMatchAnimation pass over
        // visuals in this state. Otherwise a second ending could start while this one waits.
        visual.SetCurrentState(PieceVisualState.WAITING_FOR_RELEASE);
        yield return Wait.Seconds(delay);
        if (!IsShowing(visual, piece)) yield break;
        yield return PieceTweens.BoosterCreationMoveTween(visual, cell, fusion);
        AudioShortcuts.PlaySoundEffect(SoundEffectId.GAMEPLAY_BOOSTER_CREATION);
        VibrationManager.PlayBreakPieceVibrationMedium();
        // The slide took time, so the visual may show another piece by now, or may have taken
        // control of its own ending.
        if (!IsShowing(visual, piece) || visual.GetCurrentState() == PieceVisualState.PIECE_INTERNAL_CONTROL) yield break;
        yield return PlayGoToObjectiveAndBreakElse(visual, ReleaseMerged(), index);

        // An iterator's body runs only when it is stepped through, so the piece is released here
        // only if PlayGoToObjectiveAndBreakElse does not send it to a goal.
        IEnumerator ReleaseMerged()
        {
            Release(visual, piece, "PerformBoosterCreationAnimation");
            yield break;
        }
    }

    private IEnumerator RevealBooster(PieceVisuals visual, Booster booster, float delay, bool playerMade)
    {
        yield return Wait.Seconds(delay);
        if (!IsShowing(visual, booster)) yield break;
        visual.Owner.Active = true;
        StartRoutine(visual.OnCreated(true));

        if (m_GameSimulator is not { } simulator || !simulator.IsGoldenBoostersEnabled()) yield break;
        // An improved booster, or a full gauge, updates the display at once. Otherwise the display
        // waits until the trail from the new booster has reached the gauge.
        if (booster.m_BoosterLevel > 0 || Hud.IsProgressionFull()) ShowProgress();
        else if (playerMade || !m_GameConstants.m_GoldenBoosterOnlyUserMatches)
        {
            var start = visual.GetTransform().WorldPosition;
            PlayTrail(start, m_ImprovedBoosterSource, Constants.m_AbsorbUpgradeTrailTime, TrailType.LOAD_BOOSTER, ShowProgress);
        }

        void ShowProgress() => Hud.UpdateGoldenBoosterProgress(simulator.m_Board.m_BoostersCounter);
    }

    /// <summary>
    /// The list is copied because the routine goes on reading it over many frames.
    /// </summary>
    private void HandlePiecesConversion(List<(Piece Old, Piece New)> pairs, string sourceId) =>
        StartRoutine(PerformPiecesConversion([.. pairs], sourceId));

    /// <summary>Sends the boosters that the player brings into the level to the pieces that they replace. The board waits for them.</summary>
    private IEnumerator PerformPiecesConversion(List<(Piece Old, Piece New)> pairs, string sourceId)
    {
        using var block = Input.m_InputBlock.Take("conversion");
        using var pause = m_SimulationPause.Take("conversion");
        // The leases are taken before this wait, so the board stays paused between two conversions
        // that follow each other.
        yield return Wait.Until(() => !m_ConversionRunning);
        m_ConversionRunning = true;
        try
        {
            var source = Hud.GetMovesToBoostersSourcePosition();
            var distance = source.Length();
            var factor = 0.3f;
            if (sourceId == StreakGift && !Tutorials.InProgress)
            {
                yield return Hud.ShowMessage(
                    LocalizedTexts.MaribelsHelpDialogue, MessageAction.SHOW_AND_HIDE, 1.5f, TutorialStep.DialogueImage.MARIBEL);
                yield return Wait.Seconds(0.6f);
                (source, factor) = (Hud.GetMessagesImagePosition(), 0.4f);
            }
            foreach (var (old, booster) in pairs)
            {
                if (GetPieceAt(old.m_SimulationID) is not { } visual) continue;
                AudioShortcuts.PlaySoundEffect(SoundEffectId.GAMEPLAY_PROJECTILE);
                // The flight time grows with the distance, measured against the length of the
                // first source position. With a factor of 0.3 and a length of 10, a piece 5 units
                // away is reached in 0.15 seconds.
                var time = factor * (visual.GetTransform().WorldPosition - source).Length() / distance;
                yield return Gameplay.m_GameplayEffectsManager.PlayConversionTrail(source, visual.GetTransform(), time, TrailType.CONVERSION);
                VibrationManager.PlayBreakPieceVibrationLight();
                ReplaceByBooster(old, booster);
            }
            yield return Wait.Seconds(1);
        }
        finally
        {
            // Reset even if a trail fails or the routine is disposed, since later conversions
            // would otherwise wait forever.
            m_ConversionRunning = false;
        }
    }

    private void HandleMovesToBoostersPerformed(List<(Piece Old, Piece New)> pairs) => m_MovesToBoosters = pairs;

    private void ReplaceByBooster(Piece old, Piece booster)
    {
        // HandlePiecesBroken ignores the end-of-match conversion trigger, so the old visual has to
        // be broken directly here. Zero ticks add no delay of the board's own.
        BreakPieceVisual(old, 0, Board.BREAK_TRIGGER.UNDEFINED);
        GetOrCreatePieceVisual(booster);
    }

    /// <summary>
    /// The effects manager runs the routine, so callers do not wait for the trail and learn of its
    /// arrival only through onComplete.
    /// </summary>
    private static void PlayTrail(System.Numerics.Vector3 start, Body target, float time, TrailType type, Action? onComplete = null) =>
        Gameplay.m_GameplayEffectsManager.StartRoutine(
            Gameplay.m_GameplayEffectsManager.PlayConversionTrail(start, target, time, type, onComplete: onComplete));
}

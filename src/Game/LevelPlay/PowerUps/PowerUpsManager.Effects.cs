/*
 * Runs the animation, sound, vibration and rule change of each power-up on the board.
 * UsePowerUpRoutine, which blocks board input meanwhile, waits for PowerUpSequence, and that hands
 * over to one method per type. The effects are created once with the manager, hung on the board in
 * OnCreated and replayed for each use. The order of waiting and applying differs by type, so check
 * the timing of each sequence by itself.
 */
using System.Numerics;
using Starveil.LevelVisuals;
using static Starveil.Simulation.PowerUp;

namespace Starveil.LevelPlay;

/// <summary>How each power-up works on the board. The rules apply it when its animation gets there.</summary>
public sealed partial class PowerUpsManager
{
    private const float HammerEffectDelay = 0.7f, GoldifyDelay = 0.7f, VerticalOffset = -0.35f, ShuffleVFXFadeTime = 0.5f, RowEffectSeconds = 2;

    /// <summary>Cells that the light flies before it reaches the board, and after it has left.</summary>
    private const float RowOffset = 2, RowOvershoot = 10;

    private readonly ToolEffect m_HammerParticleSystem = new(POWERUP_TYPE.SINGLE), m_WandParticleSystem = new(POWERUP_TYPE.GOLDIFIER);
    private readonly RowEffect m_HorizontalParticleSystem = new();
    private readonly VerticalPowerupParticlesController m_VerticalParticleSystem = new();

    private static VisualizationManager BoardView => Gameplay.m_VisualizationManager;

    /// <summary>Plays the animation of a power-up and applies it to the board.</summary>
    public IEnumerator PowerUpSequence(POWERUP_TYPE type, int x, int y)
    {
        AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.GAMEPLAY_POWERUP_USED);
        switch (type)
        {
            case POWERUP_TYPE.SINGLE:
                VibrationManager.PlayBreakPieceVibrationLight();
                yield return HammerSequence(x, y);
                break;
            case POWERUP_TYPE.ROW:
                Simulation.PlayHaptics(0, 4, VibrationManager.PlayBreakPieceVibrationLight);
                // Only y matters for a row, as only x does for a column; the other coordinate of
                // the tapped cell is dropped.
                yield return RowSequence(y);
                break;
            case POWERUP_TYPE.COLUMN:
                Simulation.PlayHaptics(0, 4, VibrationManager.PlayBreakPieceVibrationLight);
                // Nothing is waited for here, so the sequence ends at once and UsePowerUpRoutine
                // goes on to release the input, while the effect may still be playing.
                ApplyColumn(x);
                break;
            case POWERUP_TYPE.SHUFFLER:
                yield return ShuffleSequence();
                break;
            case POWERUP_TYPE.GOLDIFIER:
                VibrationManager.PlayBreakPieceVibrationLight();
                yield return GoldifySequence(x, y);
                break;
            default:
                Log.Warning("Powerup not implemented");
                break;
        }
    }

    /// <summary>
    /// The effects become children of the board, which is why the sequences can place them by cell
    /// coordinates.
    /// </summary>
    protected override void OnCreated() =>
        BoardView.m_Board.Add(new Body
        {
            Name = "PowerUps",
            Order = 100,
            Children = [m_HammerParticleSystem, m_WandParticleSystem, m_HorizontalParticleSystem, m_VerticalParticleSystem],
        });

    private IEnumerator HammerSequence(int x, int y)
    {
        m_HammerParticleSystem.Play(new Vector3(x, y, 0), HammerEffectDelay);
        // The effect was given the same delay, so the shake, the sound and the rule change come
        // together when it ends.
        yield return Wait.Seconds(HammerEffectDelay);
        BoardView.SmallShakeBoard();
        AudioShortcuts.PlaySoundEffect(PowerUpSounds.Hammer);
        Rules.ApplyPowerUpInBoard(x, y, POWERUP_TYPE.SINGLE);
    }

    /// <summary>Sends a light along the row, at the speed at which the row breaks.</summary>
    private IEnumerator RowSequence(int y)
    {
        // Cells per second: one interval of fixed steps is the time for one cell. With a step of
        // 0.02 seconds and an interval of 5, for example, a cell takes 0.1 seconds and the speed
        // is 10.
        var speed = 1 / (Clock.FIXED_STEP * Rules.m_GameConstants!.GetPowerUpTicksByType(POWERUP_TYPE.ROW).Interval);
        // The light starts 2 cells left of column 0 and flies the greatest board width plus 14
        // cells, so it ends 12 cells past that width.
        m_HorizontalParticleSystem.Play(new Vector3(-RowOffset, y, 0), VisualizationManager.maxBoardWidth + 2 * RowOffset + RowOvershoot, speed);
        var firstX = Rules.GetBoardMinX(y);
        // Waits until the light reaches the first cell of this row, which need not be in column 0.
        // At 10 cells per second and a first cell at 1, that is (2 + 1) / 10 = 0.3 seconds.
        yield return Wait.Seconds((RowOffset + firstX) / speed);
        AudioShortcuts.PlaySoundEffect(PowerUpSounds.Row);
        Rules.ApplyPowerUpInBoard(firstX, y, POWERUP_TYPE.ROW);
        // Keeps the sequence, and with it the input block, going while the row breaks.
        yield return Wait.Seconds(RowEffectSeconds);
    }

    private void ApplyColumn(int x)
    {
        // The upper end is exclusive: the first row above the board.
        var (low, high) = (Rules.GetBoardMinY(x), Rules.GetBoardMaxY(x));
        // With low 0 and high 9 the column is 9 cells long, the effect starts at 8.65, and the
        // rules are applied at row 8, the topmost cell.
        m_VerticalParticleSystem.SetLength(high - low);
        m_VerticalParticleSystem.Play(new Vector3(x, high + VerticalOffset, 0));
        BoardView.SmallShakeBoard();
        AudioShortcuts.PlaySoundEffect(PowerUpSounds.Column);
        Rules.ApplyPowerUpInBoard(x, high - 1, POWERUP_TYPE.COLUMN);
    }

    private IEnumerator ShuffleSequence()
    {
        var (vfx, board) = (Hud.m_ShuffleVFX, BoardView);
        // The masks stay off while the pieces are shuffled, and come back before the overlay fades
        // out.
        board.SetMasksActive(false);
        vfx.Active = true;
        try
        {
            yield return vfx.FadeTo(1, ShuffleVFXFadeTime).From(0).With(Ease.LINEAR);
            AudioShortcuts.PlaySoundEffect(PowerUpSounds.Shuffle);
            // A shuffle has no target cell, so 0, 0 only fills the parameters, as it does in
            // ConfirmShuffle.
            Rules.ApplyPowerUpInBoard(0, 0, POWERUP_TYPE.SHUFFLER);
            yield return Wait.Seconds(board.m_Constants.m_ShuffleAnimationDuration + board.m_Constants.m_ShuffleAnimationPostDuration);
            board.SetMasksActive(true);
            yield return vfx.FadeTo(0, ShuffleVFXFadeTime).With(Ease.LINEAR);
        }
        finally
        {
            // After a full run the masks are already on. This is for a sequence that ends early,
            // which would otherwise leave them off and the overlay on the screen.
            board.SetMasksActive(true);
            vfx.Active = false;
        }
    }

    private IEnumerator GoldifySequence(int x, int y)
    {
        m_WandParticleSystem.Play(new Vector3(x, y, 0), GoldifyDelay);
        // Unlike the hammer, the rules change at once and the wait comes afterwards. The booster
        // is refreshed only after the delay, in time with the wand, so until then the rules are
        // ahead of that refresh.
        Rules.ApplyPowerUpInBoard(x, y, POWERUP_TYPE.GOLDIFIER);
        yield return Wait.Seconds(GoldifyDelay);
        AudioShortcuts.PlaySoundEffect(PowerUpSounds.Gild);
        Simulation.RefreshBoosterAt(x, y);
    }
}

using System.Globalization;
using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>
/// A chain over the cells of a row or column, with a padlock at one end. For each link that the board removes, the lock winds the chain in by one
/// cell.
/// </summary>
public sealed class Chain3DVisuals() : Piece3DVisuals(Sprite.PADLOCK)
{
    /// <summary>How many times longer it takes to wind in a link than to break a piece.</summary>
    private const int BreaksPerLink = 7;

    /// <summary>The share of its size that the lock loses when one link is left, and the pause in seconds before the lock falls.</summary>
    private const float LastLinkLoss = 0.3f, PauseBeforeEnd = 0.225f;

    private const float ShakeDegrees = 1.2f, MostGlow = 0.3f;
    private const int ShakeVibrato = 24;

    /// <summary>Element k covers the cell k + 1 away from the lock.</summary>
    private readonly List<PieceSprite> m_Chunks = [];
    private readonly Body m_ChainChunksParent = new() { Name = "Chain" };
    private readonly PieceSprite m_HiddenChunk = new(Sprite.CHAIN);
    private Vector2 m_Direction;
    private int m_ChainLength, m_RemainingLength, m_PendingRemovals;
    private Routine? m_RemovalRoutine;

    public SoundClip? m_OnBreakAudioClip { get; init; }

    private static float ChunkDuration =>
        BreaksPerLink * Game!.m_SimulatorManager.m_GameSimulator!.m_Board.m_CurrentGameConstants.m_PiecesBreakTime * Clock.FIXED_STEP;

    public override void SetLogicPiece(Piece? piece)
    {
        base.SetLogicPiece(piece);
        m_RemovalRoutine?.Stop();
        m_RemovalRoutine = null;
        m_PendingRemovals = 0;
        if (piece is not { m_GroupPositions.Count: > 0 }) return;

        var cells = piece.m_GroupPositions;
        var way = cells[1].m_TilePosition - cells[0].m_TilePosition;
        SetupChain(new Vector2(way.x, way.y), cells.Count);
        foreach (var cell in cells) RegisterInside(cell, this);
    }

    public override IEnumerator OnCustomEventTriggered(IReadOnlyDictionary<string, string> values)
    {
        if (values.TryGetValue(Global.CUSTOM_EVENT_NAMES.TrailCount, out var count)) RemoveChainChunk(int.Parse(count, CultureInfo.InvariantCulture));
        yield break;
    }

    /// <summary>Puts the chain behind the lock.</summary>
    protected override void AddParts()
    {
        m_ChainChunksParent.SetParent(m_Model, 0);
        m_HiddenChunk.SetParent(m_Model, 0);
    }

    private void SetupChain(Vector2 direction, int length)
    {
        (m_Direction, m_ChainLength, m_RemainingLength) = (direction, length, length);
        while (m_Chunks.Count < length - 1) m_Chunks.Add(m_ChainChunksParent.Add(new PieceSprite(Sprite.CHAIN)));
        for (var i = 0; i < m_Chunks.Count; i++)
        {
            m_Chunks[i].Frame = direction.X != 0 ? 0 : 1;
            m_Chunks[i].Position = new Vector3(direction * (i + 1), 0);
            m_Chunks[i].Active = i < length - 1;
        }
        m_HiddenChunk.Frame = direction.X != 0 ? 0 : 1;
        m_ChainChunksParent.Position = Vector3.Zero;
        if (length == 2) m_Picture.Scale *= 1 - LastLinkLoss;
    }

    private void RemoveChainChunk(int amount)
    {
        if (amount < 1)
        {
            Log.Warning("Chain3DVisuals.RemoveChainChunk: amount can't be negative");
            return;
        }
        if (m_PendingRemovals >= m_RemainingLength - 1)
        {
            Log.Warning("Chain3DVisuals.RemoveChainChunk: all chunks already going to be removed");
            return;
        }
        m_PendingRemovals += amount;
        if (m_RemovalRoutine is not { IsDone: false } && Owner.IsActive) m_RemovalRoutine = StartRoutine(RemoveChunks());
    }

    private IEnumerator RemoveChunks()
    {
        var shake = m_ChainChunksParent.TurnTo(ShakeDegrees, ChunkDuration).Shake(ShakeVibrato, fadeOut: false).Loop(-1);
        shake.Play();
        PlayEffect(PieceEffects.Friction);
        while (m_PendingRemovals > 0 && m_RemainingLength > 1)
        {
            PlayHitSound(null);
            m_PendingRemovals--;
            m_RemainingLength--;
            // The lock shrinks when two cells are left, and disappears when only its own is left.
            if (m_RemainingLength <= 2) m_Picture.ScaleTo(m_Picture.Scale * (m_RemainingLength == 2 ? 1 - LastLinkLoss : 0), ChunkDuration).Play();
            yield return WindInLink();
        }
        StopEffect(PieceEffects.Friction);
        shake.Rewind();
        shake.Kill();
        if (m_RemainingLength > 1) yield break;
        yield return Wait.Seconds(PauseBeforeEnd);
        PlayHitSound(m_OnBreakAudioClip);
    }

    /// <summary>Pulls the chain in by a cell. The lock lights up on the way, and the link that reaches it vanishes.</summary>
    private IEnumerator WindInLink()
    {
        var duration = ChunkDuration;
        for (var left = duration; left > 0; left -= World.Clock.DeltaTime)
        {
            var progress = 1 - left / duration;
            m_Picture.Glow = MostGlow * Pulse(progress);
            PlaceChain(m_ChainLength - m_RemainingLength - 1 + progress);
            yield return null;
        }
        m_Picture.Glow = 0;
        PlaceChain(m_ChainLength - m_RemainingLength);
    }

    /// <param name="woundIn">How far the chain has been pulled in, in cells.</param>
    private void PlaceChain(float woundIn)
    {
        m_ChainChunksParent.Position = new Vector3(-m_Direction * woundIn, 0);
        for (var i = 0; i < (int)woundIn; i++) m_Chunks[i].Active = false;
    }

    /// <summary>Rises and falls smoothly once, from 0 at the start to 1 in the middle and back.</summary>
    private static float Pulse(float progress) => progress switch
    {
        <= 0 or >= 1 => 0,
        <= 0.25f => 8 * progress * progress,
        <= 0.75f => 1 - 8 * (progress - 0.5f) * (progress - 0.5f),
        _ => 8 * (progress - 1) * (progress - 1),
    };
}

using System.Globalization;
using System.Numerics;
using Names = Starveil.Rules.Global.CUSTOM_EVENT_NAMES;

namespace Starveil.LevelVisuals;

/// <summary>A curtain over several cells that collects gems of one colour from anywhere on the board. It rolls up when it has all of them.</summary>
public sealed partial class Curtain3DVisuals() : Piece3DVisuals(Sprite.CURTAIN)
{
    private const int TicksToClose = 20;

    private const float SoundCooldown = 0.2f, Volume = 0.5f;

    /// <summary>Distinguishes the sound of an arriving gem from that of a hit, so that each has its own cooldown.</summary>
    private const int ArrivalSoundBit = 128;

    private readonly CurtainCounter m_ActiveChainHandler = new();
    private int m_Width, m_Height;

    /// <summary>Groups of gems that are still flying into the curtain.</summary>
    private int m_PendingArrivals;

    public SoundClip? m_OnPieceReachedCurtainAudioClip { get; init; }

    public override void SetLogicPiece(Piece? piece)
    {
        base.SetLogicPiece(piece);
        m_PendingArrivals = 0;
        if (piece is not Block block) return;
        (m_Width, m_Height) = (block.m_Width, block.m_Height);
        Hang();
        m_ActiveChainHandler.Position = new Vector3(Middle, 0);
        var amount = int.Parse(piece.GetExtraProperty(Global.BLOCK_PROPERTIES_NAMES.GoalAmount)!, CultureInfo.InvariantCulture);
        m_ActiveChainHandler.Setup(piece.m_Color, amount);
    }

    public override IEnumerator OnBreak(bool instant, bool playEffect) => CloseCurtain(TicksToClose * Clock.FIXED_STEP);

    public override IEnumerator OnBreakByBooster(bool instant, bool playEffect) => CloseCurtain(TicksToClose * Clock.FIXED_STEP);

    /// <summary>Flies collected gems to the middle of the curtain. Each of them lowers the counter.</summary>
    public override IEnumerator OnCustomEventTriggered(IReadOnlyDictionary<string, string> values)
    {
        if (!values.TryGetValue(Names.AffectedPieces, out var pieces) || !values.TryGetValue(Names.ExtraTime, out var ticks)) yield break;
        if (Game is not { } game) yield break;
        var (driver, piece) = (game.m_SimulatorManager, GetLogicPiece());
        var ids = pieces.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(id => long.Parse(id, CultureInfo.InvariantCulture)).ToArray();
        m_PendingArrivals++;
        foreach (var id in ids) driver.SetPieceState(id, PieceVisualState.PIECE_INTERNAL_CONTROL);
        yield return Wait.Seconds(int.Parse(ticks, CultureInfo.InvariantCulture) * Clock.FIXED_STEP);

        var target = Vector3.Transform(new Vector3(Middle, 0), m_AnimationTransform.PlaceInWorld);
        for (var i = 0; i < ids.Length; i++)
        {
            var flight = driver.MovePieceToTargetAndRelease(ids[i], target, false, true, false, Arrive);
            if (i == ids.Length - 1) yield return flight;
            else StartOnSelf(flight);
        }
        if (GetLogicPiece() != piece) yield break;
        PlayPieceReachedCurtainSound();
        m_PendingArrivals--;

        void Arrive()
        {
            if (GetLogicPiece() == piece) m_ActiveChainHandler.DecreaseAmount();
        }
    }

    protected override void AddParts()
    {
        m_Picture.Active = false;
        foreach (var part in (ReadOnlySpan<Body>)[m_Cloth, m_Shade, m_Rail, m_ActiveChainHandler]) m_Model.Add(part);
    }

    /// <summary>Does nothing, because the curtain is placed by its first cell, the upper left one.</summary>
    protected override void SetPieceExtraDisplacement(Piece? piece) { }

    private Vector2 Middle => new((m_Width - 1) / 2f, (1 - m_Height) / 2f);

    private void PlayPieceReachedCurtainSound() => PersistentManagers.Instance?.m_AudioManager.PlaySoundEffectWithCooldown(
        m_OnPieceReachedCurtainAudioClip, GetLogicPiece()!.m_ExternalID ^ ArrivalSoundBit, SoundCooldown, Volume);
}

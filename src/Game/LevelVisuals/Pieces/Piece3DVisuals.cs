using System.Numerics;
using Starveil.LevelPlay;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>
/// The standard visual of a piece: a sprite with parts, which plays clips, effects and sounds for each trigger. <see cref="PieceTemplates"/> defines
/// them for every kind of piece.
/// </summary>
public partial class Piece3DVisuals : PieceVisuals
{
    /// <summary>The names of the parts that clips move: the whole piece, and its picture alone.</summary>
    public const string MODEL = "Model", PICTURE = "Picture";

    private readonly Dictionary<int, PieceFallingChunk[]> m_Chunks = [];
    private RestPose m_RestPose = null!;
    private PieceVisualState m_CurrentState;
    private Piece? m_LogicPiece;
    private Tween? m_CurrentTween;
    private readonly List<long> m_IdsInside = [];

    public Piece3DVisuals(Sprite sprite, int frame = 0)
    {
        m_Picture = new PieceSprite(sprite, frame) { Name = PICTURE };
        m_GoalSprite = new PiecePicture(sprite, frame);
        m_ShadowObject = new PieceSprite(sprite, frame) { Name = "Shadow", Tint = Palette.Night, Alpha = 0.4f, Active = false };
    }

    public IReadOnlyDictionary<PieceAnimationTrigger, AnimationData> m_AnimationClips { get; init; } = PieceAnimations.None;

    /// <summary>By the value that is lost: 3 for the step from 3 to 2.</summary>
    public IReadOnlyDictionary<int, BreakValueData> m_BreakAnimations { get; init; } = new Dictionary<int, BreakValueData>();

    public IPicture m_GoalSprite { get; init; }
    public Template<Body>? m_CollectAsset { get; init; }
    public SoundClip? m_OnHitAudioClip { get; init; }

    /// <summary>The sound of a tap; null for the one that all blockers have.</summary>
    public SoundClip? m_OnClickAudioClip { get; init; }
    public bool m_OnClickShouldPlayAudio { get; init; } = true;

    /// <summary>The main picture. Its own size and angle are fixed; animations move the model around it.</summary>
    public PieceSprite m_Picture { get; }

    /// <summary>How large the picture is in its cell.</summary>
    public float m_Size { init => m_ShadowObject.PixelsPerUnit = m_Picture.PixelsPerUnit /= value; }

    /// <summary>How far the picture is turned, in degrees.</summary>
    public float m_Turn { init => m_Picture.Angle = value; }

    public Body m_Model { get; } = new() { Name = MODEL };
    public Body m_AnimationTransform { get; } = new() { Name = "Animation" };
    public Body m_ParticlesTransform { get; } = new() { Name = "Particles", Order = 1 };
    public ClipPlayer m_AnimationHandler { get; } = new();

    protected static GameManager? Game => GameplayManagers.Instance?.m_GameManager;

    /// <summary>How the piece throws others onto the board; null if it generates none.</summary>
    public PieceGenerator? m_Generator { get; init; }

    /// <summary>Whether the visual is part of another one, which places it.</summary>
    public bool m_IsInside { get; init; }

    /// <summary>Creates the body of the visual with all its parts.</summary>
    public PieceVisuals Build()
    {
        var root = new Body { Name = m_Picture.Sprite.ToString(), Children = [m_AnimationTransform, m_ParticlesTransform] };
        m_AnimationTransform.Add(m_ShadowObject);
        m_AnimationTransform.Add(m_Model);
        m_Model.Add(m_Picture);
        AddParts();
        AddChunks();
        RegisterClips();
        root.AddComponent(m_AnimationHandler);
        if (m_Generator != null) root.AddComponent(m_Generator);
        root.AddComponent(this);
        m_RestPose = new RestPose(root);
        return this;
    }

    public override Piece? GetLogicPiece() => m_LogicPiece;

    public override void SetLogicPiece(Piece? piece)
    {
        m_Highlighted = false;
        SetPieceExtraDisplacement(piece);
        m_AnimationHandler.Stop();
        m_LogicPiece = piece;
        ForgetInside();
        if (piece == null) return;

        TurnByCell(piece);
        m_VisualBreakValue = piece.GetBreakValue(0, 0);
        if (!m_IsInside && Game is { } game) GetTransform().SetParent(game.m_BoardLayerTransforms[piece.m_Layer]);
        ApplyBreakValuePose();
        if (m_IsMaskable) StartOnSelf(MaskWhileEntering(piece));
    }

    public override PieceVisualState GetCurrentState() => m_CurrentState;

    public override void SetCurrentState(PieceVisualState state)
    {
        if (m_CurrentState != PieceVisualState.WAITING_FOR_RELEASE) m_CurrentState = state;
    }

    public override Body GetAnimationTransform() => m_AnimationTransform;
    public override Body GetTransform() => (Body)Owner;
    public override IPicture GetGoalSprite() => m_GoalSprite;
    public override Template<Body>? GetCollectObject() => m_CollectAsset;
    public override int GetAnimationVersion() => 0;

    public override void Reset()
    {
        m_AnimationHandler.Stop();
        m_IdlePlaying = false;
        m_CurrentState = PieceVisualState.SIMULATING;
        CancelHint();
        EndTween();
        EndFalls();
        foreach (var effect in m_OwnEffects.Values) effect.Stop(clear: true);
        m_RestPose.Restore();
    }

    public override IEnumerator PlayTween(Tween tween)
    {
        EndTween();
        m_CurrentTween = tween;
        yield return tween;
        if (m_CurrentTween == tween) m_CurrentTween = null;
    }

    protected void OverrideState(PieceVisualState state) => m_CurrentState = state;

    /// <summary>Adds further parts to the model.</summary>
    protected virtual void AddParts() { }

    /// <summary>Starts a routine that ends with the visual. Does nothing while the visual is inactive.</summary>
    protected void StartOnSelf(IEnumerator steps)
    {
        if (Owner.IsActive) StartRoutine(steps);
    }

    /// <summary>Lets others find the visual of a piece inside this one, for as long as this visual shows its own piece.</summary>
    protected void RegisterInside(Piece piece, PieceVisuals visual)
    {
        if (Game is not { } game) return;
        game.m_SimulatorManager.m_ExtraGamePieces[piece.m_SimulationID] = visual;
        m_IdsInside.Add(piece.m_SimulationID);
    }

    private void ForgetInside()
    {
        foreach (var id in m_IdsInside) Game?.m_SimulatorManager.m_ExtraGamePieces.Remove(id);
        m_IdsInside.Clear();
    }

    private void EndTween()
    {
        m_CurrentTween?.Kill(complete: true);
        m_CurrentTween = null;
    }
}

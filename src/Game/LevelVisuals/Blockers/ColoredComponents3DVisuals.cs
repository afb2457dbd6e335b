using System.Globalization;
using Names = Starveil.Rules.Global.CUSTOM_EVENT_NAMES;

namespace Starveil.LevelVisuals;

/// <summary>A blocker with coloured parts that are destroyed one by one.</summary>
public abstract class ColoredComponents3DVisuals(Sprite sprite) : Piece3DVisuals(sprite)
{
    /// <summary>Seconds until the last effects of a destroyed part are over.</summary>
    private const float DestroyTime = 2;

    public required IReadOnlyList<ColoredComponent> m_ColoredComponentsList { get; init; }

    protected override void AddParts()
    {
        foreach (var part in m_ColoredComponentsList) m_Model.Add(part.Picture);
    }

    protected IEnumerator DestroyPart(int element)
    {
        var (part, piece) = (m_ColoredComponentsList[element], GetLogicPiece());
        part.StartDestroy();
        PlayEffectAt(part.Remains, part.Picture);
        var hit = GetAnimationData(PieceAnimationTrigger.ON_HIT);
        PlayHitSound(hit?.m_AudioClip);
        yield return PlayAnimationData(hit, true, PieceAnimationMode.BLEND);
        yield return Wait.Seconds(DestroyTime);
        if (GetLogicPiece() == piece) part.EndDestroy();
    }
}

/// <summary>A blocker whose parts all have the colour of the piece, which can change. Every hit destroys one part.</summary>
public sealed class ColoredComponentChanger3DVisuals(Sprite sprite) : ColoredComponents3DVisuals(sprite)
{
    private readonly List<int> m_Unbroken = [];

    /// <summary>Shows as many parts as the piece takes hits.</summary>
    public override void SetLogicPiece(Piece? piece)
    {
        base.SetLogicPiece(piece);
        if (piece == null) return;
        m_Unbroken.Clear();
        for (var i = 0; i < m_ColoredComponentsList.Count; i++)
        {
            m_ColoredComponentsList[i].Picture.Active = i < piece.GetBreakValue(0, 0);
            if (m_ColoredComponentsList[i].Picture.Active) m_Unbroken.Add(i);
        }
        SetColor(piece.m_Color);
    }

    public override IEnumerator OnHit(bool playEffect)
    {
        if (m_Unbroken.Count > 0)
        {
            var choice = World.Random.Next(m_Unbroken.Count);
            StartOnSelf(DestroyPart(m_Unbroken[choice]));
            m_Unbroken.RemoveAt(choice);
        }
        yield return base.OnHit(playEffect);
    }

    public override IEnumerator OnCustomEventTriggered(IReadOnlyDictionary<string, string> values)
    {
        if (values.TryGetValue(Names.Color, out var color)) SetColor((Piece.COLOR)int.Parse(color, CultureInfo.InvariantCulture));
        yield break;
    }

    private void SetColor(Piece.COLOR color)
    {
        foreach (var part in m_ColoredComponentsList) part.SetColor(color);
    }
}

/// <summary>A blocker whose parts each have their own colour. The board decides which part is destroyed.</summary>
public sealed class ColoredComponentsContainer3DVisuals(Sprite sprite) : ColoredComponents3DVisuals(sprite)
{
    public override void SetLogicPiece(Piece? piece)
    {
        base.SetLogicPiece(piece);
        if (piece?.GetExtraProperty(Global.BLOCK_PROPERTIES_NAMES.Colours) is not { } colours) return;
        for (var i = 0; i < colours.Length; i++) m_ColoredComponentsList[i].SetColor((Piece.COLOR)(colours[i] - '0'));
    }

    public override IEnumerator OnCustomEventTriggered(IReadOnlyDictionary<string, string> values)
    {
        if (values.TryGetValue(Names.Iter, out var part)) yield return DestroyPart(int.Parse(part, CultureInfo.InvariantCulture));
    }
}

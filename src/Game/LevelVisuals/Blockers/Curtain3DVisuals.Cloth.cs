using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>What the curtain is made of, and how it rolls up.</summary>
public sealed partial class Curtain3DVisuals
{
    /// <summary>The share of its height that the last row loses before it disappears.</summary>
    private const float BottomLoss = 0.9f;

    /// <summary>Seconds after which the rail has certainly fallen off the screen.</summary>
    private const float TimeToFall = 15;

    /// <summary>The number of tassels below each cell of the last row.</summary>
    private const int Hem = 6;

    private static readonly SpritePicture Folds = SpritePicture.Paint(64, 64, canvas =>
        canvas.Round(new SKRect(0, 0, 64, 64), 0, Palette.Night.Fade(0.5), Palette.Night.Fade(0), Palette.Night.Fade(0), Palette.Night.Fade(0.25)));

    /// <summary>One picture for each cell, by rows from the top.</summary>
    private readonly Body m_Cloth = new() { Name = "Cloth" };

    /// <summary>Darkens the cloth below the rail and at its foot.</summary>
    private readonly SpriteBody m_Shade = new() { Name = "Shade", Picture = Folds, PixelsPerUnit = Folds.Area.Height };

    /// <summary>The rail over each column, and a tassel on either side.</summary>
    private readonly Body m_Rail = new() { Name = "Rail" };

    public AnimationCurve m_ClosingCurve { get; init; } = AnimationCurve.Through((0, 0), (0.5f, 0.4f), (1, 1));

    private void Hang()
    {
        m_Cloth.DestroyChildren();
        m_Rail.DestroyChildren();
        foreach (var fallen in m_ParticlesTransform.GetComponentsInChildren<PieceFallingChunk>()) fallen.Owner.Destroy();
        for (var i = 0; i < m_Width * m_Height; i++)
        {
            var cell = m_Cloth.Add(new PieceSprite(Sprite.CURTAIN) { Position = new Vector3(i % m_Width, -(i / m_Width), 0) });
            for (var tassel = 0; tassel < Hem && i / m_Width == m_Height - 1; tassel++)
                cell.Add(new PieceSprite(Sprite.TASSEL)
                {
                    Position = new Vector3((tassel + 0.5f) / Hem - 0.5f, -0.4f, 0),
                    Scale = new Vector3(0.24f),
                });
        }
        for (var x = 0; x < m_Width; x++) AddChunk(Sprite.CURTAIN_RAIL, x, 0.4f, 1);
        AddChunk(Sprite.TASSEL, -0.28f, -0.02f, 0.7f);
        AddChunk(Sprite.TASSEL, m_Width - 0.72f, -0.02f, 0.7f);

        m_Shade.Position = new Vector3(Middle, 0);
        m_Shade.Scale = new Vector3(m_Width, m_Height, 1);

        void AddChunk(Sprite sprite, float x, float y, float size) => m_Rail
            .Add(new PieceSprite(sprite) { Position = new Vector3(x, y, 0), Scale = new Vector3(size) })
            .AddComponent(new PieceFallingChunk { m_JustDisappear = false });
    }

    /// <summary>
    /// Waits for gems that are still flying into the curtain, then rolls it up: the upper rows shrink while the last one rises under them, the last
    /// one shrinks as well, and the rail falls.
    /// </summary>
    private IEnumerator CloseCurtain(float seconds)
    {
        var piece = GetLogicPiece();
        yield return Wait.Until(() => m_PendingArrivals == 0 || GetLogicPiece() != piece);
        if (GetLogicPiece() != piece) yield break;
        PlayHitSound(null);
        m_ActiveChainHandler.Active = m_Shade.Active = false;

        var rows = Math.Max(1, m_Height - 2);
        var rolledUp = rows / (rows + BottomLoss);
        var before = 0f;
        for (var time = 0f; time < 1; time += World.Clock.DeltaTime / seconds)
        {
            var now = m_ClosingCurve.Evaluate(time);
            if (now < rolledUp) RollUp((now - before) / rolledUp);
            else ShrinkBottom((now - before) * BottomLoss / (1 - rolledUp));
            before = now;
            yield return null;
            if (GetLogicPiece() != piece) yield break;
        }
        m_Cloth.Active = false;
        foreach (var part in m_Rail.GetComponentsInChildren<PieceFallingChunk>()) part.StartFalling(m_ParticlesTransform);
        yield return Wait.Seconds(TimeToFall);
    }

    private void RollUp(float share)
    {
        for (var i = 0; i < m_Cloth.Children.Count; i++)
        {
            var (cell, row) = ((Body)m_Cloth.Children[i], i / m_Width);
            if (row == m_Height - 1)
            {
                cell.Position += new Vector3(0, share * (m_Height - 1), 0);
                continue;
            }
            cell.Position += new Vector3(0, share * (row + 0.5f), 0);
            cell.Scale -= new Vector3(0, share, 0);
        }
    }

    private void ShrinkBottom(float share)
    {
        for (var i = m_Width * (m_Height - 1); i < m_Cloth.Children.Count; i++)
        {
            var cell = (Body)m_Cloth.Children[i];
            cell.Position += new Vector3(0, share / 2, 0);
            cell.Scale -= new Vector3(0, share, 0);
        }
    }
}

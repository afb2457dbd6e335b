using System.Numerics;
using Starveil.LevelPlay;

namespace Starveil.LevelVisuals;

/// <summary>
/// Places the board on the screen. Everything that belongs to the board is below <see cref="m_Board"/>, where the cell (x, y) is at (x, y, 0) and z
/// points towards the player.
/// </summary>
public sealed partial class VisualizationManager : Component
{
    /// <summary>The share of the screen's height that the board may take; the rest is for what surrounds it.</summary>
    private const float BoardShare = 1 - 800f / 1920;

    /// <summary>The number of layers of a board, and the layer directly under the gems, which holds the cloth.</summary>
    private const int Layers = 6, LiningLayer = 1;

    /// <summary>The draw orders reserved for each layer, with which its pieces sort their parts.</summary>
    private const int OrdersOfLayer = 10;

    /// <summary>The draw order of the fade: in front of the board, behind the pieces that are lifted from it.</summary>
    public const int FADE_ORDER = Layers * OrdersOfLayer - 1;

    /// <summary>Cells that stay free on each side.</summary>
    private const float BoardMargin = 0.32f;

    /// <summary>By column, the height above which pieces that enter the board are still hidden.</summary>
    private readonly Dictionary<int, float> m_ColumnMasks = [];

    private bool m_MasksActive = true;

    /// <summary>The number of columns that always fit on the screen. Smaller boards are not enlarged any further.</summary>
    public static int maxBoardWidth => 9;
    public static int maxBoardHeight => 11;

    /// <summary>The number of columns from the leftmost to the rightmost cell of the level.</summary>
    public static float boardWidth { get; private set; }
    public static float boardHeight { get; private set; }
    public static float boardMinX { get; private set; }
    public static float boardMinY { get; private set; }

    public VisualizationConstants m_Constants { get; } = new();
    public Camera m_Camera { get; } = new() { Name = "BoardCamera", Order = 10 };
    public VirtualCamera m_VirtualCamera { get; } = new();
    public Body m_Board { get; } = new() { Name = "Board" };

    /// <summary>Effects that are drawn in front of the pieces.</summary>
    public SharedEffects m_SharedEffects { get; } = new() { Name = "Effects", Order = 2 * Layers * OrdersOfLayer };

    private static float AspectRatio => Canvas.WIDTH / (float)Canvas.HEIGHT;

    public Body GetBoardTransform() => m_Board;

    /// <summary>Returns the position that centres a level's board, and half the height that the camera has to show, in cells.</summary>
    public static (Vector2 Place, float Size) Fit(Level level, PieceMappingContainer mapping)
    {
        var (width, height) = (level.GetBoardWidth(mapping), level.GetBoardHeight(mapping));
        var halfHeight = (height + 0.5f) / BoardShare / 2;
        var halfWidth = Math.Max(width, maxBoardWidth) / 2f + BoardMargin;
        var place = new Vector2(0.5f - width / 2f - level.GetMinX(mapping), 0.5f - height / 2f - level.GetMinY(mapping));
        return (place, Math.Max(halfHeight, halfWidth / AspectRatio));
    }

    /// <summary>Fits the board and its camera to a level.</summary>
    public void Initialize(Level level)
    {
        var mapping = GameUtils.GameLogic.m_MappingContainer!;
        (boardWidth, boardHeight) = (level.GetBoardWidth(mapping), level.GetBoardHeight(mapping));
        (boardMinX, boardMinY) = (level.GetMinX(mapping), level.GetMinY(mapping));
        m_SmallShake.End();
        m_BigShake.End();
        var (place, size) = Fit(level, mapping);
        m_VirtualCamera.Size = size;
        m_Board.Position = new Vector3(place, m_Board.Position.Z);
        PlaceColumnMasks(level, mapping);
        PieceTweens.Constants = m_Constants;
    }

    /// <summary>Switches the masks above the columns on or off.</summary>
    public void SetMasksActive(bool active) => m_MasksActive = active;

    /// <summary>Returns the height above which pieces that enter a column are hidden; infinite if they are not.</summary>
    public float GetColumnEdge(int column) =>
        m_MasksActive && m_ColumnMasks.TryGetValue(column, out var edge) ? edge : float.PositiveInfinity;

    protected override void OnCreated()
    {
        m_Camera.Add(m_VirtualCamera);
        m_Camera.Add(m_Board);
        AddLayers(GameplayManagers.Instance.m_GameManager);
        m_Board.Add(m_SharedEffects);
        Owner.Add(m_Camera);
    }

    /// <summary>Higher layers cover lower ones, and what is lifted covers them all.</summary>
    private void AddLayers(GameManager game)
    {
        for (var layer = 0; layer < Layers; layer++)
        {
            // The tilemap has its own body, because the bodies of the pieces are emptied after each level.
            var tiles = m_Board.Add(new Body { Name = $"Tiles {layer}", Order = layer * OrdersOfLayer });
            game.m_BoardLayerTransforms.Add(m_Board.Add(new Body { Name = $"Layer {layer}", Order = layer * OrdersOfLayer }));
            game.m_HighlightLayerTransform.Add(m_Board.Add(new Body { Name = $"Highlight {layer}", Order = (Layers + layer) * OrdersOfLayer }));
            game.m_AvaliableTilemaps.Add(layer == LiningLayer ? new Tilemap(tiles, game.m_HighlightLayerTransform[layer]) : null);
        }
    }

    private void PlaceColumnMasks(Level level, PieceMappingContainer mapping)
    {
        m_ColumnMasks.Clear();
        for (var column = (int)boardMinX; column < boardMinX + boardWidth; column++)
        {
            var top = level.GetMaxY(column, mapping);
            if (top >= 0) m_ColumnMasks[column] = top + 0.5f;
        }
    }
}

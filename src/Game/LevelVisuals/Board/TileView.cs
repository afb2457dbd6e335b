using System.Numerics;
using Starveil.LevelPlay;

namespace Starveil.LevelVisuals;

/// <summary>One cell of the board, which handles the touches on it.</summary>
public sealed class TileView : Body
{
    public enum TileType { UNDEFINED, STANDARD, OBSTACLE }

    /// <summary>The shortest swipes that count, as shares of the screen's width: when the finger is lifted, and while it is still moving.</summary>
    private const float SwipeAtEnd = 0.05f, SwipeAtOnce = 0.095f;

    private readonly int m_XIndex, m_YIndex;

    /// <summary>Whether the current drag has already been handled.</summary>
    private bool m_IsHandled;

    public TileView(int x, int y, TileType type)
    {
        (m_XIndex, m_YIndex, m_TileType) = (x, y, type);
        (Name, Position, TouchSize) = ($"({x},{y})", new Vector3(x, y, 0), Vector2.One);
        if (type == TileType.OBSTACLE)
        {
            OnEnter = _ => Input.OnPointerEnter(x, y);
            return;
        }
        OnPress = _ => Input.OnPointerDown(x, y);
        OnRelease = _ => Input.OnPointerUp();
        OnTap = _ => Input.OnPointerClick(x, y);
        OnDragBegin = _ => m_IsHandled = false;
        OnDrag = pointer => Swipe(pointer, SwipeAtOnce);
        OnDragEnd = pointer => Swipe(pointer, SwipeAtEnd);
    }

    public TileType m_TileType { get; }

    private static GameManager Game => GameplayManagers.Instance.m_GameManager;
    private static SimulatorInputManager Input => Game.m_SimulatorInputManager;

    private void Swipe(PointerEvent pointer, float threshold)
    {
        var way = pointer.Position - pointer.PressPosition;
        if (m_IsHandled || Math.Max(Math.Abs(way.X), Math.Abs(way.Y)) / Canvas.WIDTH < threshold) return;
        m_IsHandled = true;
        pointer.Resolve();
        Game.m_SimulatorManager.UnselectPieceAt(m_XIndex, m_YIndex);
        if (!Input.IsPlayerInputSwitchEnabled()) return;
        var direction = Vector2.Normalize(way);
        // A swipe in between leads to a diagonal cell, and the rules refuse such a switch.
        Game.m_SimulatorManager.Switch(m_XIndex, m_YIndex, m_XIndex + Whole(direction.X), m_YIndex - Whole(direction.Y));
    }

    private static int Whole(float share) => (int)MathF.Round(share, MidpointRounding.AwayFromZero);
}

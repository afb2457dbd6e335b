/*
 * Builds two columns of developer commands in the constructor, one for a level and one for the
 * menus, and puts both on an inactive canvas. OnCreated hands this canvas to the owner, with the
 * crash tester and a second canvas for the overlays and the piece palette. From then on OnUpdate
 * polls the key in each frame and calls Open or Close. Open picks the column and brings texts and
 * buttons up to date before it shows the canvas.
 */
using SkiaSharp;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.DevTools;

/// <summary>The panel with the cheats. F1 opens and closes it. In a level, it has other commands than in the menus.</summary>
internal sealed partial class DebugPanel : Component
{
    private const int InFrontOfEverything = 1200, Columns = 3;

    private readonly Canvas m_CanvasReference;
    private readonly Label m_DifficultyText = new() { Style = TypeScale.Label, Color = Palette.Mist, Grow = 1, AlignY = Align.CENTER };
    private readonly Column m_GameplayPanel, m_MenusPanel;
    /// <summary>
    /// Filled by CreateGroups with the buttons of both columns, so that Open can refresh them in
    /// one pass.
    /// </summary>
    private readonly List<DebugButton> m_Buttons = [];
    private readonly FpsOverlay m_FPSPanel = new() { Active = false };
    private readonly OnlineOverlay m_OnlineState = new() { Active = false };
    private readonly LevelEditorManager m_LevelEditor = new() { Active = false };
    private readonly SceneObject m_CrashTest = new() { Name = "CrashTest", Active = false };
    /// <summary>
    /// The state of the key in the previous update. Without it, a held key would toggle the panel
    /// in each frame.
    /// </summary>
    private bool m_WasKeyHeld;

    public DebugPanel()
    {
        m_GameplayPanel = CreateGroups(("Level", LevelCommands()), ("Device", DeviceCommands()));
        m_MenusPanel = CreateGroups(("Player", PlayerCommands()), ("Jewels", JewelCommands()), ("Screens", ScreenCommands()),
            ("Device", DeviceCommands()), ("Tests", TestCommands()), ("Reset, at once", ResetCommands()));
        var close = new RoundButton(Icons.Cross, 76) { Name = "Close cheats", Tone = Palette.Calm, OnClick = Close };
        var title = new Label { Text = "Cheats", Style = TypeScale.Heading, Color = SKColors.White, AlignY = Align.CENTER };
        var header = new Row { Height = 92, Children = [title, m_DifficultyText, close] };
        m_CanvasReference = new Canvas
        {
            Name = "Cheats",
            Order = InFrontOfEverything,
            Active = false,
            Children = [new Sheet { Children = [new Column { Children = [header, m_GameplayPanel, m_MenusPanel] }] }],
        };
    }

    /// <summary>
    /// The pattern also fails on a null Instance, so this is false when there is no menus manager.
    /// </summary>
    private static bool IsInLevel => GameMenusManager.Instance is { IsInGameplay: true };

    protected override void OnCreated()
    {
        Owner.Add(m_CanvasReference);
        Owner.Add(m_CrashTest).AddComponent(new CrashReportTester());
        // One step below the cheats, which therefore cover the overlays. As a canvas of its own,
        // it stays active when Close hides the cheats.
        Owner.Add(new Canvas { Name = "Developer", Order = InFrontOfEverything - 1, Children = [m_FPSPanel, m_OnlineState, m_LevelEditor] });
    }

    protected override void OnUpdate()
    {
        var isKeyHeld = World.Input.IsHeld(Key.F1);
        if (isKeyHeld && !m_WasKeyHeld)
        {
            // Closing has no condition, but opening waits for a menus manager that is not changing
            // the scene. A press during a change is used up: the key must be released and pressed
            // again.
            if (m_CanvasReference.Active) Close();
            else if (GameMenusManager.Instance is { IsChangingScene: false }) Open();
        }
        m_WasKeyHeld = isKeyHeld;
        if (m_PlaysByItself) PlayByItself();
        // The editor closes together with the level.
        if (m_LevelEditor.Active && !IsInLevel) m_LevelEditor.Active = false;
    }

    private void Open()
    {
        (m_GameplayPanel.Active, m_MenusPanel.Active) = (IsInLevel, !IsInLevel);
        // Outside a game the text becomes empty, so that no difficulty of an earlier game remains
        // in the header.
        m_DifficultyText.Text = GameUtils.GameLogic.m_CurrentGame is { } game ? $"D:{game.m_Board.m_DifficultySetup.m_CurrentDifficulty}" : "";
        m_Buttons.ForEach(button => button.Refresh());
        m_CanvasReference.Active = true;
    }

    private void Close() => m_CanvasReference.Active = false;

    private Column CreateGroups(params (string Title, DebugButton[] Buttons)[] groups)
    {
        var column = new Column();
        var style = TypeScale.Caption with { Weight = FontWeight.BOLD };
        foreach (var (title, buttons) in groups)
        {
            m_Buttons.AddRange(buttons);
            column.Add(new Label { Text = title, Style = style, Color = Palette.GoldLight, AlignX = Align.START, Height = 40 });
            column.Add(new Grid { Columns = Columns, Gap = 8, Margin = new Edges(0, 0, 0, 10), Children = [.. buttons] });
        }
        return column;
    }

    /// <summary>As high as its rows, so that the rest of the game stays in sight.</summary>
    private sealed class Sheet : Element
    {
        public Sheet() => (AlignY, Solid, Padding) = (Align.END, true, new Edges(24, 8, 24, 16));

        protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Round(area, 0, Palette.Night);
    }
}

/*
 * Offers the actions for one member row in a small panel that points at that row. Setup, called by
 * a tapped TeamMemberEntryHandler, remembers the row, picks the buttons that the two roles allow
 * and places the panel. Each button goes through Do, which closes the panel and hands the action
 * back to the row; the row itself sends the requests.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;
using Role = Starveil.Rules.Global.TEAM_ROLE;

namespace Starveil.Social;

/// <summary>
/// The buttons for what the player may do with a member. They are above or below the member's row, wherever there is more room. A tap elsewhere
/// closes them.
/// </summary>
public sealed class TeamMemberButtonsHandler : Element
{
    private const float Distance = 30, SecondsOfGrowing = 0.18f;

    private readonly Panel m_ContainerPanel = new();
    private readonly ActionButton m_ButtonView = new(Icons.Eye, Palette.Calm) { Name = "View" };
    private readonly ActionButton m_ButtonPromote = new(Icons.Up, Palette.Go) { Name = "Promote" };
    private readonly ActionButton m_ButtonDemote = new(Icons.Down, Palette.Info) { Name = "Demote" };
    private readonly ActionButton m_ButtonKick = new(Icons.Leave, Palette.Craft) { Name = "Kick" };

    private TeamMemberEntryHandler? m_MemberEntry;

    public TeamMemberButtonsHandler()
    {
        (Active, OnTap) = (false, _ => Close());
        m_ButtonView.OnClick = () => Do(member => member.View());
        m_ButtonPromote.OnClick = () => Do(member => member.Promote());
        m_ButtonDemote.OnClick = () => Do(member => member.Demote());
        m_ButtonKick.OnClick = () => Do(member => member.Kick());
        m_ContainerPanel.Children = [new Row { Gap = 14, Children = [m_ButtonView, m_ButtonPromote, m_ButtonDemote, m_ButtonKick] }];
        Children = [m_ContainerPanel];
    }

    /// <param name="player">The player's role in the team; null for visitors.</param>
    public void Setup(TeamMemberEntryHandler entry, Role? player, Role member)
    {
        m_MemberEntry = entry;
        (m_ButtonView.Text, m_ButtonPromote.Text, m_ButtonDemote.Text, m_ButtonKick.Text) =
            (TeamTexts.View, TeamTexts.Promote, TeamTexts.Demote, TeamTexts.Kick);
        // Comparing with a null role gives false, so a visitor gets View alone. A leader who taps
        // a plain member gets Promote and Kick, but not Demote, which needs a role above MEMBER.
        m_ButtonPromote.Active = player == Role.LEADER && member < player;
        m_ButtonDemote.Active = m_ButtonPromote.Active && member > Role.MEMBER;
        m_ButtonKick.Active = member < player;

        Active = true;
        var row = entry.CanvasArea;
        // The y axis points down, so a row in the upper half has more room below it. A row ending
        // at 600 there puts the panel's top edge at 630; in the lower half, a row starting at 1400
        // puts its bottom edge at 1370.
        var isBelow = row.MidY < Canvas.HEIGHT / 2;
        m_ContainerPanel.PointsUp = isBelow;
        m_ContainerPanel.Pivot = new Vector2(0.5f, isBelow ? 0 : 1);
        m_ContainerPanel.CanvasPosition = new Vector2(row.MidX, isBelow ? row.Bottom + Distance : row.Top - Distance);
        m_ContainerPanel.ScaleTo(1, SecondsOfGrowing).From(new Vector2(0.3f)).With(Ease.OUT_BACK).Play();
    }

    public void Close() => Active = false;

    private void Do(Action<TeamMemberEntryHandler> action)
    {
        Close();
        // The row may have been destroyed while the buttons were open. The pattern rejects null as
        // well.
        if (m_MemberEntry is { IsDestroyed: false } entry) action(entry);
    }

    private sealed class Panel : Element
    {
        /// <summary>
        /// The tip reaches 34 beyond the plate, which is 30 away from the row, so it overlaps the
        /// row by 4.
        /// </summary>
        private const float Pointer = 34;

        public Panel() => (Solid, Padding, Anchors) = (true, Space.S, Anchors.TopLeft);

        public bool PointsUp { get; set => Repaint(ref field, value); }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Plate(area, Radius.BUTTON, 6);
            // The base starts 3 inside the plate, so that no gap shows between them. Pointing up
            // from a top of 100, the base lies at 103 and the tip at 66.
            var (edge, tip) = PointsUp ? (area.Top + 3, area.Top - Pointer) : (area.Bottom - 3, area.Bottom + Pointer);
            using var builder = new SKPathBuilder();
            builder.AddPoly([new(area.MidX - 38, edge), new(area.MidX, tip), new(area.MidX + 38, edge)]);
            using var pointer = builder.Detach();
            using var gold = new SKPaint { Color = PointsUp ? Palette.Gold : Palette.GoldDeep, IsAntialias = true };
            canvas.DrawPath(pointer, gold);
        }
    }

    /// <summary>A glyph above a word.</summary>
    private sealed class ActionButton : PressableButton
    {
        private readonly SKPath m_Glyph;

        public ActionButton(SKPath glyph, Tone tone) => (m_Glyph, Tone, Width, Height) = (glyph, tone, 204, 136);

        public string Text { get; set => Repaint(ref field, value); } = "";

        public override string ShownText => Text;

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            var middle = canvas.ButtonBody(area, ShownTone, Sink, Radius.TILE);
            canvas.Icon(m_Glyph, middle.X, middle.Y - 20, 58, SKColors.White);
            var style = TypeScale.Label;
            // Shrinks a long word to fit: in an area 204 wide, a word measuring 240 gets 180 / 240
            // = 0.75 of the size. Words up to 180 keep the full size.
            canvas.Text(Text, middle.X, middle.Y + 34, style with { Size = style.Size * MathF.Min(1, (area.Width - 24) / style.Measure(Text)) },
                SKColors.White);
        }
    }
}

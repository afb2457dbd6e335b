using System.Numerics;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>The goals of a level. A bonus level shows its gold there instead.</summary>
public sealed partial class GameplayUIManager
{
    /// <summary>Counts a goal down, or up if the amount is negative.</summary>
    /// <param name="externalId">The kind of piece that the goal asks for.</param>
    /// <param name="animate">Adds a glint and a shake.</param>
    public void UpdateCollectionGoalLayout(int externalId, int amount, bool animate)
    {
        foreach (var panel in m_GoalPanels)
            if (panel.m_LogicGoal?.m_Target.m_ExternalID == externalId) panel.UpdatePanel(reset: false, amount, animate);
    }

    /// <summary>
    /// Ticks off the goals that have been reached. Called after every tick, because a blocker disappears from the screen a little before the board
    /// counts it.
    /// </summary>
    public void UpdateCompletedGoals()
    {
        foreach (var panel in m_GoalPanels)
            if (panel is { WantsPieces: false, IsTicked: false }) panel.CheckGoalCompleted();
    }

    /// <summary>Returns the panel of the goal that asks for this kind of piece; null if there is none.</summary>
    public CollectionGoalPanel? GetTargetCollectionPanel(Piece piece) => GetTargetCollectionPanel(piece.m_ExternalID);

    public CollectionGoalPanel? GetTargetCollectionPanel(long externalId) =>
        Array.Find(m_GoalPanels, panel => panel.m_LogicGoal?.m_Target.m_ExternalID == externalId);

    /// <summary>Shows a "+1" for a piece that a live event collects.</summary>
    public IEnumerator ShowImageAndFade(PieceVisuals piece)
    {
        var place = Gameplay.m_VisualizationManager.m_Camera.ToScreen(piece.GetTransform().WorldPosition);
        var image = m_FeedbackCanvas.Add(new PlusOne(piece.GetGoalSprite()) { Anchors = Anchors.TopLeft, Position = place, Scale = Vector2.Zero });
        try
        {
            image.ScaleTo(1, 0.5f).Play();
            image.FadeTo(0, 0.5f).Delay(0.5f).Play();
            var cell = Gameplay.m_VisualizationManager.m_Camera.ToScreen(piece.GetTransform().WorldPosition + Vector3.UnitY);
            yield return image.MoveTo(cell, 1);
        }
        finally
        {
            image.Destroy();
        }
    }

    private void SetupCollectionGoalLayout(IReadOnlyList<Goal> goals, IReadOnlyList<IPicture> icons)
    {
        var icon = 0;
        foreach (var (index, panel) in m_GoalPanels.Index())
        {
            panel.Active = false;
            panel.ClearGoal();
            if (index >= goals.Count || !goals[index].m_Visible) continue;
            var picture = icons[icon++];
            // Coins are counted beside the goals.
            if (goals[index].m_Target.m_ExternalID == Simulator.COIN_ID) continue;
            panel.Active = true;
            panel.SetupPanel(goals[index], picture);
        }
        EnableCollectionGoalLayout(Array.Exists(m_GoalPanels, panel => panel.Active));
    }

    /// <summary>Shows the goals, or the gold if the level has no goals.</summary>
    private void EnableCollectionGoalLayout(bool enable)
    {
        m_CollectionGoalLayout.Active = enable;
        m_ContainerBonusLevel.Active = !enable;
        Gold.SetParent(enable ? m_SecondRow : m_GoldRoot, 0);
    }

    private static CollectionGoldPanel Gold => Gameplay.m_GameManager.m_SimulatorManager.m_CollectionRewardPanel;
}

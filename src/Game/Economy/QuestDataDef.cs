using Starveil.Ui;

namespace Starveil.Economy;

/// <summary>A task with its description.</summary>
public sealed class QuestDataDef
{
    public string m_Id => m_QuestDef.m_Id;
    public int m_NeededAmount => m_QuestDef.m_Amount;

    /// <summary>What to do; {0} stands for the amount.</summary>
    public TextReference m_Description { get; init; } = TextReference.None;

    public QuestDef m_QuestDef { get; init; } = new();
}

using Starveil.Analytics;
using Starveil.Content;

namespace Starveil.Jewels;

/// <summary>
/// Tracks the jewel on the player's bench: which one it is, which steps can be made now and which jewel comes next. The rules change the player's
/// data; this manager reads it again afterwards and notifies listeners.
/// </summary>
public sealed class JewelsManager : Manager
{
    private OrrinDataManager m_DataManager = null!;
    private JewelDataDef? m_NextProgressionJewelDef;
    private List<int> m_AvailableStepIds = [];
    private List<int>? m_PreviouslyAvailableStepIds, m_NewlyAvailableTaskIds;
    private bool m_HasMoreSteps;
    private bool m_NextJewelAvailable;
    private int m_ActiveJewelValue;
    private bool m_ShouldPerformTaskCompleteAnimation;
    private int m_JustCompletedTaskId;
    private PurchaseDef? m_CompletionReward;

    /// <summary>Raised when another jewel is on the bench or the player's document has been replaced.</summary>
    public event Action? m_OnActiveJewelChanged;

    /// <summary>Raised when a completed step can be shown. Passes its id and the value of the jewel before and after it.</summary>
    public event Action<int, int, int>? m_OnActiveJewelUpgraded;

    /// <summary>Raised when the value of the collection may have changed. Passes the total value of the player's jewels.</summary>
    public event Action<int>? m_OnCollectionValueChanged;

    public JewelSetDataDef m_ActiveJewelSetDef { get; private set; } = null!;
    public JewelDataDef m_ActiveJewelDef { get; private set; } = null!;
    public JewelData m_ActiveJewelData { get; private set; } = null!;

    protected override string TimeLabel => "04_JewelsManager";

    private GameLogicManager Rules => m_DataManager.m_GameLogicManager;
    private PlayerData Player => Rules.m_PlayerData!;

    public override void AddDependencies()
    {
        m_DataManager = PersistentManagers.Instance.m_OrrinDataManager;
        AddDependency(m_DataManager);
    }

    public override void Initialize()
    {
        BeginInitialization();
        ReadActiveJewelState();
        FinishInitialization();
    }

    /// <summary>Reads everything again and notifies listeners, after the jewel or the player's document has changed.</summary>
    public void Reset()
    {
        ReadActiveJewelState();
        TriggerOnCollectionValueChanged();
        World.Faults.Raise(m_OnActiveJewelChanged, nameof(m_OnActiveJewelChanged));
    }

    public int GetActiveJewelProgress() => m_ActiveJewelData.steps.Count;
    public int GetActiveJewelMaxProgress() => m_ActiveJewelDef.m_JewelDef.m_StepDefs.Count;

    /// <summary>How much of the jewel is finished, from 0 to 1.</summary>
    public float GetActiveJewelShare() => (float)GetActiveJewelProgress() / GetActiveJewelMaxProgress();

    /// <summary>The price of the first step that can be made now; 0 when there is none.</summary>
    public int GetActiveJewelUpgradeCost() => Rules.GetJewelUpgradeCost(CurrentJewel());

    /// <summary>Whether the player can pay for a step that can be made now.</summary>
    public bool ActiveJewelCanBeUpgraded() => Rules.JewelCanBeUpgraded(CurrentJewel());

    public bool ActiveJewelHasMoreSteps() => m_HasMoreSteps;
    public bool NextJewelAvailable() => m_NextJewelAvailable;

    /// <summary>The next jewel; null at the end of the progression.</summary>
    public JewelDataDef? GetNextProgressionJewelDef() => m_NextProgressionJewelDef;

    /// <summary>The steps that can be made now, in the order of the recipe.</summary>
    public IReadOnlyList<int> GetActiveJewelAvailableStepIds() => m_AvailableStepIds;

    /// <summary>The steps that could be made before the last one was; null if none has been made since the last <see cref="Reset"/>.</summary>
    public IReadOnlyList<int>? GetActiveJewelPreviouslyAvailableStepIds() => m_PreviouslyAvailableStepIds;

    /// <summary>The steps that the last one has unlocked; null if none has been made since the last <see cref="Reset"/>.</summary>
    public IReadOnlyList<int>? GetActiveJewelNewlyAvailableTaskIds() => m_NewlyAvailableTaskIds;

    public int GetJustCompletedTaskId() => m_JustCompletedTaskId;

    /// <summary>Whether the animation for a completed step is due. True only once for each step.</summary>
    public bool GetShouldPerformTaskCompleteAnimation()
    {
        var isDue = m_ShouldPerformTaskCompleteAnimation;
        m_ShouldPerformTaskCompleteAnimation = false;
        return isDue;
    }

    /// <summary>The reward for finishing the jewel with the last step; null if that step did not finish it.</summary>
    /// <param name="clear">Also forgets the reward, so that it is handed out only once.</param>
    public PurchaseDef? GetCompletionReward(bool clear)
    {
        var reward = m_CompletionReward;
        if (clear) m_CompletionReward = null;
        return reward;
    }

    public bool JewelIsFirstOfSet() => IsActiveJewel(m_ActiveJewelSetDef.m_JewelDataDefs.FirstOrDefault());
    public bool JewelIsLastOfSet() => IsActiveJewel(m_ActiveJewelSetDef.m_JewelDataDefs.LastOrDefault());

    /// <summary>Pays for a step and completes it. Listeners are notified later, by <see cref="ActiveJewelTryCompleteStepAfterAnimation"/>.</summary>
    public bool ActiveJewelTryCompleteStepBeforeAnimation(int stepId)
    {
        var jewel = CurrentJewel();
        if (!Rules.JewelTryCompleteStep(jewel, stepId, out var definition, out _, out var step, out var reward, out _, out _)) return false;
        if (definition.m_Id >= 0) TrackingService.TrackJewelCraft(definition.m_Id, stepId, step.m_Cost);
        m_CompletionReward = reward;
        m_JustCompletedTaskId = stepId;
        m_ShouldPerformTaskCompleteAnimation = true;
        var before = m_PreviouslyAvailableStepIds = m_AvailableStepIds;
        m_AvailableStepIds = Rules.GetJewelAvailableStepIds(jewel);
        m_HasMoreSteps = Rules.JewelHasMoreSteps(jewel);
        m_NewlyAvailableTaskIds = m_AvailableStepIds.FindAll(id => !before.Contains(id));
        return true;
    }

    /// <summary>Notifies listeners of a completed step, once the animation of its payment has ended.</summary>
    public void ActiveJewelTryCompleteStepAfterAnimation(int stepId)
    {
        TriggerOnCollectionValueChanged();
        var (before, now) = (m_ActiveJewelValue, Rules.GetJewelCurrentValue(CurrentJewel()));
        World.Faults.Raise(() => m_OnActiveJewelUpgraded?.Invoke(stepId, before, now), nameof(m_OnActiveJewelUpgraded));
        m_ActiveJewelValue = now;
    }

    /// <summary>Puts the next jewel on the bench, or tells the player which level they need for it.</summary>
    public bool ActiveJewelTryMoveToNext()
    {
        if (!Rules.ProgressionJewelMoveToNext())
        {
            if (Rules.LevelRequiredForNextJewel() is >= 0 and var level) GameUtils.ShowToast(Texts.Fill(JewelTexts.LevelForNextJewel, $"{level}"));
            return false;
        }
        TrackingService.TrackCheckpoint($"NEXT_JEWEL_{Player.m_CurrentJewel!.defId}");
        Reset();
        return true;
    }

    public void TriggerOnCollectionValueChanged() =>
        World.Faults.Raise(() => m_OnCollectionValueChanged?.Invoke(Player.GetTotalWealth()), nameof(m_OnCollectionValueChanged));

    private void ReadActiveJewelState()
    {
        var definition = Rules.GetJewelData(CurrentJewel()).def!;
        m_ActiveJewelDef = m_DataManager.GetJewelDataDef(definition.m_SetId, definition.m_Id)!;
        m_ActiveJewelSetDef = m_DataManager.GetJewelSetData(definition.m_SetId)!;
        m_ActiveJewelData = Player.GetProgressionJewel(definition.m_Id)!;
        m_NextProgressionJewelDef = Rules.GetNextSetAndJewelIDs() is ( >= 0 and var set, >= 0 and var next)
            ? m_DataManager.GetJewelDataDef(set, next)
            : null;
        var jewel = m_ActiveJewelData.GetAssetId();
        m_AvailableStepIds = Rules.GetJewelAvailableStepIds(jewel);
        m_NextJewelAvailable = Rules.NextJewelAvailable();
        m_HasMoreSteps = Rules.JewelHasMoreSteps(jewel);
        m_ActiveJewelValue = Rules.GetJewelCurrentValue(jewel);
        m_ShouldPerformTaskCompleteAnimation = false;
        m_PreviouslyAvailableStepIds = m_NewlyAvailableTaskIds = null;
    }

    private AssetId CurrentJewel() => Player.m_CurrentJewel!;

    private bool IsActiveJewel(JewelDataDef? jewel) => jewel?.m_JewelDef.m_Id == m_ActiveJewelDef.m_JewelDef.m_Id;
}

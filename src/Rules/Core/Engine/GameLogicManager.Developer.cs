namespace Starveil.Rules;

/// <summary>Shortcuts for the developer tools. They are not journaled, so the server doesn't see them.</summary>
public sealed partial class GameLogicManager
{
    private (PlayerData? Player, string? Path, PlayerLocalState Local, Action? Save)? m_OwnGame;

    /// <summary>Whether another game is being played in place of the player's own. It is never saved.</summary>
    public bool IsOwnGameAside => m_OwnGame != null;

    /// <summary>Replaces the player's game with another one for a while. Nothing that happens in the other one affects the player's own.</summary>
    public void PutOwnGameAside(PlayerData other)
    {
        m_OwnGame ??= (m_PlayerData, m_PlayerDataPath, m_PlayerLocalState, OnSavePlayerData);
        (m_PlayerData, m_PlayerDataPath, m_PlayerLocalState, OnSavePlayerData) = (other, null, new PlayerLocalState(), null);
    }

    /// <summary>Returns to the player's own game, if it was set aside.</summary>
    public void TakeOwnGameBack()
    {
        if (m_OwnGame is not { } own) return;
        (m_PlayerData, m_PlayerDataPath, m_PlayerLocalState, OnSavePlayerData) = own;
        m_OwnGame = null;
    }

    /// <summary>The first jewel of the game, which a new player starts with.</summary>
    public int GetFirstJewelId() => ProgressionJewels().First().m_Id;

    /// <summary>Adds a jewel as if it had been crafted to the end.</summary>
    public void AddCompletedJewel(int jewelId)
    {
        if (m_PlayerData == null || GetJewelDef(jewelId) is not { } def) return;

        var jewel = Player.AddNewJewel(jewelId, def.m_BaseValue);
        if (def.m_IsProgression) Finish(def, jewel);
        else jewel.completionDate = Player.GetCurrentTimeOffset();
    }

    public void FinishProgressionJewel(JewelDef jewelDef)
    {
        if (jewelDef.m_IsProgression && Player.GetProgressionJewel(jewelDef.m_Id) is { } jewel) Finish(jewelDef, jewel);
    }

    public void FinishCurrentJewel()
    {
        if (GetProgressionJewel() is ({ } def, _)) FinishProgressionJewel(def);
    }

    /// <summary>Finishes one jewel after the other until the wanted one is on the bench.</summary>
    public void SetCurrentJewel(int jewelId)
    {
        while (m_PlayerData?.m_CurrentJewel is { } current && current.defId != jewelId && StartNextJewel())
        {
        }
    }

    public void UnlockAllProgressionJewels()
    {
        while (StartNextJewel())
        {
        }
    }

    /// <summary>Marks exactly this many steps of the current jewel as done, from the first one.</summary>
    public void SetJewelStep(int setStep)
    {
        if (GetProgressionJewel() is not ({ m_IsProgression: true } def, { } jewel)) return;

        for (int i = 0; i < def.m_StepDefs.Count; i++)
        {
            var step = def.m_StepDefs[i];
            bool isDone = jewel.steps.Contains(step.m_Id);
            if (i < setStep && !isDone)
            {
                jewel.steps.Add(step.m_Id);
                Player.m_CollectionValue += step.m_Value;
            }
            else if (i >= setStep && isDone)
            {
                jewel.steps.Remove(step.m_Id);
                Player.m_CollectionValue -= step.m_Value;
            }
        }

        if (setStep >= def.m_StepDefs.Count) jewel.completionDate = Player.GetCurrentTimeOffset();
    }

    public void SetLevel(int v)
    {
        Player.m_Level = v;
        Save();
    }

    // Finishes the jewel on the bench and puts the next one there; false when none follows.
    private bool StartNextJewel()
    {
        FinishCurrentJewel();
        if (GetNextExpectedJewel() is not { } next) return false;

        Player.m_CurrentJewel = Player.AddNewJewel(next.m_Id, next.m_BaseValue).GetAssetId();
        return true;
    }

    private void Finish(JewelDef def, JewelData jewel)
    {
        foreach (var step in def.m_StepDefs.Where(step => !jewel.steps.Contains(step.m_Id)))
        {
            jewel.steps.Add(step.m_Id);
            Player.m_CollectionValue += step.m_Value;
        }

        jewel.completionDate = Player.GetCurrentTimeOffset();
        Player.m_CurrentJewel = jewel.GetAssetId();
    }
}

namespace Starveil.Rules;

/// <summary>Short cuts for the developer tools. The server sees none of them in the journal.</summary>
public sealed partial class GameLogicManager
{
    private (PlayerData? Player, string? Path, PlayerLocalState Local, Action? Save)? m_OwnGame;

    /// <summary>Somebody else's game is played, which is saved nowhere.</summary>
    public bool IsOwnGameAside => m_OwnGame != null;

    /// <summary>Lets another game be played for a while. Nothing that happens in it reaches the player's own one.</summary>
    public void PutOwnGameAside(PlayerData other)
    {
        m_OwnGame ??= (m_PlayerData, m_PlayerDataPath, m_PlayerLocalState, OnSavePlayerData);
        (m_PlayerData, m_PlayerDataPath, m_PlayerLocalState, OnSavePlayerData) = (other, null, new PlayerLocalState(), null);
    }

    /// <summary>The player's own game goes on where it was; nothing happens if it is not aside.</summary>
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

    /// <summary>Makes exactly the first steps of the current jewel done.</summary>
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

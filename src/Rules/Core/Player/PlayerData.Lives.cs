namespace Starveil.Rules;

/// <summary>Lives: how many there are, when the next one comes back, and until when they are unlimited.</summary>
public sealed partial class PlayerData
{
    /// <summary>The lives now. Setting it records lost or regained ones.</summary>
    internal int m_Tries { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>The lives now; the largest number while they are unlimited.</summary>
    public int GetCurrentTries() => m_Tries;

    public void AddTries(int amount) => throw new NotImplementedException();
    public bool HasMaxLives() => throw new NotImplementedException();
    public bool HasInfiniteLives() => throw new NotImplementedException();

    /// <summary>Until when lives are unlimited; the largest number while a buff makes them so.</summary>
    public long GetInfiniteLivesTime() => throw new NotImplementedException();

    public void AddLifesInfTime(int minutes) => throw new NotImplementedException();

    /// <summary>When the next life comes back; 0 when none is missing.</summary>
    public long GetNextLifeTimeTicks() => throw new NotImplementedException();

    public bool HasBuff(ACCOUNT_BUFFS buff) => throw new NotImplementedException();
}

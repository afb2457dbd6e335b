namespace Starveil.Social;

/// <summary>The banners that teams choose from. Teams store the index, so add new ones only at the end.</summary>
public sealed class TeamBannersData
{
    public IReadOnlyList<IPicture> m_Banners { get; init; } = [];

    /// <summary>Returns a banner; null if there is none with this index.</summary>
    public IPicture? GetBanner(int index) => index >= 0 && index < m_Banners.Count ? m_Banners[index] : null;
}

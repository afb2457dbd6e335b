namespace Starveil.Social;

/// <summary>The banners that teams choose from. Teams keep the place in the list, so it only ever grows at its end.</summary>
public sealed class TeamBannersData
{
    public IReadOnlyList<IPicture> m_Banners { get; init; } = [];

    /// <summary>Null for a number without a banner.</summary>
    public IPicture? GetBanner(int index) => index >= 0 && index < m_Banners.Count ? m_Banners[index] : null;
}

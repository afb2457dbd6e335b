using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>The number of a jewel that exists outside the game, too. Other jewels have none.</summary>
public sealed class CollectibleTagHandler : Element
{
    private readonly Tag m_Number = new() { Tone = Palette.Calm };

    public CollectibleTagHandler() => Children = [m_Number];

    public void SetUp(JewelData jewel)
    {
        Active = jewel.IsCollectible();
        m_Number.Text = $"#{jewel.collectibleData?.number}";
    }
}

using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>The serial number of a jewel that also exists outside the game. Hidden for all other jewels.</summary>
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

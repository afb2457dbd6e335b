using Starveil.Jewels;
using Starveil.Ui;

namespace Starveil.Home;

/// <summary>The name of the jewel on the stand, and how much of it is finished.</summary>
public sealed class JewelPlate : Element
{
    private const float SecondsToFill = 0.5f;

    private readonly Label m_Name = new()
    {
        Style = TypeScale.Heading with { Size = 42 },
        Color = Palette.GoldLight,
        Overflow = TextOverflow.SHRINK,
        MaxLines = 1,
    };
    private readonly ProgressBar m_Progress = new() { Tone = Palette.Prize, Height = 44 };

    public JewelPlate() => Children =
    [
        new Plate
        {
            Corner = 40,
            Padding = new Edges(Space.M, 14, Space.M, 20),
            Children = [new Column { Justify = Justify.BETWEEN, Children = [m_Name, m_Progress] }],
        },
    ];

    /// <summary>Shows the current state of the jewel. If a step has been made since the last call, the bar fills up slowly.</summary>
    public void UpdateValue()
    {
        var jewels = PersistentManagers.Instance.m_JewelsManager;
        var (name, share) = ($"{jewels.m_ActiveJewelDef.m_LocalizedName}", jewels.GetActiveJewelShare());
        if (m_Name.Text == name && share > m_Progress.Value) m_Progress.RunTo(share, SecondsToFill).Play();
        else m_Progress.Value = share;
        (m_Name.Text, m_Progress.Text) = (name, $"{jewels.GetActiveJewelProgress()} / {jewels.GetActiveJewelMaxProgress()}");
    }
}

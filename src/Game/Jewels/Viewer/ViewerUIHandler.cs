namespace Starveil.Jewels;

/// <summary>What the viewer offers around a jewel.</summary>
public sealed class ViewerUIHandler : Element
{
    public enum ViewerMode { JEWEL = 0, CUSTOMIZATION = 1 }

    public ViewerMode m_Mode { get; private set; }

    /// <summary>The player takes a photograph, so nothing else is to be seen.</summary>
    public bool InScreenshotMode { get; private set; }

    /// <summary>Brings the buttons around the jewel in.</summary>
    public Sequence m_AdditionalUiIntro { get; }

    public ViewerUIHandler()
    {
        Active = false;
        m_AdditionalUiIntro = new Sequence(this).Append(this.FadeTo(1, 0.25f).From(0f));
    }
}

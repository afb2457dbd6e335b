namespace Starveil.Ui;

/// <summary>Put on a label, it tells how far a slider is, such as 3/5.</summary>
public sealed class StarsSliderText : Component
{
    public required SliderBase m_Slider { get; init; }

    public void UpdateSliderText() => ((Label)Owner).Text = $"{m_Slider.Value}/{m_Slider.Max}";
}

/// <summary>Put on a label, it shows the value that a slider tells in percent.</summary>
public sealed class UISliderTextUpdate : Component
{
    public void UpdateText(float value) => ((Label)Owner).Text = $"{value}%";
}

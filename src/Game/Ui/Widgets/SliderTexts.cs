namespace Starveil.Ui;

/// <summary>Shows the value of a slider and its maximum on a label, such as 3/5.</summary>
public sealed class StarsSliderText : Component
{
    public required SliderBase m_Slider { get; init; }

    public void UpdateSliderText() => ((Label)Owner).Text = $"{m_Slider.Value}/{m_Slider.Max}";
}

/// <summary>Shows the value of a slider on a label, in percent.</summary>
public sealed class UISliderTextUpdate : Component
{
    public void UpdateText(float value) => ((Label)Owner).Text = $"{value}%";
}

/*
 * Builds the fixed body of a popup that asks for a line of text: description, input field, hint
 * and alert on a paper, with one button at its foot. The elements are created once with the
 * instance, and the parameterless Setup gives them the texts that are the same for all questions.
 * Setup(Question) fills in the rest at every showing.
 */
namespace Starveil.Ui;

public sealed partial class PopupInputStringHandler
{
    // In the upper half, so that a keyboard fits below.
    private const float Middle = 700;

    private readonly PopupPaper m_Paper = new() { Anchors = Anchors.Point(0.5f, Middle / Canvas.HEIGHT), Gap = Space.S };
    private readonly Label m_DescriptionTextLabel = new() { Style = TypeScale.Body, Color = Palette.Ink, Margin = new Edges(Space.S, 0) };
    private readonly TextField m_InputField = new() { Name = "Input", Height = 116, Style = TypeScale.Body with { Size = 40 } };
    private readonly AlertMessage m_AlertMessage = new() { Name = "Complaint" };
    private readonly Label m_AskTextInfo = new() { Style = TypeScale.Label with { Weight = FontWeight.SEMI_BOLD }, Color = Palette.InkSoft };
    private readonly Button m_AcceptButton = new() { Name = "Accept" };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_AcceptButton.OnClick = OnAccept;
        // Submitting from the field goes through the button rather than calling OnAccept directly,
        // so both ways end in the same handler.
        m_InputField.OnSubmit = _ => m_AcceptButton.Click();
        // An error message has a reserved place, so that the popup does not change its size.
        m_Paper.Rows = [m_DescriptionTextLabel, m_InputField, m_AskTextInfo, new Element { Height = 44, Children = [m_AlertMessage] }];
        m_Paper.Foot = new PopupAnswers { Children = [m_AcceptButton] };
        return m_Paper;
    }

    protected internal override void Setup() => (m_AcceptButton.Text, m_AskTextInfo.Text) = (LocalizedTexts.Accept, LocalizedTexts.ThreeChar);
}

/*
 * Builds the content of the confirmation popups once, when PopupHandler.Make calls Layout; Setup
 * then refills the same elements at every showing.
 */
namespace Starveil.Ui;

public partial class PopupConfirmationHandler
{
    private protected readonly PopupPaper m_Paper = new() { Width = 860 };
    private protected readonly Label m_DescriptionTextLabel = new() { Style = TypeScale.Body, Color = Palette.Ink, Margin = Space.S };
    private readonly Button m_ConfirmButton = new() { Name = "Confirm" };
    private readonly Button m_CancelButton = new() { Name = "Cancel", Tone = Palette.Calm };
    private readonly PopupAnswers m_Answers = new();

    protected internal override Element? Layout(PopupHandler popup)
    {
        m_ConfirmButton.OnClick = Confirm;
        // Make sets ClosePopup only on a cross without OnClick, so this one runs Cancel and its
        // callback instead.
        m_CancelButton.OnClick = m_Paper.CloseButton.OnClick = Cancel;
        // PopupAnswers puts the last button on the right, or on top when they are stacked.
        m_Answers.Children = [m_CancelButton, m_ConfirmButton];
        m_Paper.Rows = [m_DescriptionTextLabel];
        m_Paper.Foot = m_Answers;
        return m_Paper;
    }
}

public sealed partial class PopupConfirmationWithImageHandler
{
    private readonly PictureElement m_Image = new() { Width = 260, Height = 280 };

    protected internal override Element? Layout(PopupHandler popup)
    {
        m_Paper.Rows = [m_Image];
        return base.Layout(popup);
    }
}

using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Makes sure that the player wants to leave the level, which costs a life.</summary>
[Popup(PopupManager.PopupType.QUIT_LEVEL, PopupManager.PopupMemoryMode.GAMEPLAY_ONLY)]
public sealed class PopupQuitLevelHandler : CustomPopupBehaviour
{
    private readonly PopupPaper m_Paper = new();
    private readonly Button m_QuitButton = new() { Name = "Quit", Tone = Palette.Calm };
    private readonly Button m_StayButton = new() { Name = "Stay" };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_QuitButton.OnClick = Confirm;
        m_StayButton.OnClick = popup.ClosePopup;
        m_Paper.Rows = [new Label { Text = LevelTexts.LosingLife, Style = TypeScale.Body, Color = Palette.Ink, Margin = Space.S }];
        m_Paper.Foot = new PopupAnswers { Children = [m_QuitButton, m_StayButton] };
        return m_Paper;
    }

    protected internal override void Setup()
    {
        m_Paper.Title = GameUtils.GameLogic.GetNextLevels().inEndlessLoop ? LocalizedTexts.TitleQuitEndless : LocalizedTexts.TitleQuit;
        (m_QuitButton.Text, m_StayButton.Text) = (LocalizedTexts.Quit, LevelTexts.Stay);
    }

    private void Confirm()
    {
        m_PopupHandler.ClosePopup();
        GameplayManagers.Instance.m_GameManager.QuitLevel();
    }
}

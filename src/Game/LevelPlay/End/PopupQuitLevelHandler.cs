/*
 * Asks for confirmation before a level is left. Layout wires the two answers, and Setup writes the
 * texts, which depend on whether the level is free and part of an endless loop. Staying merely
 * closes the popup, while Confirm treats the level as lost: it replaces this popup with
 * LEVEL_FAILED and stops the simulation.
 */
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Asks whether the player really wants to leave the level, which usually costs a life.</summary>
[Popup(PopupManager.PopupType.QUIT_LEVEL, PopupManager.PopupMemoryMode.GAMEPLAY_ONLY)]
public sealed class PopupQuitLevelHandler : CustomPopupBehaviour
{
    private readonly PopupPaper m_Paper = new();
    private readonly Label m_Price = new() { Style = TypeScale.Body, Color = Palette.Ink, Margin = Space.S };
    private readonly Button m_QuitButton = new() { Name = "Quit", Tone = Palette.Calm };
    private readonly Button m_StayButton = new() { Name = "Stay" };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_QuitButton.OnClick = Confirm;
        m_StayButton.OnClick = popup.ClosePopup;
        // The Stay button already closes the popup, so the paper's own button is hidden.
        m_Paper.CloseButton.Active = false;
        m_Paper.Rows = [m_Price];
        m_Paper.Foot = new PopupAnswers { Children = [m_QuitButton, m_StayButton] };
        return m_Paper;
    }

    protected internal override void Setup()
    {
        m_Paper.Title = GameUtils.GameLogic.GetNextLevels().inEndlessLoop ? LocalizedTexts.TitleQuitEndless : LocalizedTexts.TitleQuit;
        var isFree = GameUtils.GameLogic.m_LevelIsFree;
        m_Price.Text = isFree ? LevelTexts.LosingNoLife : LevelTexts.LeavingCosts;
        // A free level shows only the word; otherwise the lives icon and a 1 follow as the price.
        m_QuitButton.Text = LocalizedTexts.Quit + (isFree ? "" : " <size=85%><sprite name=font_icon_lives></size>1");
        m_StayButton.Text = LevelTexts.Stay;
    }

    private static void Confirm()
    {
        var managers = PersistentManagers.Instance;
        // The music stops first, so that the losing sound does not play over it.
        managers.m_AudioManager.StopBackgroundMusic(0);
        AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.LEVEL_LOST);
        managers.m_PopupManager.PopAndPushPopup(PopupManager.PopupType.LEVEL_FAILED);
        GameplayManagers.Instance.m_GameManager.m_SimulatorManager.StopSimulation();
    }
}

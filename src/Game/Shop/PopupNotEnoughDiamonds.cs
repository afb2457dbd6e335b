/*
 * Shows a number of diamonds next to a picture, a line of text on how to get more, and a button
 * that leads on to the next level. Layout puts the fields on the paper, and Show is what fills in
 * the title, number, colour and texts. Both public setters go through Show: one passes the
 * shortfall, the other the player's balance.
 */
using SkiaSharp;
using Starveil.App;
using Starveil.LevelPlay;
using Starveil.LevelVisuals;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Shop;

/// <summary>Explains how players earn diamonds, and leads to the next level. The opener chooses the title every time.</summary>
[Popup(PopupManager.PopupType.DIAMONDS, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupNotEnoughDiamonds : CustomPopupBehaviour
{
    private readonly PopupPaper m_Paper = new() { Width = 888 };
    private readonly Label m_DescriptionTextLabel = new() { Style = TypeScale.Body, Color = Palette.Ink, Margin = new Edges(Space.S, 0) };
    private readonly Label m_DiamondAmount = new() { Style = TypeScale.Display with { Size = 120 } };
    private readonly Button m_PlayButton = new() { Name = "Play", Width = 540, Height = 156, Style = TypeScale.Title };

    /// <summary>Sets the title for a player who cannot pay for a crafting step.</summary>
    /// <param name="missing">How many diamonds the player lacks.</param>
    public void SetNotEnoughDiamonds(int missing)
    {
        Show(LocalizedTexts.NotEnoughDiamonds, missing, Palette.Craft.Base);
        AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.NO_CURRENCY);
    }

    /// <summary>Sets the title for a player who wants to know where diamonds come from.</summary>
    public void SetEarnDiamonds() => Show(LocalizedTexts.EarnDiamonds, GameUtils.PlayerData.GetCurrentHardCurrency(), Palette.Ink);

    protected internal override Element Layout(PopupHandler popup)
    {
        m_PlayButton.OnClick = ShowPlayLevelPopup;
        var diamond = new PictureElement { Picture = new PiecePicture(Sprite.DIAMOND), Width = 250, Height = 250, Anchors = Anchors.Middle };
        m_Paper.Rows =
        [
            new Row
            {
                Gap = Space.L,
                Justify = Justify.CENTER,
                Children = [new ShowWindow { Corner = 165, Width = 330, Height = 330, Children = [diamond] }, m_DiamondAmount],
            },
            m_DescriptionTextLabel,
        ];
        m_Paper.Foot = m_PlayButton;
        return m_Paper;
    }

    private static void ShowPlayLevelPopup()
    {
        // Popups are closed before the next screen is asked for; in the other order, a popup
        // opened by ShowWhatComesNext would be closed at once.
        PersistentManagers.Instance.m_PopupManager.PopAllPopups();
        GameUtils.PlayerLocalState.m_LevelToLoad = -1;
        MenusScreenManager.Instance.ShowWhatComesNext();
    }

    private void Show(string title, int amount, SKColor color)
    {
        var next = GameUtils.GameLogic.GetNextLevels();
        // The text about completing levels needs both conditions: the player is not in the endless
        // loop, and the level has a data pack. Pack 0 counts, a negative result does not. In the
        // loop the pack is not looked up.
        var bringsDiamond = !next.inEndlessLoop && GameUtils.DataManager.GetLevelDataPack(next.playerLevel) >= 0;
        m_Paper.Title = title;
        m_DescriptionTextLabel.Text = bringsDiamond ? LocalizedTexts.CompleteLevels : ShopTexts.NightDiamonds;
        (m_DiamondAmount.Text, m_DiamondAmount.Color) = (TextFormatter.FormatNumber(amount), color);
        // Copied from the home screen's play button at this moment, so the two buttons read the
        // same; a later change there does not reach this one.
        m_PlayButton.Text = MenusScreenManager.Instance.m_HomeScreenController.m_PlayButtonHandler.Text;
    }
}

/*
 * Shows the picture, name and instructions of the chosen power-up in a panel that slides in from
 * above. PowerUpsManager calls Initialize when a power-up is selected and Hide when the selection
 * ends. The close button does not hide the panel itself: it cancels the power-up in the manager,
 * whose clean-up then calls Hide.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Explains how to use the power-up that has just been chosen.</summary>
public sealed class PowerUpInstructionsPanel : Element
{
    private readonly PictureElement m_Image = new() { Width = 192, Height = 198, AlignX = Align.START, Margin = new Edges(Space.L, 0, 0, 0) };
    private readonly Label m_Title = new() { Style = TypeScale.Heading with { Size = 54 }, Color = Palette.Ink, AlignX = Align.START };
    private readonly Label m_Instructions = new() { Style = TypeScale.Body, Color = Palette.Ink, AlignX = Align.START };
    private readonly Tween m_IntroAnimation;

    public PowerUpInstructionsPanel()
    {
        (Solid, Active) = (true, false);
        Children =
        [
            m_Image,
            new Column { Gap = 8, Justify = Justify.CENTER, Margin = new Edges(276, Space.S, 90, Space.S), Children = [m_Title, m_Instructions] },
            new RoundButton(Icons.Cross, 92)
            {
                Tone = Palette.Craft,
                Anchors = Anchors.TopRight,
                Position = new(-40, 46),
                OnClick = CloseInstructions,
            },
        ];
        // Made once and replayed at each showing. It starts 420 units above the resting place.
        m_IntroAnimation = this.MoveTo(Vector2.Zero, 0.32f).From(new Vector2(0, -420)).With(Ease.OUT_CUBIC);
    }

    public void Initialize(PowerUpController powerUp)
    {
        // The number of the enum value serves as the item id, so renumbering the power-up types
        // would fetch the wrong name, text and picture.
        var (id, assets) = ((int)powerUp.m_PowerUpType, GameUtils.DataManager.GetGenericAssets()!);
        m_Title.Text = assets.GetItemName(id, Global.ITEM_TYPE.GAMEPLAY_POWERUP);
        m_Instructions.Text = assets.GetItemAction(id, Global.ITEM_TYPE.GAMEPLAY_POWERUP);
        m_Image.Picture = assets.GetItemSprite(id, Global.ITEM_TYPE.GAMEPLAY_POWERUP);
        Active = true;
        // After an earlier showing the tween stands at its end, so it has to go back to the start
        // before it plays again.
        m_IntroAnimation.Rewind();
        m_IntroAnimation.Play();
    }

    public void Hide() => Active = false;

    /// <summary>Cancels the chosen power-up.</summary>
    public void CloseInstructions() => GameplayManagers.Instance.m_PowerUpsManager.UnsetActivePowerUp();

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Panel(area);
}

using System.Numerics;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>After a won level, the gold moves to the place of the goals, together with the other rewards.</summary>
public sealed partial class GameplayUIManager
{
    private Sequence? m_AnimationMoveGoldToCenter;

    /// <summary>Tells the player at once that they have won, before the board celebrates it.</summary>
    public void AnnounceWin() => m_WonAnimation.Play();

    /// <summary>Moves the gold of a won level to the centre of the top bar, where it continues to count.</summary>
    public IEnumerator PlayGoldRewardsToCenter()
    {
        const float seconds = 0.5f;
        ResetGoldRewards();
        m_AnimationMoveGoldToCenter = new Sequence(m_HudCanvas)
            .Append(m_CollectionGoalLayout.FadeTo(0, 0.2f))
            .Insert(0, m_ContainerBonusLevel.FadeTo(0, 0.2f))
            .Insert(0, Gold.MoveOverCanvasTo(m_GoldRoot.CanvasPosition, seconds).With(Ease.IN_OUT_BACK))
            .Insert(0, Gold.ScaleTo(1.4f, seconds).With(Ease.IN_OUT_BACK))
            .Insert(seconds, m_CanvasGroupRewards.FadeTo(1, 0.3f));
        yield return m_AnimationMoveGoldToCenter;
    }

    /// <summary>Puts the gold back beside the board.</summary>
    public void ResetGoldRewards()
    {
        m_AnimationMoveGoldToCenter?.Kill();
        (Gold.Position, Gold.Scale) = (Vector2.Zero, Vector2.One);
        m_CollectionGoalLayout.Alpha = m_ContainerBonusLevel.Alpha = 1;
        m_CanvasGroupRewards.Alpha = 0;
    }

    private void SetupEndOfMatchRewards()
    {
        var reward = GameUtils.GameLogic.GetWinPurchaseDef(Gameplay.GetCurrentLevel()!.d);
        Show(m_TextEndOfMatchCustomizationCurrency, Global.CURRENCY_TYPE.CUSTOMIZATION, LevelTexts.Lustre, amount => TextFormatter.FormatNumber(amount));
        Show(m_TextEndOfMatchWealth, Global.CURRENCY_TYPE.WEALTH, LevelTexts.Wealth, amount => TextFormatter.FormatWealth(amount));

        void Show(Label label, Global.CURRENCY_TYPE currency, string text, Func<int, string> format)
        {
            var item = reward?.GetItem(Global.ITEM_TYPE.CURRENCY, (int)currency);
            label.Active = item != null;
            if (item != null) label.Text = Texts.Fill(text, format(item.m_Amount));
        }
    }
}

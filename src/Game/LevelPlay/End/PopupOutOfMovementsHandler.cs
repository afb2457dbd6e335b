/*
 * Runs the offer of extra moves from its opening until play goes on or the level is lost. Setup
 * subscribes to OnMovesAdded, resets the state and fills in the offer. A payment leads through
 * PayAndContinue and that event to ContinuePlaying, which sets m_MovesAdded and closes the popup.
 * OnClose is the gate for closing: it refuses while ShowNextLostReward still has a card to turn,
 * and afterwards reports the loss and queues the LEVEL_FAILED popup.
 */
using System.Numerics;
using Starveil.Analytics;
using Starveil.LevelVisuals;
using Starveil.Menus;
using Starveil.Shop;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>
/// Offers more moves for coins when they have run out. A player who declines is shown, one after another, the things that they are about to lose.
/// </summary>
[Popup(PopupManager.PopupType.OUT_OF_MOVES, PopupManager.PopupMemoryMode.GAMEPLAY_ONLY)]
public sealed partial class PopupOutOfMovementsHandler : CustomPopupBehaviour
{
    /// <summary>
    /// Limits how often the card turns; the reward that Setup shows first is not counted.
    /// </summary>
    private const int m_LosingRewardsShowMax = 3;

    /// <summary>
    /// The order here is the order of showing. Setup shows the first entry without asking
    /// IsBeingLost, so its text has to suit a free level as well; later entries appear only if they
    /// would be lost. The texts are functions, so they are read at the time of showing.
    /// </summary>
    private static readonly LosingRewardHandler[] m_LosingRewards =
    [
        new(LosingRewardHandler.LosingRewardType.LIFE, Sprite.HEART, () => Rules.m_LevelIsFree ? LevelTexts.LosingNoLife : LevelTexts.LosingLife),
        new(LosingRewardHandler.LosingRewardType.MARIBELS_GIFT, Sprite.GIFT, () => LevelTexts.LosingPresent),
    ];

    private bool m_MovesAdded;
    private bool m_IsSwitchingReward;
    private int m_ShownRewardIndex;
    private int m_LostRewardsShown;

    private static GameLogicManager Rules => GameUtils.GameLogic;
    private static GameManager Game => GameplayManagers.Instance.m_GameManager;

    protected internal override void Setup()
    {
        // Removing the handler first keeps it subscribed once, even if Setup runs again without a
        // completed close.
        Rules.OnMovesAdded -= ContinuePlaying;
        Rules.OnMovesAdded += ContinuePlaying;
        AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.LEVEL_LOST);
        m_MovesAdded = m_IsSwitchingReward = false;
        m_ShownRewardIndex = m_LostRewardsShown = 0;
        m_Paper.Title = LevelTexts.OutOfMoves;
        m_SeeBoard.Reset();
        // A turn that was cut short could leave the card shrunken, so it is stopped and the full
        // size restored.
        m_LosingRewardPanel.KillTweens();
        m_LosingRewardPanel.Scale = Vector2.One;
        ShowReward(m_LosingRewards[0]);
        if (Rules.GetRetryPurchaseDef() is not { m_Source: { } source } offer) return;

        var moves = offer.GetItem(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.MOVES) is { } item
            ? Rules.GetExtraMovesFromPurchaseDefItem(item)
            : 0;
        m_ExtraMovesLabel.Moves = moves;
        m_KeepPlayingInfoText.Text = Texts.Fill(Rules.GetRetryValue() switch
        {
            2 => LevelTexts.KeepPlayingWithRocket,
            3 => LevelTexts.KeepPlayingWithRocketAndBomb,
            _ => LevelTexts.KeepPlaying,
        }, moves);
        m_Price.Text = $"{TextFormatter.FormatCoins((int)source.m_Price)}";
        // The second offer adds a rocket, the third one a bomb, too.
        (m_RocketImage.Active, m_BombImage.Active) = (Rules.GetRetryValue() is 2 or 3, Rules.GetRetryValue() == 3);
        m_ShopBattlepassHandler.Offer($"{Source}BP", m_Paper);
        m_ShopBattlepassHandler.SetupExplanationMoves(moves);
        TrackingService.SendGameTracking(
            GameTrackingRequest.BuyMovesView(Game.m_CurrentLevel!.LvlIdx, (int)source.m_Price, (int)source.m_CurrencyType));
    }

    protected internal override bool OnClose()
    {
        // Ignores attempts to close while the card turns, so that a quick second tap does not pass
        // over what it shows.
        if (m_IsSwitchingReward) return false;
        var goesOn = m_MovesAdded || Game.m_SimulatorManager.m_GameSimulator is { } game && game.HasMovesLeft();
        // Each declined close turns one card. With an enabled streak of level 1 and no INF_MARIBEL
        // buff, the first attempt turns the card from the life to the gift and the second one
        // closes the popup.
        if (!goesOn && ShowNextLostReward()) return false;
        // Reached only when the popup really closes; while it stays open, a purchase still needs
        // this handler.
        Rules.OnMovesAdded -= ContinuePlaying;
        if (goesOn) return true;
        Game.OnMovesNotAdded();
        PersistentManagers.Instance.m_PopupManager.EnqueuePopup(PopupManager.PopupType.LEVEL_FAILED);
        return true;
    }

    private void PayAndContinue()
    {
        // Once moves were added, a further tap must not pay again.
        if (m_IsSwitchingReward || m_MovesAdded) return;
        // On success the rules raise OnMovesAdded, which calls ContinuePlaying.
        if (!Rules.PurchaseRetry())
        {
            ShopPopupHandler.Open(Source, LocalizedTexts.NotEnoughCoins);
            return;
        }
        var gifts = MenusScreenManager.Instance.m_OneTimeRewardsController;
        gifts.IncreaseMovesBought();
        if (Rules.GetRetryValue() == 3) gifts.SecondMovesOfferBought();
    }

    private void ContinuePlaying()
    {
        if (m_MovesAdded) return;
        // Set before closing, so that OnClose takes this as going on and not as a loss.
        m_MovesAdded = true;
        Game.OnMovesAdded();
        m_PopupHandler.ClosePopup();
    }

    /// <summary>Turns the card to the next thing that the player would lose; false if there is nothing more to show.</summary>
    private bool ShowNextLostReward()
    {
        const float seconds = 0.25f;
        // From the last entry the search starts at the array's length, which is allowed and gives
        // -1.
        var next = Array.FindIndex(m_LosingRewards, m_ShownRewardIndex + 1, reward => reward.IsBeingLost());
        if (m_LostRewardsShown >= m_LosingRewardsShowMax || next < 0) return false;
        m_LostRewardsShown++;
        m_ShownRewardIndex = next;
        m_IsSwitchingReward = true;
        // The content changes at scale 0, where the swap cannot be seen. Both halves take 0.25 s,
        // so closing and paying are blocked for half a second.
        new Sequence(m_LosingRewardPanel)
            .Append(m_LosingRewardPanel.ScaleTo(0, seconds).With(Ease.IN_BACK))
            .AppendCall(() => ShowReward(m_LosingRewards[next]))
            .Append(m_LosingRewardPanel.ScaleTo(1, seconds).With(Ease.OUT_BACK))
            .OnFinished(() => m_IsSwitchingReward = false)
            .InRealTime()
            .Play();
        return true;
    }

    private void ShowReward(LosingRewardHandler reward) =>
        (m_LosingPicture.Picture, m_LosingText.Text) = (new PiecePicture(reward.Picture), reward.Text());
}

/*
 * Puts starting values straight into the stored properties, so the assignments to balances, wealth
 * and lives raise none of the change events that the announcing properties would.
 */
namespace Starveil.Rules;

/// <summary>What a player starts with.</summary>
public sealed partial class PlayerData
{
    private const int EmptyGallerySlots = 4;

    /// <summary>Turns the document into a new player's. Identity, times, test group, tasks, buffs and journal stay.</summary>
    public void ResetToDefault(int firstJewelId)
    {
        m_Playing = false;
        m_Streak = 0;
        m_DoubleDiscoCount = 0;
        m_Level = 1;

        m_SetProgressionStars = [];
        // -1 means that no reward has been claimed; 0 would read as a claimed amount.
        m_LastWealthRewardClaimed = -1;
        m_LastSocialPointsRewardClaimed = -1;
        dailyRewardAmount = 0;
        dailyRewardTime = DateTimeOffset.MinValue;

        m_Jewels = [];
        var firstJewel = new JewelData { defId = firstJewelId };
        AddJewel(firstJewel);
        m_CurrentJewel = firstJewel.GetAssetId();
        m_FavouriteJewels = [firstJewel.GetAssetId()];

        m_DailySocialPoints = [];
        m_UnlockedVisualElements = [];
        // Four nulls are four empty slots; with an empty list, HangGallery would have no first
        // slot to fill.
        m_GallerySlots = [.. new string?[EmptyGallerySlots]];
        // Zeroed after AddJewel, so the total starts at 0 whatever adding the jewel did to it.
        m_RealPlayerExtraWealth = 0;
        m_RealCollectionValue = 0;

        m_PreBoosters = [4, 4, 4];
        m_InfPreBoostersTimes = [0, 0, 0];
        m_PowerUps = [4, 4, 4, 4, 4];
        // One refill time belongs to each missing life, and lives are set to the full maximum
        // below, so none may remain.
        m_TimesTillNextTry = [];

        m_SubscribedBattlepass.Clear();
        m_SubscribedGenericEvents.Clear();
        m_SubscribedProgressivePurchase.Clear();

        m_InfLifesTime = 0;
        m_MenusTutorialFlags = 0;
        m_LastLuxeIncreaseSeen = -1;
        m_StoredTries = [];

        m_RealTries = Global.MAX_LIVES_DEFAULT;
        m_MaxLives = Global.MAX_LIVES_DEFAULT;
        m_RealSoftCurrency = 600;
        m_RealHardCurrency = 0;
        m_RealCustomizationCurrency = 300;
        m_RealAITickets = 2;

        m_Stats = new Stats();
        m_AvatarVisuals = new Profile.AvatarVisuals();
        m_Username = "";
        m_UsernameLower = "";
        m_UsernameChanged = false;
    }
}

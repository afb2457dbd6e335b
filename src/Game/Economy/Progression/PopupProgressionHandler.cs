using System.Numerics;
using Starveil.Menus;
using Starveil.Social;
using Starveil.Tutorials;
using Starveil.Ui;
using ProgressionSlotState = Starveil.Economy.ProgressionSlotHandler.ProgressionSlotState;

namespace Starveil.Economy;

/// <summary>
/// The track of the player's wealth or likes, with a reward at each mark. It also shows how far the player and their friends have come. Rewards can
/// only be claimed in order.
/// </summary>
[Popup(PopupManager.PopupType.PROGRESSION, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed partial class PopupProgressionHandler : CustomPopupBehaviour
{
    private readonly List<ProgressionSlotHandler> m_Slots = [];
    private readonly List<ProgressionSliderHandler> m_FriendSliders = [];
    private Routine? m_Friends;

    public enum ProgressionType { UNDEFINED = 0, WEALTH = 1, SOCIAL_POINTS = 2 }

    /// <summary>The track that is shown.</summary>
    public ProgressionType m_Type { get; private set; }

    private bool IsWealth => m_Type == ProgressionType.WEALTH;

    private static PersistentManagers Managers => PersistentManagers.Instance;

    /// <summary>Opens the popup with one of the two tracks.</summary>
    public static void Open(ProgressionType type) => Managers.StartRoutine(Managers.m_PopupManager.Show(PopupManager.PopupType.PROGRESSION, popup =>
    {
        var ways = popup.GetComponent<PopupProgressionHandler>()!;
        if (type == ProgressionType.WEALTH) ways.OnWealthProgressionClicked();
        else ways.OnSocialPointsProgressionClicked();
    }));

    public void OnWealthProgressionClicked() => ShowTrack(ProgressionType.WEALTH);
    public void OnSocialPointsProgressionClicked() => ShowTrack(ProgressionType.SOCIAL_POINTS);

    /// <summary>Updates the track after a reward has been claimed.</summary>
    public void Reload() => ShowTrack(m_Type);

    protected internal override bool OnClose()
    {
        m_Friends?.Stop();
        m_Type = ProgressionType.UNDEFINED;
        if (MenusScreenManager.Instance is not { } menus) return true;
        menus.m_HomeScreenController.m_CollectionValueTracker.SetupExclamation();
        menus.m_GalleryCreatorManager.SetupLikesButton();
        return true;
    }

    private void ShowTrack(ProgressionType type)
    {
        m_Type = type;
        var (player, data) = (GameUtils.PlayerData, GameUtils.DataManager);
        var (value, claimed, track, title) = IsWealth
            ? (player.GetTotalWealth(), player.m_LastWealthRewardClaimed, data.GetWealthProgressionData(), LocalizedTexts.MyWealth)
            : (player.m_Stats.m_SocialPoints, player.m_LastSocialPointsRewardClaimed, data.GetSocialPointsProgressionData(),
                LocalizedTexts.MyPopularity);
        if (track == null) return;
        m_HeaderTitle.Text = title;
        m_ImageBackground.IsWealth = IsWealth;
        var steps = track.m_Def.m_Rewards;
        m_Way.Height = HeightOfWay(steps.Length);
        SetupSlots(steps, value, claimed);
        m_Way.Add(m_Slider);
        m_Slider.Setup(steps, GameUtils.GetProfile(), IsWealth);
        m_Friends?.Stop();
        m_Friends = StartRoutine(SetupFriendSliders(steps));
        // The lesson compares the player with Corvin, who is missing here once they have removed him from their friends.
        if (!IsWealth && GameUtils.IsBuiltInFriend(MadeUpFriends.CORVIN))
            GameUtils.TryLaunchMenusTutorial(TutorialConfigMenus.TutorialTrigger.PROGRESSION_LIKES_OPEN, markDone: true);
    }

    /// <summary>Fills the cards of the rewards. Only the first unclaimed reward can be claimed, and only if its mark has been reached.</summary>
    private void SetupSlots(ProgressionDef.ProgressionData[] steps, int value, int lastClaimed)
    {
        ProgressionSlotHandler? target = null;
        var isNext = true;
        foreach (var (i, step) in steps.Index())
        {
            if (i == m_Slots.Count) m_Slots.Add(m_Way.Add(new ProgressionSlotHandler(this, i)));
            var isClaimed = step.m_Amount <= lastClaimed;
            var state = isClaimed ? ProgressionSlotState.CLAIMED
                : isNext && step.m_Amount <= value ? ProgressionSlotState.CLAIMABLE
                : ProgressionSlotState.LOCKED;
            m_Slots[i].Setup(step, IsWealth, state);
            if (state != ProgressionSlotState.LOCKED) target = m_Slots[i];
            isNext = isClaimed;
        }
        foreach (var (i, slot) in m_Slots.Index()) slot.Active = i < steps.Length;
        m_Scroll.Offset = target == null ? m_Scroll.MaxOffset : m_Scroll.OffsetOf(target);
    }

    /// <summary>Shows the friends that are known, and then those that the server knows.</summary>
    private IEnumerator SetupFriendSliders(ProgressionDef.ProgressionData[] steps)
    {
        var cache = Managers.m_GameCachesManager.m_FriendsManager;
        ShowFriends(steps, cache.Value);
        yield return cache.Refresh(forceRefresh: false);
        ShowFriends(steps, cache.Value);
    }

    private void ShowFriends(ProgressionDef.ProgressionData[] steps, List<Profile>? friends)
    {
        foreach (var slider in m_FriendSliders) slider.Active = false;
        if (friends == null) GameUtils.AddBuiltInFriends(friends = []);
        // Friends who have come furthest are first. Where several are close together, there is no room for all of their names.
        var lastNamed = float.PositiveInfinity;
        foreach (var (i, friend) in friends.OrderByDescending(friend => ProgressionSliderHandler.GetValue(friend, IsWealth)).Index())
        {
            if (i == m_FriendSliders.Count) m_FriendSliders.Add(m_Way.Add(new ProgressionSliderHandler(isOwn: false)));
            var slider = m_FriendSliders[i];
            slider.Active = true;
            slider.Setup(steps, friend, IsWealth);
            var hasRoom = lastNamed - slider.Steps > ProgressionSliderHandler.ROOM
                && MathF.Abs(slider.Steps - m_Slider.Steps) > ProgressionSliderHandler.ROOM;
            slider.IsNamed = hasRoom;
            if (hasRoom) lastNamed = slider.Steps;
        }
        // Puts the player in front of all friends.
        m_Way.Add(m_Slider);
    }
}

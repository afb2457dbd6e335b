using System.Numerics;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>Gives rewards and shows them to the player.</summary>
public static partial class GameUtils
{
    /// <summary>
    /// Gives the player a present that each account gets only once, and shows it. False if they have already had it, or if there is none.
    /// </summary>
    public static bool ClaimOneTimeReward(Global.ONE_TIME_REWARD_FLAG flag)
    {
        if (!PlayerData.CanClaimOneTimeReward(flag) || !GameLogic.ClaimOneTimeReward(flag, out var reward)) return false;
        var words = DataManager.GetOneTimeRewardsData()?.m_Rewards.GetValueOrDefault(flag);
        if (MenusScreenManager.Instance is { } menus)
        {
            PersistentManagers.Instance.StartRoutine(menus.ShowPendingReward($"{words?.m_Title}", $"{words?.m_Subtitle}", reward!.m_Items));
        }
        return true;
    }

    /// <summary>Lets a claimed reward float away from its place, if there are menus.</summary>
    /// <param name="position">On the canvas.</param>
    public static void PlayClaimFloatingAnimation(Vector2 position, IPicture? sprite, string text) =>
        MenusScreenManager.Instance?.PlayClaimFloatingAnimation(position, sprite, text);
}

using Starveil.Ui;

namespace Starveil.Social;

/// <summary>Asking the team for lives and likes, which the player can do once a day each.</summary>
public sealed partial class ChatController
{
    private static readonly TimeSpan Pause = TimeSpan.FromHours(24);

    /// <summary>Says when the player can ask again.</summary>
    public static string GetMessageForTimeUntilRequest(bool lives)
    {
        var left = NextRequest(lives) - GameClock.UtcNow;
        var time = left switch
        {
            { Hours: >= 1 } => Texts.Fill(LocalizedTexts.HoursAndMinutes, left.Hours, left.Minutes),
            { Minutes: < 1 } => Texts.Fill(LocalizedTexts.Seconds, left.Seconds),
            _ => Texts.Fill(LocalizedTexts.MinutesAndSeconds, left.Minutes, left.Seconds),
        };
        return Texts.Fill(lives ? LocalizedTexts.WaitUntilLifes : LocalizedTexts.WaitUntilLikes, time);
    }

    private static DateTimeOffset NextRequest(bool lives) =>
        (lives ? GameUtils.PlayerData.lastTeamLivesRequestTime : GameUtils.PlayerData.lastTeamLikesRequestTime) + Pause;
}

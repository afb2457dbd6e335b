using static Starveil.Net.Area;
using static Starveil.Net.ResponseCode;

namespace Starveil.Net;

/// <summary>The player's name, and the profiles of all players.</summary>
public static partial class PlayerRequests
{
    extension(PlayerApi)
    {
        /// <summary>Changes the player's name. On success, the document is updated and saved before the callback is called.</summary>
        public static IEnumerator ChangeUsername(string username, Action<ResponseCode, string> callback)
        {
            return Tell(response => Server.PutWithBody(response, new UsernameRequest(username), "players/self/username"), callback,
                Says((BAD_REQUEST, ApiTexts.InvalidName), (CONFLICT, Ui.LocalizedTexts.NameInUse), (FORBIDDEN, ApiTexts.NameOfAccount)),
                onSuccess: Keep);

            void Keep()
            {
                GameUtils.PlayerData.SetName(username);
                GameUtils.GameLogic.Save();
            }
        }

        /// <summary>Requests a player's public profile.</summary>
        public static IEnumerator GetProfile(string userId, Action<ResponseCode, Profile?, string> callback) =>
            Ask<Profile>(response => Server.Get(response, $"players/{Escape(userId)}/profile"), callback, CredentialsRefusal, onSuccess: MarkOwn);

        /// <summary>Requests the public profiles of several players at once.</summary>
        public static IEnumerator GetProfiles(IEnumerable<string> userIds, Action<ResponseCode, List<Profile>?, string> callback)
        {
            var path = "players/profiles?" + string.Join('&', userIds.Select(id => $"userIds={Escape(id)}"));
            return Ask<List<Profile>>(
                response => Server.Get(response, path), callback, CredentialsRefusal, onSuccess: profiles => profiles?.ForEach(MarkOwn));
        }
    }

    private static void MarkOwn(Profile? profile) => profile?.isPlayer = profile.uId == GameUtils.PlayerData.id;

    private static (ResponseCode, string)? CredentialsRefusal(ResponseCode code) => code switch
    {
        BAD_REQUEST => (code, ApiTexts.Credentials),
        FORBIDDEN => (UNVERIFIED_EMAIL, ""),
        _ => null,
    };
}

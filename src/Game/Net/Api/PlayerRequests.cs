using Starveil.Ui;
using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>The player on the game server.</summary>
public static partial class PlayerRequests
{
    extension(PlayerApi)
    {
        /// <summary>Gives the player another name, which his document has when this calls back with success.</summary>
        public static IEnumerator ChangeUsername(string username, Action<ResponseCode, string> callback)
        {
            return Tell(response => Server.PutWithBody(response, new UsernameRequest(username), "players/self/username"), Take, Refusal);

            void Take(ResponseCode code, string message)
            {
                if (code == ResponseCode.SUCCESS) GameUtils.PlayerData.SetName(username);
                callback(code, message);
            }

            static (ResponseCode, string)? Refusal(ResponseCode code) => code switch
            {
                ResponseCode.BAD_REQUEST => (code, "Invalid username"),
                ResponseCode.CONFLICT => (code, LocalizedTexts.NameInUse),
                ResponseCode.FORBIDDEN => (code, "Velk users cannot change their username."),
                _ => null,
            };
        }

        /// <summary>What the server has for the player.</summary>
        public static IEnumerator GetRewards(Action<ResponseCode, List<PlayerData.PendingServerEvents>?, string> callback) =>
            Ask<List<PlayerData.PendingServerEvents>>(response =>
            {
                Server.SetOneShotHeader("Language", Localization.CurrentCode);
                return Server.Get(response, "players/self/rewards");
            }, callback);

        /// <summary>What a player shows of himself.</summary>
        public static IEnumerator GetProfile(string userId, Action<ResponseCode, Profile?, string> callback)
        {
            return Ask<Profile>(response => Server.Get(response, $"players/{Escape(userId)}/profile"), Take, CredentialsRefusal);

            void Take(ResponseCode code, Profile? profile, string message)
            {
                profile?.isPlayer = profile.uId == GameUtils.PlayerData.id;
                callback(code, profile, message);
            }
        }
    }

    private static (ResponseCode, string)? CredentialsRefusal(ResponseCode code) => code switch
    {
        ResponseCode.BAD_REQUEST => (code, "Credentials error"),
        ResponseCode.FORBIDDEN => (ResponseCode.UNVERIFIED_EMAIL, ""),
        _ => null,
    };
}

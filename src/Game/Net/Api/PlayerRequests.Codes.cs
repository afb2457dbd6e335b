using Starveil.Ui;
using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>Gift codes.</summary>
public static partial class PlayerRequests
{
    extension(PlayerApi)
    {
        /// <summary>Takes a code as the player has typed it, and hands over what it brings.</summary>
        public static IEnumerator RedeemPromoCode(string code, Action<ResponseCode, PlayerData.PendingServerEvents?, string> callback) =>
            Ask<PlayerData.PendingServerEvents>(response => Server.Put(response, $"players/self/promo-code?code={Escape(code)}"), callback, answer => answer switch
            {
                ResponseCode.BAD_REQUEST or ResponseCode.NOT_FOUND or ResponseCode.CONFLICT or ResponseCode.FORBIDDEN => (answer, LocalizedTexts.ReedemError),
                _ => null,
            });
    }
}

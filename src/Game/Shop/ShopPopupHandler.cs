using Starveil.App;
using Starveil.Ui;

namespace Starveil.Shop;

/// <summary>The way into the shop, which sells coins for real money and so needs the server.</summary>
public static class ShopPopupHandler
{
    /// <param name="source">From where the player comes, for our statistics.</param>
    /// <param name="reason">What the player was told they are missing, if that brings them here.</param>
    public static void Open(string source, string? reason = null)
    {
        Log.Info($"[ShopPopupHandler] {source}");
        var answer = PersistentManagers.Instance.IsOnline() ? LocalizedTexts.ComingSoonDesc : LocalizedTexts.OnlineRequired;
        GameUtils.ShowToast(reason == null ? answer : $"{reason}\n{answer}");
    }
}

using Starveil.Ui;

namespace Starveil.Social;

public sealed class PopupTeamInfoHandler : CustomPopupBehaviour
{
    public static void Open(string teamId) { }
    public static void OpenInPlace(string teamId) { }
}

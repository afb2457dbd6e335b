using SkiaSharp;
using Starveil.Content;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>A link to a page outside the game. It is visible if the server has provided the address.</summary>
public sealed class SocialMediaEntryController : ListRow
{
    private readonly UrlId m_Url;

    public SocialMediaEntryController(SKPath icon, UrlId url) : base(icon) => (m_Url, OnClick) = (url, OnVisitButtonClicked);

    public void SetUp(string text) => (Text, Active) = (text, GameUtils.DataManager.GetURL(m_Url) != null);

    private void OnVisitButtonClicked()
    {
        if (GameUtils.DataManager.GetURL(m_Url) is { } address) World!.Device.OpenAddress(address);
    }
}

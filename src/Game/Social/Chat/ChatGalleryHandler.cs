using Starveil.Gallery;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>A member's request for likes, with their gallery to visit and to like.</summary>
public sealed class ChatGalleryHandler : ChatBubble
{
    private readonly GallerySlotHandler m_GallerySlot = new(isWide: true);

    public ChatGalleryHandler(TeamApi.TeamEvent entry) : base(entry, LocalizedTexts.RequestLikesMsg) => Content.Add(m_GallerySlot);

    protected override void OnProfileLoaded(Profile? profile)
    {
        base.OnProfileLoaded(profile);
        if (profile != null) m_GallerySlot.Setup(profile, GallerySlotHandler.GallerySource.TEAM);
    }
}

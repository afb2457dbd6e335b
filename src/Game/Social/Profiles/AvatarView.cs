using Starveil.Content;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>A player's portrait in its frame.</summary>
public sealed class AvatarView : Element
{
    // The picture lies a little below the rim of its frame.
    private const float Inset = 0.12f, Roundness = 0.18f;

    private readonly PictureElement m_AvatarImage = new(), m_AvatarFrameImage = new();
    private Profile? m_Profile;

    public AvatarView(float size)
    {
        (Name, Width, Height) = ("Avatar", size, size);
        Children =
        [
            new Element { Clip = true, ClipRadius = size * Roundness, Margin = size * Inset, Children = [m_AvatarImage] },
            m_AvatarFrameImage,
        ];
    }

    /// <summary>Shows the portrait that a player has chosen or uploaded, or else the default portrait.</summary>
    public void Setup(Profile? profile)
    {
        // Clears the portrait of the previous player.
        Setup(0, 0);
        m_Profile = profile;
        if (profile?.visuals is not { } visuals) return;
        ExternalImageLoader.SetProfileAvatar(profile, m_AvatarImage);
        SetFrame(GameUtils.DataManager.GetFrameData(visuals.GetFrameId()));
        m_AvatarImage.Picture?.Prepare();
    }

    /// <summary>Shows a portrait and a frame from the catalogue. An unknown id leaves the picture as it is.</summary>
    public void Setup(int avatarId, int frameId)
    {
        m_Profile = null;
        SetAvatar(GameUtils.DataManager.GetAvatarData(avatarId));
        SetFrame(GameUtils.DataManager.GetFrameData(frameId));
    }

    public void SetAvatar(AvatarDataDef? avatar)
    {
        if (avatar != null) m_AvatarImage.Picture = avatar.m_Sprite;
    }

    public void SetFrame(FrameDataDef? frame)
    {
        if (frame != null) m_AvatarFrameImage.Picture = frame.m_Sprite;
    }

    /// <summary>Shows an uploaded portrait.</summary>
    public void SetUrlImage(string userId, DateTimeOffset updateTime, string url) =>
        ExternalImageLoader.SetExternalAvatar(userId, updateTime, url, m_AvatarImage);

    /// <summary>Opens the profile of the player who is shown. Call this from <c>OnTap</c> where a tap should lead there.</summary>
    public void OpenViewProfilePopup() => PopupViewProfileHandler.Open(m_Profile);
}

namespace Starveil.Rules;

/// <summary>The player's name, look and gallery slots.</summary>
public sealed partial class PlayerData
{
    public void SetName(string newName)
    {
        m_Username = newName;
        m_UsernameLower = newName.ToLowerInvariant();
        m_UsernameChanged = true;
        OnProfileDataChanged?.Invoke(new Profile(this, isPlayer: true));
    }

    public void SetAvatarVisuals(Profile.AvatarVisuals avatarVisuals)
    {
        m_AvatarVisuals = avatarVisuals;
        OnProfileDataChanged?.Invoke(new Profile(this, isPlayer: true));
    }

    public void AddVisualElement(VisualElement element)
    {
        m_UnlockedVisualElements.Add(element);
        OnVisualElementAdded?.Invoke(element);
    }

    /// <summary>Removes an element that the player only had for an event. If it is the avatar in use, the player gets the default one.</summary>
    public void RemoveVisualElement(VisualElement element)
    {
        m_UnlockedVisualElements.RemoveAll(owned =>
            owned.m_EventId == element.m_EventId && owned.m_Type == element.m_Type && owned.m_Id == element.m_Id);
        if (m_AvatarVisuals.m_ImageId == element.m_Id) m_AvatarVisuals.m_ImageId = 0;
    }

    /// <summary>
    /// Sets the gallery entrance that visitors see. A premade one also goes into the first slot, unless there is a generated one in it.
    /// </summary>
    public void HangGallery(string galleryId)
    {
        m_AvatarVisuals.m_GalleryId = galleryId;
        if (m_GallerySlots.Count > 0 && !m_GallerySlots.Contains(galleryId) && !Profile.AvatarVisuals.IsGeneratedGallery(m_GallerySlots[0]))
            m_GallerySlots[0] = galleryId;
    }

    public void AddGallerySlot(int amount) => m_GallerySlots.AddRange(Enumerable.Repeat<string?>(null, Math.Max(0, amount)));
}

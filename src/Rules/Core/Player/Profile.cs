using VisualType = Starveil.Rules.PlayerData.VisualElement.VisualType;

namespace Starveil.Rules;

/// <summary>What other players see of a player, and what their own profile screen shows.</summary>
public sealed class Profile
{
    public string? uId { get; set; }
    public string? name { get; set; }

    /// <summary>This is the player's own profile.</summary>
    public bool isPlayer { get; set; }
    public int level { get; set; }
    public int colValue { get; set; }
    public string? teamId { get; set; }
    public string? teamName { get; set; }
    public AvatarVisuals? visuals { get; set; }
    public PlayerData.Stats? stats { get; set; }
    public DateTimeOffset startDate { get; set; }
    public List<JewelData>? favouriteJewels { get; set; }

    /// <summary>An empty profile, to be read into.</summary>
    public Profile()
    {
    }

    /// <summary>
    /// Creates the profile for a document. It shares the document's statistics and look. Elements from events that have ended are removed from the
    /// look first.
    /// </summary>
    public Profile(PlayerData player, bool isPlayer)
    {
        uId = player.id;
        name = player.m_Username;
        this.isPlayer = isPlayer;
        level = player.m_Level;
        colValue = player.m_RealCollectionValue;
        teamId = player.m_CurrentTeamId;
        teamName = player.m_CurrentTeamName;
        stats = player.m_Stats;
        startDate = player.creationTime;
        favouriteJewels = [.. player.m_FavouriteJewels.Select(player.GetJewelData).OfType<JewelData>()];

        visuals = player.m_AvatarVisuals;
        visuals.m_TemporalImageId = GetTemporalVisualId(player, VisualType.AVATAR, visuals.m_TemporalImageId);
        visuals.m_TemporalFrameId = GetTemporalVisualId(player, VisualType.FRAME, visuals.m_TemporalFrameId);
        visuals.m_TemporalColorId = GetTemporalVisualId(player, VisualType.THEME, visuals.m_TemporalColorId);
    }

    /// <summary>The id of an element worn for an event while that event's battle pass runs, else -1.</summary>
    public static int GetTemporalVisualId(PlayerData player, VisualType visualType, int id)
    {
        bool wearable = player.m_UnlockedVisualElements.Any(element =>
            element.m_Id == id && element.m_Type == visualType && player.IsBattlePassRunning(element.m_EventId));
        return wearable ? id : -1;
    }

    /// <summary>A made-up player who joined two weeks ago and has done nothing yet.</summary>
    public static Profile CreateFakeProfile(string id, string name, int level, int wealth, int imageId) => new()
    {
        uId = id,
        name = name,
        level = level,
        colValue = wealth,
        visuals = new AvatarVisuals { m_ImageId = imageId },
        stats = new PlayerData.Stats(),
        startDate = GameClock.UtcNow.AddDays(-14),
        favouriteJewels = [],
    };

    /// <summary>Visitors can enter the player's gallery: it is unlocked and shows at least one finished jewel of their own.</summary>
    public bool HasOpenGallery() => level >= Global.GALLERY_UNLOCK_LEVEL
        && favouriteJewels?.Any(jewel => !jewel.IsCollectible() && jewel.IsCompleted()) == true;

    /// <summary>A player's look: picture, frame, colours and gallery entrance.</summary>
    public sealed class AvatarVisuals
    {
        public const string PREMADE_GALLERY_PREFIX = "premade_";

        private const int None = -1;

        /// <summary>The chosen avatar; 0 is the default one and -1 an uploaded picture.</summary>
        public int m_ImageId { get; set; }
        public int m_FrameId { get; set; }
        public int m_ColorId { get; set; }

        // Worn while an event runs, -1 for nothing.
        public int m_TemporalImageId { get; set; } = None;
        public int m_TemporalFrameId { get; set; } = None;
        public int m_TemporalColorId { get; set; } = None;

        /// <summary>The gallery's entrance: "premade_" with its number, or the id of a generated one.</summary>
        public string? m_GalleryId { get; set; }
        public bool m_IsGeneratedGalleryId { get; set; }
        public string? m_ImageUrl { get; set; }
        public DateTimeOffset m_ImageUrlUpdateTime { get; set; }

        public AvatarVisuals()
        {
        }

        public AvatarVisuals(AvatarVisuals value)
        {
            m_ImageId = value.m_ImageId;
            m_FrameId = value.m_FrameId;
            m_ColorId = value.m_ColorId;
            m_TemporalImageId = value.m_TemporalImageId;
            m_TemporalFrameId = value.m_TemporalFrameId;
            m_TemporalColorId = value.m_TemporalColorId;
            m_GalleryId = value.m_GalleryId;
            m_IsGeneratedGalleryId = value.m_IsGeneratedGalleryId;
            m_ImageUrl = value.m_ImageUrl;
            m_ImageUrlUpdateTime = value.m_ImageUrlUpdateTime;
        }

        public int GetAvatarId() => m_TemporalImageId >= 0 ? m_TemporalImageId : m_ImageId;

        public int GetFrameId() => m_TemporalFrameId >= 0 ? m_TemporalFrameId : m_FrameId;

        public int GetThemeId() => m_TemporalColorId >= 0 ? m_TemporalColorId : m_ColorId;

        public bool AvatarIsDefault() => m_ImageId == 0;

        public bool AvatarIsUrl() => m_ImageId == -1 && !string.IsNullOrEmpty(m_ImageUrl);

        public bool HasGeneratedGalleryEquipped() => IsGeneratedGallery(m_GalleryId);

        public static bool IsGeneratedGallery(string? galleryId) =>
            !string.IsNullOrEmpty(galleryId) && !galleryId.StartsWith(PREMADE_GALLERY_PREFIX, StringComparison.Ordinal);

        public static string GetPremadeGalleryId(int entranceIdx) => $"{PREMADE_GALLERY_PREFIX}{entranceIdx}";

        /// <summary>Whether the entrance is a premade one, and its number (0 when the id doesn't hold a number).</summary>
        public static bool IsPremadeGallery(string? galleryId, out int entranceIdx)
        {
            entranceIdx = 0;
            if (string.IsNullOrEmpty(galleryId) || IsGeneratedGallery(galleryId)) return false;

            _ = int.TryParse(galleryId.AsSpan(PREMADE_GALLERY_PREFIX.Length), out entranceIdx);
            return true;
        }
    }
}

/// <summary>A collectible that the server notes in the player's document; no rule reads it.</summary>
public sealed class POLCollectible
{
    public string? id { get; set; }
    public string? setId { get; set; }
}

using SkiaSharp;
using Starveil.LevelVisuals;

namespace Starveil.App;

/// <summary>
/// Covers the screen with a picture and a progress bar while the scene or a level loads. On the way back from a level, there is a curtain instead.
/// </summary>
public sealed class LoadingScreenManager : Manager
{
    private const int InFront = 1000;

    // Seconds.
    private const float FadeTime = 0.2f, CrossFadeOfMusic = 2;

    private readonly LoadingPicture m_Welcome = new(LoadingArt.Welcome);
    private readonly LoadingPicture m_Tray = new(canvas => LoadingArt.Tray(canvas, PieceAtlas.Current));
    private readonly PictureElement m_PlaceOfLevel = new();
    private readonly Cover m_Cover = new();
    private readonly Canvas m_Fader;

    public LoadingScreenManager() =>
        m_Fader = new Canvas { Name = "Loading", Order = InFront, Solid = true, Active = false, Children = [m_PlaceOfLevel, m_Cover, m_Slider] };

    public LoadingBar m_Slider { get; } = new();

    /// <summary>Whether the loading screen is visible, even if it is just fading in or out.</summary>
    public bool IsCovering => m_Fader.Active;

    protected override string TimeLabel => "05_LoadingScreen";

    public override void Initialize()
    {
        BeginInitialization();
        FinishInitialization();
    }

    /// <summary>Covers the start of the program, without fading in.</summary>
    public void ShowBoot() => Show(LoadingPicture.Boot);

    /// <summary>Shows new players whom they will meet. Replaces the first picture, because the first start takes longer than others.</summary>
    public void ShowWelcome() => Show(m_Welcome);

    /// <summary>Starts painting what covers the way into a level.</summary>
    public void PrepareNextLevel() => m_Tray.Prepare();

    /// <summary>Fades in over the menus before they are rebuilt or a level replaces them.</summary>
    public IEnumerator StartLoading()
    {
        GameUtils.DataManager.GetGameplayBackgroundData()?.ApplyBackground(GameUtils.PlayerData?.m_Level ?? 0, m_PlaceOfLevel, translucent: false);
        Show(m_Tray);
        yield return m_Fader.FadeTo(1, FadeTime).From(0f).With(Ease.LINEAR);
    }

    /// <summary>Uncovers the menus and starts their music. New players go straight into the first level, so they hear that music.</summary>
    public IEnumerator EndLoading()
    {
        var music = GameUtils.PlayerData.m_Level == 1 ? AudioManager.BackgroundMusicId.GAMEPLAY : AudioManager.BackgroundMusicId.MENU;
        PersistentManagers.Instance.m_AudioManager.PlayBackgroundMusic(music, CrossFadeOfMusic);
        yield return Uncover();
    }

    /// <summary>Fades the loading screen out.</summary>
    public IEnumerator Uncover()
    {
        // Free the memory that loading has used. Later, this would hold up the game.
        Memory.ReleaseUnused();
        yield return m_Fader.FadeTo(0, FadeTime).With(Ease.LINEAR);
        m_Fader.Active = false;
    }

    protected override void OnCreated() => Owner.Add(m_Fader);

    /// <summary>While a popup asks the player something, nothing loads.</summary>
    protected override void OnUpdate() => World.Display.IsLoading = IsCovering && !PersistentManagers.Instance.m_PopupManager.HasAnyPopup();

    private void Show(LoadingPicture picture)
    {
        m_Cover.Picture = picture;
        m_PlaceOfLevel.Active = picture == m_Tray;
        m_Fader.Active = true;
        m_Fader.Alpha = 1;
    }

    private sealed class Cover : Element
    {
        public LoadingPicture? Picture { get; set; }

        protected override void PaintFrame(SKCanvas canvas, SKRect area) => Picture?.Draw(canvas);
    }
}

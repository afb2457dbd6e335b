using SkiaSharp;
using Starveil.Content;
using Starveil.Entrances;
using Starveil.Ui;

namespace Starveil.Gallery;

/// <summary>
/// A button for one entrance of the gallery: a premade one, or a slot for one of the player's own pictures, which may be empty or still locked.
/// </summary>
public sealed class GalleryCreatorButtonHandler : PressableButton
{
    /// <summary>What a tap on the button chooses.</summary>
    public enum CreatorButtonMode
    {
        /// <summary>The first entrance of the gallery.</summary>
        TUTORIAL = 0,

        /// <summary>The picture at the entrance, one of the player's own.</summary>
        CHOOSE_GALLERY = 1,

        /// <summary>The slot for a new picture.</summary>
        SAVE_RESULT = 2,
    }

    private const float Corner = 36, Rim = 5, ChosenRim = 9;

    private readonly PictureElement m_Image = new();
    private readonly Element m_Window, m_Dusk = new Dusk(150) { Active = false };

    private readonly Label m_Name = new()
    {
        Style = TypeScale.Label,
        Color = Palette.GoldLight,
        Finish = TextFinish.Edge(Palette.Night),
        AlignY = Align.END,
        Margin = new Edges(8, 0, 8, 22),
    };

    private readonly Sign m_ContainerSelected = new(Icons.Check, Palette.Go, 72)
    {
        Anchors = Anchors.TopRight,
        Position = new(-22, 22),
        Active = false,
    };

    private readonly Glyph m_ContainerEmpty = new(Icons.Gallery, 74) { Anchors = Anchors.Middle, Color = Palette.InkSoft.Fade(0.7) };
    private readonly Glyph m_ContainerLocked = new(Icons.Lock, 74) { Anchors = Anchors.Middle, Color = Palette.InkSoft.Fade(0.7), Active = false };
    private GalleryCreatorManager? m_Manager;

    public GalleryCreatorButtonHandler() =>
        Children =
        [
            m_Window = new Element { Clip = true, ClipRadius = Corner - Rim, Margin = Rim, Active = false, Children = [m_Image, m_Dusk, m_Name] },
            m_ContainerEmpty, m_ContainerLocked, m_ContainerSelected,
        ];

    /// <summary>The number of the premade entrance or of the slot.</summary>
    public int m_Index { get; private set; }

    /// <summary>Whether the slot is locked, so that a tap does nothing.</summary>
    public bool IsLocked { get; private set; }

    public CreatorButtonMode m_Mode { get; private set; } = CreatorButtonMode.CHOOSE_GALLERY;

    /// <summary>Shows a slot that the player does not have yet.</summary>
    public void SetupLocked()
    {
        (IsLocked, m_Mode) = (true, CreatorButtonMode.CHOOSE_GALLERY);
        Show(picture: false);
    }

    public void SetupEmpty(GalleryCreatorManager screen, int index, CreatorButtonMode mode)
    {
        Setup(screen, index, mode);
        Show(picture: false);
        SetSelected(false);
    }

    /// <param name="isFirstEntrance">Whether the picture is offered for the first entrance. Otherwise it is in one of the player's slots.</param>
    public void SetupPredefined(GalleryCreatorManager screen, int index, CaskelData<IPicture> picture, bool isSelected, bool isFirstEntrance)
    {
        Setup(screen, index, isFirstEntrance ? CreatorButtonMode.TUTORIAL : CreatorButtonMode.CHOOSE_GALLERY);
        Show(picture: true);
        SetSelected(isSelected);
        m_Name.Text = isFirstEntrance ? GalleryTexts.NameOf(EntranceArtist.Premade[index]) : "";
        m_Dusk.Active = isFirstEntrance;
        picture.Load(m_Image.ShowMeanwhile(screen.m_SpriteGalleryLoading));
    }

    /// <param name="load">Shows the picture.</param>
    public void SetupAI(GalleryCreatorManager screen, int index, bool isSelected, Action<PictureElement> load) =>
        SetupPainted(screen, index, isSelected, load, CreatorButtonMode.CHOOSE_GALLERY);

    /// <summary>Shows a picture that the new one may replace.</summary>
    public void SetupConfirmSave(GalleryCreatorManager screen, int index, bool isSelected, Action<PictureElement> load) =>
        SetupPainted(screen, index, isSelected, load, CreatorButtonMode.SAVE_RESULT);

    public void SetSelected(bool isSelected)
    {
        if (m_ContainerSelected.Active == isSelected) return;
        m_ContainerSelected.Active = isSelected;
        m_Window.Margin = isSelected ? ChosenRim : Rim;
        Repaint();
    }

    protected override void Clicked()
    {
        if (IsLocked) return;
        base.Clicked();
        switch (m_Mode)
        {
            case CreatorButtonMode.TUTORIAL: m_Manager!.OnPredefinedButtonClicked(m_Index); break;
            case CreatorButtonMode.CHOOSE_GALLERY: m_Manager!.OnAiButtonClicked(m_Index); break;
            case CreatorButtonMode.SAVE_RESULT: m_Manager!.OnGalleryToReplaceChosen(m_Index); break;
        }
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        if (!m_Window.Active)
        {
            canvas.Inset(area, Corner + 4);
            canvas.Dashes(area, Corner, m_ContainerSelected.Active ? Palette.Go.Base : Palette.GoldDeep.Fade(0.5));
            return;
        }
        if (m_ContainerSelected.Active) canvas.Halo(area, Corner);
        canvas.Shadow(area, Corner, 10, 12, 0.5);
        if (m_ContainerSelected.Active) canvas.Round(area, Corner, Palette.Go.Light, Palette.Go.Base);
        else canvas.Round(area, Corner, Palette.GoldLight, Palette.GoldShade, Palette.Bronze);
    }

    private void SetupPainted(GalleryCreatorManager screen, int index, bool isSelected, Action<PictureElement> load, CreatorButtonMode mode)
    {
        Setup(screen, index, mode);
        Show(picture: true);
        SetSelected(isSelected);
        load(m_Image);
    }

    private void Setup(GalleryCreatorManager screen, int index, CreatorButtonMode mode) =>
        (m_Manager, m_Index, m_Mode, IsLocked) = (screen, index, mode, false);

    private void Show(bool picture)
    {
        (m_Window.Active, m_ContainerEmpty.Active, m_ContainerLocked.Active) = (picture, !picture && !IsLocked, IsLocked);
        Repaint();
    }
}

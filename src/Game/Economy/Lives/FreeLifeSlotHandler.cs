using SkiaSharp;
using Starveil.Menus;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.Economy;

/// <summary>One life that the player can take, and the teammate who has given it.</summary>
internal sealed class FreeLifeSlotHandler : Element
{
    private readonly AvatarView m_Avatar = new(118);
    private readonly Label m_UsernameLabel = new()
    {
        Style = TypeScale.Caption with { Weight = FontWeight.BOLD },
        Color = Palette.Ink,
        Overflow = TextOverflow.SHRINK,
    };
    private readonly Button m_AddButton = new() { Name = "Add", Height = 94, Style = TypeScale.Number };

    public FreeLifeSlotHandler()
    {
        Height = 176;
        m_AddButton.Add(m_CurrencySpawner);
        m_AddButton.OnClick = () => OnAddClicked?.Invoke(this);
        m_Avatar.OnTap = _ =>
        {
            // The profile leads to the player's gallery, which cannot be visited from a level.
            if (GameMenusManager.Instance is not { IsInGameplay: true }) m_Avatar.OpenViewProfilePopup();
        };
        var right = new Column { Grow = 1, Gap = 8, Justify = Justify.CENTER, Children = [m_UsernameLabel, m_AddButton] };
        Children = [new Row { Gap = 12, Margin = new Edges(22, 8, 18, 8), Children = [m_Avatar, right] }];
    }

    public Action<FreeLifeSlotHandler>? OnAddClicked { get; set; }

    /// <summary>The place from which the life flies to the counter.</summary>
    public CurrencySpawner m_CurrencySpawner { get; } = new(Global.CURRENCY_TYPE.TRIES) { BlocksTouches = false };

    /// <summary>The key of the life in the player's document.</summary>
    public string m_Id { get; private set; } = "";

    public bool IsTaken { get; set; }

    public bool IsClickable
    {
        get => m_AddButton.State == ButtonState.ENABLED;
        set => m_AddButton.State = value ? ButtonState.ENABLED : ButtonState.LOOKS_DISABLED;
    }

    /// <param name="profile">The profile of the giver; null if it is not known.</param>
    public void Setup(Profile? profile, string id)
    {
        (m_Id, IsTaken, Alpha) = (id, false, 1);
        this.KillTweens();
        m_UsernameLabel.Text = profile == null ? LocalizedTexts.Teammate : TextFormatter.FormatProfileName(profile, true);
        m_Avatar.Setup(profile);
        m_AddButton.Text = $"{LocalizedTexts.MiscAdd} <size=75%><sprite name=font_icon_lives></size>1";
    }

    public IWaitable FadeOut()
    {
        var fade = this.FadeTo(0.35f, 0.3f);
        fade.Play();
        return fade;
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Card(area);
}

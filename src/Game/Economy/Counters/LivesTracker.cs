using System.Numerics;
using SkiaSharp;
using Starveil.App;
using Starveil.Content;
using Starveil.Ui;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;

namespace Starveil.Economy;

/// <summary>The counter of lives: how many there are, and the time until the next one comes or endless lives end.</summary>
public sealed class LivesTracker : CurrencyTracker
{
    private const string LessThanAnHour = "00:", WidestTime = "0:00:00";

    // Times of only minutes and seconds have room for larger letters.
    private static readonly TextStyle TimeStyle = TypeScale.Caption with { Weight = FontWeight.BOLD, Size = 27 },
        ShortStyle = TimeStyle with { Size = 34 };

    private readonly Badge m_Exclamation = new() { Text = "!", Position = new Vector2(-12, 4) };
    private LivesShown m_Shown = new("", "");

    public LivesTracker() : base(Currency.TRIES)
    {
        (Width, CanAdd) = (250, false);
        Add(m_Exclamation);
    }

    /// <summary>Whether to show a mark if the team has sent lives that the player could use now.</summary>
    public bool m_ShowExclamationIsLivesAvaliable { get; init; }

    /// <summary>Whether to add the life that a running level may still give back.</summary>
    public bool m_FakeOneMoreLive { get; init; }

    public override string ShownText => $"{m_Shown.Lives} {m_Shown.Time}".Trim();

    public override void SetAmount(int amount)
    {
        if (amount == GetAmount()) return;
        base.SetAmount(amount);
        ShowLives();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (PersistentManagers.Instance is { } managers) managers.m_OnTimerEvent += ShowLives;
        ShowLives();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (PersistentManagers.Instance is { } managers) managers.m_OnTimerEvent -= ShowLives;
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        const float edge = 9;
        var (lives, time) = m_Shown;
        var (isEndless, style) = (GetAmount() == Endless, lives.Length > 1 ? TypeScale.Label : TypeScale.Number);
        var heart = area.Left + area.Height * 0.32f;
        var right = heart + area.Height * 0.52f + style.Measure(lives) + 2 * edge;
        if (isEndless && (lives == "" || right + TimeStyle.Measure(WidestTime) > area.Right - 2 * edge))
        {
            // The sign on the heart says enough.
            (lives, right) = ("", heart + area.Height * 0.4f);
        }
        canvas.Plate(area, area.Height / 2, 3.5f);
        if (lives != "")
        {
            // On a light background, where dark and red digits are equally easy to read.
            var chip = new SKRect(heart, area.Top + edge, right, area.Bottom - edge);
            canvas.Round(chip, chip.Height / 2, SKColors.White, Palette.Cream);
            canvas.Text(lives, right - 16, area.MidY, style, lives == "0" ? Palette.Craft.Base : Palette.Ink, SKTextAlign.Right);
        }
        var size = area.Height * 1.2f;
        ItemPictures.Currencies[Currency.TRIES].Draw(canvas, SKRect.Create(heart - size / 2, area.MidY - size / 2, size, size));
        if (isEndless) canvas.Infinity(heart, area.MidY - 4, area.Height * 0.5f, SKColors.White);
        canvas.Text(time, (right + area.Right - 10) / 2, area.MidY, time.Length > 5 ? TimeStyle : ShortStyle, Palette.Ivory);
    }

    /// <summary>Updates the texts for the lives and the time. Called every second.</summary>
    private void ShowLives()
    {
        if (GameUtils.PlayerData is not { } player) return;
        var lives = GetAmount();
        if (lives != Endless && m_FakeOneMoreLive) lives++;
        m_Exclamation.Active = m_ShowExclamationIsLivesAvaliable && lives < player.m_MaxLives && player.m_StoredTries.Count > 0;

        var state = lives switch
        {
            Endless when player.GetInfiniteLivesTime() is var end => end == long.MaxValue
                ? new LivesShown("", "")
                : new LivesShown(TextFormatter.FormatTimeLeftShort(new DateTimeOffset(end, TimeSpan.Zero)) ?? "", TimeLeft(end)),
            _ when lives < player.m_MaxLives => new LivesShown(TextFormatter.FormatNumber(lives), TimeLeft(player.GetNextLifeTimeTicks())),
            _ => new LivesShown(TextFormatter.FormatNumber(player.m_MaxLives), EconomyTexts.Max),
        };
        if (state == m_Shown) return;
        m_Shown = state;
        Repaint();
    }

    /// <summary>Returns the remaining time without leading zeros, which would not fit.</summary>
    private static string TimeLeft(long end)
    {
        var text = TextFormatter.FormatTimeLeft(end) ?? "";
        if (text.StartsWith(LessThanAnHour, StringComparison.Ordinal)) text = text[LessThanAnHour.Length..];
        return text.StartsWith('0') ? text[1..] : text;
    }

    private readonly record struct LivesShown(string Lives, string Time);
}

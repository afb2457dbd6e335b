/*
 * Shows a request for lives as a bar that fills with each helper, beside a button to help. The
 * constructor shows the current number at once, while Setup just exchanges m_Event, and OnUpdate
 * then moves the bar to the new Target. When the bar arrives, the number changes, and a full bar
 * calls OnFull, with which the chat folds the row away. A click on the button donates lives; the
 * reply brings coins as thanks and the updated request, which goes through OnHelped to the chat
 * and returns to this row by Setup.
 */
using System.Numerics;
using Starveil.LevelVisuals;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Net.TeamApi.TeamEvent;

namespace Starveil.Social;

/// <summary>A member's request for lives, with the number of helpers so far and the button to help.</summary>
public sealed class ChatLivesHandler : ChatBubble
{
    /// <summary>
    /// The speed is in bars per second, so filling half of the bar takes one second.
    /// </summary>
    private const float SpeedOfBar = 0.5f, SecondsOfCoin = 0.7f;

    private readonly ProgressBar m_SliderProgressBar = new()
    {
        Tone = Palette.Prize,
        Height = 48,
        Margin = new Edges(46, 0, 0, 0),
        AlignY = Align.CENTER,
    };
    /// <summary>
    /// Stays disabled until the profile of the member has been loaded.
    /// </summary>
    private readonly Button m_HelpButton = new()
    {
        Name = "Help",
        Text = TeamTexts.Help,
        Style = TypeScale.Button with { Size = 38 },
        State = ButtonState.DISABLED,
    };
    private readonly Row m_ContainerHelped = new()
    {
        Gap = 8,
        Justify = Justify.CENTER,
        Children =
        [
            new Glyph(Icons.Check, 40) { Color = Palette.Go.Base, AlignY = Align.CENTER },
            new Label { Text = TeamTexts.Helped, Style = TypeScale.Label, Color = Palette.Go.Base },
        ],
    };

    /// <summary>
    /// Lies over the help button, so it must let touches through.
    /// </summary>
    private readonly Label m_AnimatedCoinValue = new()
    {
        Style = TypeScale.Heading with { Size = 54 },
        Color = Palette.Prize.Light,
        Finish = TextFinish.Edge(Palette.Umber),
        Anchors = Anchors.Middle,
        BlocksTouches = false,
    };

    private readonly Sequence m_AnimationCoin;

    public ChatLivesHandler(TeamApi.TeamEvent entry) : base(entry, LocalizedTexts.RequestLivesMsg)
    {
        m_HelpButton.OnClick = OnHelpClicked;
        var heart = new PictureElement { Picture = new PiecePicture(Sprite.HEART), Width = 88, Height = 88, AlignX = Align.START };
        // Players can't help themselves, so their own requests have neither button nor check mark.
        var help = new Element { Width = 206, Active = !IsOwn, Children = [m_HelpButton, m_ContainerHelped, m_AnimatedCoinValue] };
        Content.Add(new Row { Gap = Space.S, Children = [new Element { Grow = 1, Height = 88, Children = [m_SliderProgressBar, heart] }, help] });
        // The amount rises for 0.7 s and fades in during the first 0.175 s of that, then fades out
        // in 0.35 s.
        m_AnimationCoin = new Sequence(m_AnimatedCoinValue)
            .Append(m_AnimatedCoinValue.MoveTo(new Vector2(0, -70), SecondsOfCoin).From(Vector2.Zero).With(Ease.OUT_CUBIC))
            .Join(m_AnimatedCoinValue.FadeTo(1, SecondsOfCoin / 4).From(0f))
            .Append(m_AnimatedCoinValue.FadeTo(0, SecondsOfCoin / 2));
        // Puts the label at its transparent start, so it can't be seen before the player has
        // helped.
        m_AnimationCoin.Rewind();
        // Starting at the target keeps a new row from filling up from zero. OnFull is not called
        // for such a row until the counter rises, which is why HasRow admits no new rows for full
        // requests.
        m_SliderProgressBar.Value = Target;
        ShowProgress();
        RefreshHelpState();
    }

    /// <summary>Called with the updated request after the player has helped.</summary>
    public Action<TeamApi.TeamEvent>? OnHelped { get; set; }

    /// <summary>Called when enough members have helped and the bar has filled up.</summary>
    public Action? OnFull { get; set; }

    /// <summary>
    /// Without the cast, the integer division would give 0 until the bar is full. If the maximum
    /// were 5, a counter of 2 would give 0.4.
    /// </summary>
    private float Target => (float)m_Event.counter / MAX_COUNTER;

    /// <summary>Updates the request after a member has helped. The bar then fills up to the new number.</summary>
    public void Setup(TeamApi.TeamEvent entry)
    {
        // Bar and number are left alone here, because OnUpdate compares the bar with the new
        // Target in the next frames.
        m_Event = entry;
        RefreshHelpState();
    }

    protected override void OnProfileLoaded(Profile? profile)
    {
        base.OnProfileLoaded(profile);
        m_HelpButton.State = profile == null ? ButtonState.DISABLED : ButtonState.ENABLED;
    }

    protected override void OnUpdate()
    {
        var bar = m_SliderProgressBar;
        // Ends the work once the bar has arrived, so what follows the filling, including OnFull,
        // happens once per rise.
        if (bar.Value >= Target) return;
        // The minimum makes the bar stop exactly at the target: from 0.39 with a target of 0.4, a
        // frame of 0.05 s would otherwise lead to 0.415.
        bar.Value = MathF.Min(Target, bar.Value + SpeedOfBar * World!.Clock.DeltaTime);
        if (bar.Value < Target) return;
        ShowProgress();
        if (m_Event.counter >= MAX_COUNTER) OnFull?.Invoke();
    }

    private void ShowProgress() => m_SliderProgressBar.Text = $"{m_Event.counter}/{MAX_COUNTER}";

    private void RefreshHelpState()
    {
        // A request without a list of helpers counts as not helped, since null is not equal to
        // true.
        m_ContainerHelped.Active = m_Event.memberIds?.Contains(GameUtils.PlayerData.id) == true;
        m_HelpButton.Active = !m_ContainerHelped.Active;
    }

    private void OnHelpClicked()
    {
        // Possible while the bar is still filling up, as the row stays until then.
        if (m_Event.counter >= MAX_COUNTER)
        {
            GameUtils.ShowToast(LocalizedTexts.HelpBarFull);
            return;
        }
        m_HelpButton.State = ButtonState.BUSY;
        // Runs on the managers, so that the player is thanked even if they have left the chat.
        PersistentManagers.Instance.StartRoutine(TeamApi.DonateLives(m_Event.userId, OnLivesDonated));
    }

    private void OnLivesDonated(ResponseCode code, DonateTeamLivesResponse? reply, string message)
    {
        // Comes before the check of the code, so the player can try again after an error.
        m_HelpButton.State = ButtonState.ENABLED;
        if (code != ResponseCode.SUCCESS)
        {
            GameUtils.ShowErrorPopup(code, LocalizedTexts.ErrorHelping + message);
            return;
        }
        if (reply?.serverEvent is { } thanks)
        {
            ShowCoins(thanks.m_PurchaseDef);
            GameUtils.GameLogic.ProcessServerEventTracked(thanks);
        }
        // The chat stores the request and, if visible, calls Setup, which replaces the button with
        // the check mark.
        if (reply?.teamEvent is { } request) OnHelped?.Invoke(request);
    }

    private void ShowCoins(PurchaseDef? thanks)
    {
        // Skips just the animation if the chat is hidden or the thanks contain no coins; the
        // caller processes the thanks in either case.
        if (!IsActive || thanks?.GetItem(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.SOFT) is not { } coins) return;
        m_AnimatedCoinValue.Text = $"<sprite name=font_icon_coin> +{coins.m_Amount}";
        m_AnimationCoin.Rewind();
        m_AnimationCoin.Play();
    }
}

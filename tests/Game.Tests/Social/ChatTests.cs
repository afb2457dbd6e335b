/*
 * Plays a team chat against a scripted server. ScriptedTeam holds what the members have written
 * and answers the game's requests; the game fetches news at short intervals while Host.Advance
 * moves time on. Tests write as other members through m_Team and as the player through Write, then
 * compare the texts on the screen with those on the server. Open has to come before anything that
 * uses the chat, and m_Team.Serve restores the normal answers after a scripted failure.
 */
using System.Net;
using Starveil.App;
using Starveil.Game.Tests.Net;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Settings;
using Starveil.Social;
using Starveil.Ui;
using static Starveil.Gallery.GallerySlotHandler;
using static Starveil.Net.TeamApi.TeamEvent;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using Section = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Game.Tests;

/// <summary>A team chat in which the other members keep writing.</summary>
public sealed class ChatTests : IDisposable
{
    /// <summary>
    /// Created before the app, so that errors during its start are collected too.
    /// </summary>
    private readonly ErrorLog m_Errors = new();
    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly ScriptedTeam m_Team;

    public ChatTests()
    {
        m_App = new TestApp(m_Server);
        // The player takes part as "ada", whose name in the save below is Ines. The team id has to
        // be the same in both.
        m_Team = new ScriptedTeam(m_Server, "t", "ada", "wren", "otto", "sol", "tilda");
        m_App.StartWithSave(player => (player.m_Level, player.m_Username, player.m_CurrentTeamId) = (30, "Ines", "t"));
        // With these intervals, the few seconds that a test waits are enough for the next
        // notification.
        m_App.Managers.m_NotificationManager.SetNotificationPullingIntervals(1, 1);
    }

    private HeadlessHost Host => m_App.Host;

    /// <summary>What the player reads, from top to bottom.</summary>
    private IEnumerable<string?> Shown =>
        from row in Host.Root.GetComponentsInChildren<ChatEntryHandler>()
        from label in row.GetComponentsInChildren<Label>()
        where label.IsLiteral
        select label.Text;

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void EveryMessageIsShownExactlyOnce()
    {
        m_Team.Say("wren", "Good evening, crew.");
        Open();
        Same();

        // Another member writes first, and the player's game doesn't know about it yet.
        m_Team.Say("otto", "Who is at the workshop?");
        // Otto's message is on the server but not yet on the screen. The player's own line must
        // end up below it, in the order of the server.
        Write("Me.");
        Host.Advance(3);
        Same();

        // Hidden, and shown again while others go on writing.
        Go(Section.HOME);
        m_Team.Say("wren", "She has gone.");
        Host.Clock.SetUtcNow(Host.Clock.UtcNow.AddMinutes(6));
        Host.Advance(3);
        // The chat is hidden, so the message has arrived without being read.
        Assert.True(m_App.Managers.m_GameCachesManager.m_LastTeamMessageSeenManager.IsUnread());
        // Holds back an answer that the chat waits for when it opens. Sol's message is written in
        // between and can reach the game on two ways, but must be shown once.
        var answer = m_Server.Delay("GET teams");
        Go(Section.CLUBS);
        m_Team.Say("sol", "She is back!");
        Host.Advance(3);
        answer.SetResult();
        // Waits for the text itself, since the released answer may need a varying number of
        // frames.
        m_App.WaitFor(() => Shown.Contains("She is back!"));
        Same();
        Assert.False(m_App.Managers.m_GameCachesManager.m_LastTeamMessageSeenManager.IsUnread());

        // After a failed request, the missing messages are loaded later.
        m_Server.On("GET teams/current/messages", HttpStatusCode.InternalServerError);
        m_Team.Say("tilda", "Unheard");
        Host.Advance(3);
        m_Team.Serve();
        m_Team.Say("tilda", "Heard");
        Host.Advance(3);
        Same();

        // At 0.4 seconds a line, two or three lines arrive between notifications. Sixty are more
        // than the 50 that Same expects, so the oldest rows have to go.
        for (var i = 0; i < 60; i++)
        {
            m_Team.Say("otto", $"Line {i}");
            Host.Advance(0.4);
        }
        Host.Advance(3);
        Same();

        // Out of the team, and into it again.
        m_Server.On("POST teams/current/leave", Answer.Ok());
        m_Server.On("POST teams/t/join", Answer.Ok(m_Team.Team));
        m_App.Run(TeamApi.LeaveTeam((_, _) => { }));
        Host.Advance(1);
        Assert.True(Host.Shows(TeamTexts.JoinATeam));
        // Written while the player is in no team, so it can only be shown if joining loads the
        // messages afresh.
        m_Team.Say("otto", "She has left!");
        m_App.Run(TeamApi.JoinTeam("t", (_, _, _) => { }));
        Host.Advance(3);
        Same();
        Assert.Contains("She has left!", Shown);
    }

    [Fact]
    public void MessagesWrittenDuringAVisitToAGalleryAreShownAfterIt()
    {
        Open();
        var (menus, corvin) = (MenusScreenManager.Instance, MadeUpFriends.CreateCorvin());
        menus.ShowOtherPlayerJewels(corvin, corvin.favouriteJewels!, GallerySource.FRIEND);
        // The visit has to be fully under way, with a jewel on show and no cutscene playing,
        // before the message is written and the viewer closed.
        m_App.WaitFor(() => menus.m_ViewerController.GetActiveJewel() != null && !m_App.Managers.m_GalleryCutsceneManager.IsPlaying);
        m_Team.Say("sol", "She has gone.");
        Host.Advance(3);
        menus.CloseViewer();
        Host.Advance(3);
        Assert.Equal(["She has gone."], Shown);
    }

    /// <summary>The server's timestamps are still years ahead, because they never go back.</summary>
    [Fact]
    public void NewMessagesAreUnreadAfterTheClockWasAhead()
    {
        var (unread, now) = (m_App.Managers.m_GameCachesManager.m_LastTeamMessageSeenManager, Host.Clock.UtcNow);
        // The last message read is now ten years ahead. If times were simply compared with this
        // mark, new messages would count as read for ten years.
        unread.MarkRead(now.AddYears(10));
        m_Team.Say("wren", "Good evening, crew.").updateTime = now.AddYears(10).ToUnixTimeMilliseconds();
        Open();
        // This event is a minute ahead of the clock but years before the mark, and still has to
        // count as unread.
        unread.OnTeamEvents([new() { userId = "otto", creationTime = Host.Clock.UtcNow.AddMinutes(1) }]);
        Assert.True(unread.IsUnread());
    }

    [Fact]
    public void ThePlayerCanKeepTypingAfterAMessageIsSentOrRefused()
    {
        Open();
        // The field is tapped once in this test. If it lost its focus after a line was sent, by
        // key or by button, the next line would go nowhere.
        Host.Tap("ChatInput");
        foreach (var line in new[] { "One", "Two" })
        {
            Host.Type(line);
            Host.Press(Key.ENTER);
            Host.Advance(0.5);
        }
        Host.Type("Three");
        Host.Tap("Send");
        Host.Advance(0.5);

        // Refuses messages until m_Team.Serve is called below. That has to happen before Enter is
        // pressed again, or the line would be refused a second time.
        m_Server.On("POST teams/current/messages", HttpStatusCode.TooManyRequests);
        Host.Type("Four");
        Host.Press(Key.ENTER);
        Host.Advance(1);
        Pictures.Save(Host, "chat-refused");
        Assert.True(Host.Shows("Your message wasn't sent.\nThat was a lot at once. Try again a little later."));
        // While the error message is shown, the field behind it gets no input.
        Host.Type("!");
        m_Team.Serve();
        Host.Tap(m_App.Managers.m_PopupManager.GetCurrentPopup()!.GetCloseButton()!);
        Host.Advance(1);
        // Nothing is typed before this key: the refused "Four" has come back to the field, and the
        // "!" typed behind the popup has not been added.
        Host.Press(Key.ENTER);
        Host.Advance(0.5);
        Assert.Equal(["One", "Two", "Three", "Four"], Shown);

        // Only one day is today, even if the chat is open at midnight.
        Host.Clock.SetUtcNow(Host.Clock.UtcNow.AddDays(1));
        m_Team.Say("wren", "Five");
        Host.Advance(3);
        // The earlier lines and "Five" each have a heading for their day. The first heading said
        // "Today" until midnight and has to change while the chat is open.
        Assert.Equal(2, Host.Root.GetComponentsInChildren<ChatDateEntryHandler>().Count());
        Assert.Single(Host.Root.GetComponentsInChildren<ChatDateEntryHandler>(), day => day.Text == "Today");
    }

    [Fact]
    public void LinesWrittenDuringASlowRequestAreSentAfterIt()
    {
        const string request = "POST teams/current/messages";
        Open();
        Host.Tap("ChatInput");
        WriteThree("One", "Two", "Three");
        // The third line was typed but not sent by WriteThree, so it is still in the field and
        // needs its own Enter.
        Host.Press(Key.ENTER);
        Host.Advance(0.5);
        Assert.Equal(["One", "Two", "Three"], Shown);

        // What is refused comes back to the field, even if it is too long for one message.
        m_Server.On(request, HttpStatusCode.TooManyRequests);
        // The first two lines have 65 characters each: a word of four letters, a space and 60
        // digits. Joined by spaces with "Six", they make 135.
        var (four, five, six) = ($"Four {new string('4', 60)}", $"Five {new string('5', 60)}", "Six");
        WriteThree(four, five, six);
        Assert.True(Host.Shows($"{four} {five} {six}"));
        m_Team.Serve();
        Host.Tap(m_App.Managers.m_PopupManager.GetCurrentPopup()!.GetCloseButton()!);
        Host.Advance(1);
        Host.Press(Key.ENTER);
        Host.Advance(1);
        // The long text is split at a space. The first part has 65 + 1 + 4 = 70 characters, and
        // the next 60 digits would have made it 131. The second part is those digits, which
        // five[5..] gives without "Five ", and "Six".
        Assert.Equal(["One", "Two", "Three", $"{four} Five", $"{five[5..]} {six}"], Shown);

        // The server answers while the player writes the third line.
        void WriteThree(string first, string second, string third)
        {
            // The delay is set up before the first line is sent, so that request stays open and
            // the second line has to wait behind it.
            var answer = m_Server.Delay(request);
            foreach (var line in new[] { first, second })
            {
                Host.Type(line);
                Host.Press(Key.ENTER);
                Host.Advance(0.5);
            }
            Host.Type(third);
            // Releases the answer while the third line is unfinished. After a refusal, the first
            // two lines have to be put in front of it.
            answer.SetResult();
            Host.Advance(1);
        }
    }

    [Fact]
    public void EntriesOfAnUnknownTypeAreLeftOutAndReportedOnce()
    {
        // The type 9 has no name in the enum, so a cast is needed to send it.
        m_Team.Note("wren", "TID_NEW", (TeamEventType)9);
        m_Team.Say("otto", "Good evening, crew.");
        Open();
        // Sending a line brings the chat up to date again, with the unknown entry still on the
        // server. It must not be reported a second time.
        Write("Me.");
        Assert.Equal(["Good evening, crew.", "Me."], Shown);
        Assert.Equal(1, m_Errors.Count("[TeamChat] Receiving chat entry of unsupported type 9"));
    }

    [Fact]
    public void MessagesAreShownLiterallyAndFitTheChat()
    {
        // Markup, a placeholder and a sprite tag must appear as typed. The 80 wide letters offer
        // no space for a line break, and the third line has vowel signs and joined emoji.
        string[] lines = ["<size=900%>BIG</size> {0} <sprite name=font_icon_coin>", new('W', 80), "दीप 🎉👩‍🎨 宝石", "ok"];
        foreach (var line in lines) m_Team.Say("wren", line);
        m_Team.Note("otto", "TID_WEALTH_REACHED", TeamEventType.NOTIFICATION_ACHIEVEMENT, counter: 100_000);
        m_Team.Note("sol", "TID_MEMBER_JOIN");
        Open();
        Pictures.Save(Host, "chat-literal");
        // Shown reads literal labels only, so the two notes about Otto and Sol are not in it and
        // are checked separately.
        Assert.Equal(lines, Shown);
        Assert.True(Host.Shows("OTTO owns jewels worth $100,000") && Host.Shows("SOL has joined the team"));
        foreach (var row in Host.Root.GetComponentsInChildren<ChatEntryHandler>())
            Assert.All(row.GetComponentsInChildren<Label>(), label => Assert.InRange(label.CanvasArea.Right, 0, 1000));
    }

    [Fact]
    public void TeamMembersCanRequestAndGiveLives()
    {
        m_Team.Ask("tilda", TeamEventType.REQUEST_LIVES);
        m_Team.Ask("sol", TeamEventType.REQUEST_LIKES);
        // Three helpers bring the request to 3 of 5, so the player's help makes it 4/5.
        foreach (var helper in new[] { "wren", "otto", "sol" }) m_Team.Help(helper, "tilda");
        // The function runs when the request arrives. If the answer were made in advance, the
        // player's help would be counted before "Help" is tapped.
        m_Server.On("PUT teams/current/events/tilda/request-lives",
            _ => Answer.Ok(new DonateTeamLivesResponse { teamEvent = m_Team.Help("ada", "tilda"), serverEvent = Thanks }));
        Open();
        Pictures.Save(Host, "chat-requests");
        var coins = GameUtils.PlayerData.GetCurrentSoftCurrency();
        Host.Tap("Help");
        Host.Advance(0.6);
        Pictures.Save(Host, "chat-helped");
        Host.Advance(1);
        // The 10 coins are the reward in Thanks, which comes with the answer.
        Assert.Equal((coins + 10, 1), (GameUtils.PlayerData.GetCurrentSoftCurrency(), GameUtils.PlayerData.m_Stats.m_HelpsMade));
        Assert.True(Host.Shows("4/5") && Host.Shows(TeamTexts.Helped));

        // With the fifth life, the request is complete.
        m_Team.Help("zoe", "tilda");
        Host.Advance(4);
        Assert.False(Host.Shows("5/5") || Host.Shows("TILDA needs a life"));

        Host.Tap("RequestLives");
        Host.Advance(2);
        Assert.True(Host.Shows("INES needs a life"));
        Host.Tap("RequestLives");
        Host.Advance(0.5);
        // The second tap must not send anything. It only tells how long the player has to wait: a
        // day less the few seconds since the first tap, rounded down to 23 h 59 min.
        Assert.Single(m_Server.Sent("POST teams/current/events/self/request-lives"));
        Assert.True(Host.Shows("You can ask for lives again in 23 h 59 min"));
        Pictures.Save(Host, "chat-asked");

        // The requests of a member who leaves disappear.
        m_Team.Say("sol", "Goodbye");
        m_Team.Leave("sol");
        Host.Advance(3);
        // Sol asked for likes at the start. That entry goes with the member, but the message
        // "Goodbye" stays.
        Assert.Empty(Host.Root.GetComponentsInChildren<ChatGalleryHandler>());
        Assert.Contains("Goodbye", Shown);
    }

    /// <summary>The server has received a request for lives, but the game doesn't know it.</summary>
    [Fact]
    public void ARequestWhoseReplyWasLostCounts()
    {
        const string request = "POST teams/current/events/self/request-lives";
        Open();
        // The first tap gets an error, as if the reply had been lost, and the second is refused as
        // a repeated request. The refusal has to start the waiting time, here a full day.
        m_Server.On(request, HttpStatusCode.InternalServerError, HttpStatusCode.Forbidden);
        TapRequest();
        TapRequest();
        Assert.True(Host.Shows("You can ask for lives again in 24 h 0 min"));

        // The chat shows the request.
        m_Team.Ask("ada", TeamEventType.REQUEST_LIVES);
        Host.Advance(3);
        TapRequest();
        // Two requests were sent by the first two taps. The third must send none, now that the
        // chat knows the player's request.
        Assert.Equal(2, m_Server.Sent(request).Count);

        void TapRequest()
        {
            // A message from the tap before may still cover the chat, and would keep the button
            // from being tapped.
            m_App.Managers.m_PopupManager.PopAllPopups();
            Host.Advance(1);
            Host.Tap("RequestLives");
            Host.Advance(1);
        }
    }

    /// <summary>
    /// The reward for helping, sent along with the answer to the donation. Its 10 coins are what
    /// TeamMembersCanRequestAndGiveLives expects.
    /// </summary>
    private static PlayerData.PendingServerEvents Thanks => new()
    {
        m_Id = 77,
        m_Event = PlayerData.SERVER_EVENTS.SERVER_REWARD,
        m_PurchaseDef = new()
        {
            m_Items = [new() { m_ItemType = Global.ITEM_TYPE.CURRENCY, m_ItemId = (int)Global.CURRENCY_TYPE.SOFT, m_Amount = 10 }],
        },
    };

    [Fact]
    public void ParentsCanAllowAForbiddenChatAgain()
    {
        // A stored PIN is enough to forbid the chat here. The hash has to be made from the same
        // digits that are typed below.
        GameUtils.PlayerLocalState.m_ParentalControlPinHash = PinTries.GenerateSha512("2468");
        m_Team.Say("wren", "Good evening, crew.");
        Open();
        Pictures.Save(Host, "chat-forbidden");
        Assert.Empty(Shown);
        // An empty chat would be a wrong statement, because there is a message that the player may
        // not see.
        Assert.False(Host.Shows(TeamTexts.ChatEmpty));
        Host.Tap("Send");
        Host.Advance(1);
        Host.Type("2468");
        // Continue confirms the PIN, Team chat switches the chat on, and Close leaves the settings
        // for parents.
        foreach (var button in new[] { "Continue", "Team chat", "Close" })
        {
            Host.Tap(Host.Get<ButtonBase>(button));
            Host.Advance(1);
        }
        Write("At last.");
        Assert.Equal(["Good evening, crew.", "At last."], Shown);
    }

    private void Open()
    {
        // The first notification only contains the current state.
        Host.Advance(1.5);
        Go(Section.CLUBS);
    }

    private void Go(Section section)
    {
        // With force, the section is set up even if it is the current one.
        MenusScreenManager.Instance.SetSection(section, force: true);
        Host.Advance(1);
    }

    private void Write(string text)
    {
        Host.Tap("ChatInput");
        Host.Type(text);
        Host.Tap("Send");
        Host.Advance(0.5);
    }

    /// <summary>
    /// Compares order and number as well as texts, so a missing, doubled or misplaced message
    /// fails. The chat keeps the last 50 messages, and older ones must not be on the screen.
    /// </summary>
    private void Same() => Assert.Equal(m_Team.Messages.TakeLast(50), Shown);
}

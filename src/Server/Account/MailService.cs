using System.Globalization;
using System.Threading.RateLimiting;
using MailKit.Net.Smtp;
using MimeKit;

namespace Starveil.Backend.Account;

/// <summary>
/// Sends e-mail through the mail server in the settings (smtp://user:password@host:port?from=address). If there is none, writes each e-mail as a text
/// file into a folder, where the operator finds it.
/// </summary>
internal sealed class MailService(ServerSettings settings, ILogger<MailService> log, TimeProvider clock) : IDisposable
{
    private readonly PartitionedRateLimiter<string> m_Receivers = Limits.ForReceivers();
    private readonly string m_Folder = Path.Combine(settings.Folder, ServerSettings.MAIL_FOLDER);

    /// <summary>The text of the latest e-mail, for tests.</summary>
    public string? Last { get; private set; }

    public void Dispose() => m_Receivers.Dispose();

    /// <summary>Counts an e-mail that is about to be sent, and refuses the request if this address has had too many.</summary>
    public void Count(string address)
    {
        if (settings.HasLimits && !m_Receivers.AttemptAcquire(address).IsAcquired) throw new Refusal(StatusCodes.Status429TooManyRequests);
    }

    /// <param name="subject">The id of the text for the subject.</param>
    /// <param name="text">The id of the text for the body.</param>
    /// <param name="filling">The values for the placeholders in the body.</param>
    public async Task Send(string address, string? language, string subject, string text, params object[] filling)
    {
        var title = ServerTexts.Find(subject, language)!;
        var body = string.Format(CultureInfo.InvariantCulture, ServerTexts.Find(text, language)!, filling);
        Last = body;
        if (settings.Mail == null) await Write(address, title, body);
        else await Post(new Uri(settings.Mail), address, title, body);
    }

    private async Task Write(string address, string title, string body)
    {
        Directory.CreateDirectory(m_Folder);
        var path = Path.Combine(m_Folder, string.Create(CultureInfo.InvariantCulture, $"{clock.GetUtcNow():yyyy-MM-dd HH-mm-ss.fff}.txt"));
        await File.WriteAllTextAsync(path, $"{address}\n{title}\n\n{body}\n");
    }

    private async Task Post(Uri server, string address, string title, string body)
    {
        var user = Uri.UnescapeDataString(server.UserInfo).Split(':', 2);
        var from = Microsoft.AspNetCore.WebUtilities.QueryHelpers.ParseQuery(server.Query)["from"].FirstOrDefault() ?? user[0];
        using var message = new MimeMessage { Subject = title, Body = new TextPart("plain") { Text = body } };
        message.From.Add(new MailboxAddress("Starveil", from));
        message.To.Add(new MailboxAddress("", address));
        try
        {
            using var client = new SmtpClient();
            await client.ConnectAsync(server.Host, server.IsDefaultPort ? 0 : server.Port);
            if (user is [var name, var password]) await client.AuthenticateAsync(name, password);
            await client.SendAsync(new MailKit.SendRequest(message));
            await client.DisconnectAsync(quit: true);
        }
        catch (Exception cause) when (cause is IOException or System.Net.Sockets.SocketException
            or MailKit.ProtocolException or MailKit.CommandException
            or MailKit.Security.AuthenticationException or MailKit.Security.SslHandshakeException)
        {
            // Log only the type: the message of the exception can contain the address.
            log.LogError("An e-mail could not be sent: {Cause}", cause.GetType().Name);
            throw new Refusal(StatusCodes.Status503ServiceUnavailable);
        }
    }
}

using System.Net.Mail;
using System.Security.Cryptography;
using System.Text;

namespace Starveil.Backend.Account;

/// <summary>
/// A PIN that parents set. Whoever reads the mail of an address can set it, and from then on nobody but them can change it. The address is
/// kept as a hash only.
/// </summary>
internal static class ParentalControl
{
    private const int LengthOfCode = 5, LengthOfPin = 4, Tries = 5;
    private const string CodeLetters = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";

    private static readonly TimeSpan CodeHolds = TimeSpan.FromMinutes(30);

    public static async Task SendCode(string email, Caller caller, PlayerStore players, MailService mail, ServerSettings settings)
    {
        if (!MailAddress.TryCreate(email, out var address)) throw new Refusal(StatusCodes.Status400BadRequest);
        var (code, parent) = (RandomNumberGenerator.GetString(CodeLetters, LengthOfCode), Hash(address.Address.ToLowerInvariant()));
        var language = await players.Change(caller.Id, async change =>
        {
            // Who is not the parent learns nothing, not even that there is one.
            if (change.Notes.ParentMailHash is { } known && known != parent && !settings.IsAtHome) return null;
            await change.Work.SetCode(caller.Id, Hash(caller.Id + code), parent, Tries, (change.Now + CodeHolds).ToUnixTimeMilliseconds());
            return change.Notes.Language;
        });
        if (language != null) await mail.Send(address.Address, language, "SERVER/MAIL/TID_PIN_SUBJECT", "SERVER/MAIL/TID_PIN_TEXT", code);
    }

    /// <summary>Sets the PIN, and answers how it is kept. The same request again, because the answer got lost, gets the same answer.</summary>
    public static async Task<string> Activate(ActivateParentalControlRequest request, Caller caller, PlayerStore players)
    {
        if (request.pin is not { Length: LengthOfPin } pin || request.authCode == null) throw new Refusal(StatusCodes.Status400BadRequest);
        // A wrong try counts, so the refusal comes after the change.
        return await players.Change(caller.Id, async change =>
        {
            if (await change.Work.GetCode(caller.Id) is not { } sent || sent.Until < change.Now.ToUnixTimeMilliseconds()) return null;
            var (isRight, pinHash) = (sent.Hash == Hash(caller.Id + request.authCode.ToUpperInvariant()), HashPin(pin));
            if (sent.Tries <= 0) return isRight && change.Notes.PinHash == pinHash ? pinHash : null;
            await change.Work.SetTries(caller.Id, isRight ? 0 : sent.Tries - 1);
            if (!isRight) return null;
            (change.Notes.PinHash, change.Notes.ParentMailHash) = (pinHash, sent.Mail);
            return pinHash;
        }) ?? throw new Refusal(StatusCodes.Status400BadRequest);
    }

    public static Task Deactivate(DeactivateParentalControlRequest request, Caller caller, PlayerStore players) => players.Change(caller.Id, change =>
    {
        if (change.Notes.PinHash == null || HashPin(request.pin ?? "") != change.Notes.PinHash) throw new Refusal(StatusCodes.Status403Forbidden);
        (change.Notes.PinHash, change.Notes.ParentMailHash) = (null, null);
    });

    /// <summary>The game compares what is typed with this, also without a connection.</summary>
    private static string HashPin(string pin) => Convert.ToHexStringLower(SHA512.HashData(Encoding.UTF8.GetBytes(pin)));

    private static string Hash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}

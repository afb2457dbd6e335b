using System.Net.Mail;
using System.Security.Cryptography;
using System.Text;

namespace Starveil.Backend.Account;

/// <summary>
/// The PIN that parents set. Setting it takes a code from their e-mail, and from then on only the same address can change it. Only a hash of the
/// address is stored.
/// </summary>
internal static class ParentalControl
{
    private const int LengthOfCode = 5, LengthOfPin = 4, Tries = 5;
    private const string CodeLetters = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";

    private static readonly TimeSpan CodeHolds = TimeSpan.FromMinutes(30);

    public static async Task SendCode(string email, Caller caller, PlayerStore players, MailService mail, ServerSettings settings)
    {
        if (!MailAddress.TryCreate(email, out var address)) throw new Refusal(StatusCodes.Status400BadRequest);
        mail.Count(address.Address);
        var (code, parent) = (RandomNumberGenerator.GetString(CodeLetters, LengthOfCode), Hash(address.Address.ToLowerInvariant()));
        var language = await players.Change(caller.Id, async change =>
        {
            // Anybody but the parent gets no code, and no hint that there is a PIN.
            if (change.Notes.ParentMailHash is { } known && known != parent && !settings.IsAtHome) return null;
            await change.Work.SetCode(caller.Id, Hash(caller.Id + code), parent, Tries, (change.Now + CodeHolds).ToUnixTimeMilliseconds());
            return change.Notes.Language;
        });
        if (language != null) await mail.Send(address.Address, language, "SERVER/MAIL/TID_PIN_SUBJECT", "SERVER/MAIL/TID_PIN_TEXT", code);
    }

    /// <summary>Sets the PIN and returns its hash. If the reply gets lost, the same request can be sent again and gets the same reply.</summary>
    public static async Task<string> Activate(ActivateParentalControlRequest request, Caller caller, PlayerStore players)
    {
        if (request.pin is not { Length: LengthOfPin } pin || request.authCode == null) throw new Refusal(StatusCodes.Status400BadRequest);
        // Refuse only after the change: a failed attempt must be counted, and a refusal would roll that back.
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

    /// <summary>The game compares the PIN that is typed with this hash, even offline.</summary>
    private static string HashPin(string pin) => Convert.ToHexStringLower(SHA512.HashData(Encoding.UTF8.GetBytes(pin)));

    private static string Hash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}

using System.Security.Cryptography;
using System.Text;

namespace Starveil.Net;

/// <summary>
/// Encrypts and decrypts the token that the account platform returns after a sign-in: salt, nonce, encrypted text and tag, in Base64. Each sign-in
/// has a key of its own.
/// </summary>
public static class AuthTokenCipher
{
    private const int SaltLength = 16, NonceLength = 12, TagLength = 16, KeyLength = 32, Rounds = 100_000;

    /// <summary>Slow on purpose: the key takes many rounds to derive. Throws an <see cref="InvalidDataException"/> that says what is wrong.</summary>
    public static string Decrypt(string encrypted, string password)
    {
        try
        {
            ReadOnlySpan<byte> data = Convert.FromBase64String(encrypted);
            if (data.Length < SaltLength + NonceLength + TagLength) throw new InvalidDataException("Invalid input data.");
            // The platform treats the salt as text, even if its bytes are not valid UTF-8.
            var salt = Encoding.UTF8.GetString(data[..SaltLength]);
            var text = data[(SaltLength + NonceLength)..^TagLength];
            var plain = new byte[text.Length];
            using var cipher = new AesGcm(DeriveKey(password, salt, Rounds, KeyLength), TagLength);
            cipher.Decrypt(data.Slice(SaltLength, NonceLength), text, data[^TagLength..], plain);
            return Encoding.UTF8.GetString(plain).TrimEnd('\0');
        }
        catch (Exception cause)
        {
            throw new InvalidDataException(cause switch
            {
                FormatException => "Invalid input format. Expected Base64 string.",
                CryptographicException => "Decryption failed due to cryptographic error.",
                _ => "An error occurred during decryption.",
            }, cause);
        }
    }

    public static string Encrypt(string text, string password)
    {
        var (plain, data) = (Encoding.UTF8.GetBytes(text), new byte[SaltLength + NonceLength + Encoding.UTF8.GetByteCount(text) + TagLength]);
        var salt = RandomNumberGenerator.GetHexString(SaltLength);
        Encoding.UTF8.GetBytes(salt, data);
        var nonce = data.AsSpan(SaltLength, NonceLength);
        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(DeriveKey(password, salt, Rounds, KeyLength), TagLength);
        cipher.Encrypt(nonce, plain, data.AsSpan(SaltLength + NonceLength, plain.Length), data.AsSpan(data.Length - TagLength));
        return Convert.ToBase64String(data);
    }

    private static byte[] DeriveKey(string password, string salt, int rounds, int length) =>
        Rfc2898DeriveBytes.Pbkdf2(password, Encoding.UTF8.GetBytes(salt), rounds, HashAlgorithmName.SHA256, length);
}

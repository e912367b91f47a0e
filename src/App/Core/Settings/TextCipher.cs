using System.Security.Cryptography;
using System.Text;
using Mirevo.Engine;

namespace Mirevo.Core.Settings;

/// <summary>
/// Enciphers small texts, always the same way, so that entry names can be looked up. The format is that of the
/// preferences that exist already: Base64 of the salt and the DES blocks.
/// </summary>
public sealed class TextCipher(string password, string salt)
{
    private const int Iterations = 555;

    private readonly byte[] _salt = Encoding.UTF8.GetBytes(salt);
    private readonly byte[] _key = DeriveKey(password, Encoding.UTF8.GetBytes(salt));
    private bool _hasFailed;

    /// <summary>False if it cannot be done, as with a salt below eight bytes; the log says why, once.</summary>
    public bool TryEncrypt(string plain, out string enciphered)
    {
        enciphered = "";
        if (plain.Length == 0)
            return true;
        try
        {
            using var cipher = DES.Create();
            cipher.Key = _key;
            byte[] blocks = cipher.EncryptCbc(Encoding.UTF8.GetBytes(plain), _salt.AsSpan(0, 8));
            enciphered = Convert.ToBase64String([.. _salt, .. blocks]);
            return true;
        }
        catch (Exception error) when (error is CryptographicException or PlatformNotSupportedException or ArgumentException)
        {
            if (!_hasFailed) // What fails for one entry fails for all, each time that it is asked for.
                Log.Error("Preferences", $"Encrypt Exception: {error.Message}");
            _hasFailed = true;
            return false;
        }
    }

    /// <summary>Text that this did not encipher throws a <see cref="FormatException"/> or a cryptographic one.</summary>
    public string Decrypt(string enciphered)
    {
        if (enciphered.Length == 0)
            return "";
        byte[] bytes = Convert.FromBase64String(enciphered);
        if (bytes.Length <= _salt.Length)
            throw new FormatException("The text is too short.");
        var salt = bytes.AsSpan(0, _salt.Length);
        using var cipher = DES.Create();
        cipher.Key = salt.SequenceEqual(_salt) ? _key : DeriveKey(password, salt);
        return Encoding.UTF8.GetString(cipher.DecryptCbc(bytes.AsSpan(_salt.Length), salt[..8]));
    }

    private static byte[] DeriveKey(string password, ReadOnlySpan<byte> salt) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, Iterations, HashAlgorithmName.SHA1, outputLength: 8);
}

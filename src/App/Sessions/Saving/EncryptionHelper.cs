using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using Mirevo.Engine;

namespace Mirevo.Sessions.Saving;

/// <summary>Enciphers whole files with the keys of this installation: AES-256, written as Base64.</summary>
public static class EncryptionHelper
{
    public static string EncryptAES(string stringToEncrypt) =>
        Encoding.ASCII.GetString(EncryptAES(Encoding.UTF8.GetBytes(stringToEncrypt)));

    /// <summary>The same as bytes, for large texts.</summary>
    public static byte[] EncryptAES(ReadOnlySpan<byte> text)
    {
        using var cipher = MakeCipher(out byte[] vector);
        int length = cipher.GetCiphertextLengthCbc(text.Length);
        byte[] enciphered = new byte[Base64.GetMaxEncodedToUtf8Length(length)];
        cipher.EncryptCbc(text, vector, enciphered);
        Base64.EncodeToUtf8InPlace(enciphered, length, out _);
        return enciphered;
    }

    /// <summary>Text that is not Base64, such as plain JSON, comes back as it is. Damaged text throws.</summary>
    public static string DecryptAES(string stringToDecrypt)
    {
        if (!Base64.IsValid(stringToDecrypt))
            return stringToDecrypt;
        using var cipher = MakeCipher(out byte[] vector);
        byte[] plain = cipher.DecryptCbc(Convert.FromBase64String(stringToDecrypt), vector);
        return new StreamReader(new MemoryStream(plain)).ReadToEnd(); // Leaves out a byte-order mark.
    }

    private static Aes MakeCipher(out byte[] vector)
    {
        var keys = World.Current.Services.Get<InstallationKeys>();
        vector = keys.SessionVector;
        var cipher = Aes.Create();
        cipher.Key = keys.SessionKey;
        return cipher;
    }
}

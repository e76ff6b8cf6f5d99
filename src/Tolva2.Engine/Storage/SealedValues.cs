using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Tolva2.Engine;

/// <summary>Numbers and texts as a file. Its first line is a checksum of the rest, which tells whether that is whole, and which it is.</summary>
static class SealedValues
{
    public const int SealLength = 2 * SHA256.HashSizeInBytes;

    public static byte[] Write(Dictionary<string, object> values)
    {
        var body = Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(values));
        return [.. Encoding.ASCII.GetBytes(Checksum(body) + "\n"), .. body];
    }

    /// <summary>Empty where nothing is.</summary>
    public static string SealOf(ReadOnlySpan<byte> file) =>
        Encoding.ASCII.GetString(file[..Math.Min(file.Length, SealLength)]);

    public static bool TryRead(
        byte[] file,
        [NotNullWhen(true)] out Dictionary<string, object>? values
    )
    {
        values = null;
        if (file.Length <= SealLength)
            return false;
        var body = file.AsSpan(SealLength + 1);
        if (
            SealOf(file) != Checksum(body)
            || !Json.TryRead(Encoding.UTF8.GetString(body), out values)
        )
            return false;
        foreach (var (key, value) in values)
            values[key] = value switch
            {
                // What only a newer version understands stays as that wrote it.
                long number when number == (int)number => (int)number,
                double number when number == double.Parse($"{(float)number}") => (float)number,
                _ => value,
            };
        return true;
    }

    static string Checksum(ReadOnlySpan<byte> body) => Convert.ToHexString(SHA256.HashData(body));
}

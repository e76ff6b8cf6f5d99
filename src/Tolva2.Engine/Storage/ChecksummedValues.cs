using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Tolva2.Engine;

/// <summary>
/// File format of the preferences. The first line is a checksum of the rest. It shows whether the file is complete, and
/// identifies it.
/// </summary>
static class ChecksummedValues
{
    public const int ChecksumLength = 2 * SHA256.HashSizeInBytes;

    public static byte[] Serialize(Dictionary<string, object> values)
    {
        var body = Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(values));
        return [.. Encoding.ASCII.GetBytes(ComputeChecksum(body) + "\n"), .. body];
    }

    /// <summary>Returns the checksum at the beginning of a file, or an empty text for an empty file.</summary>
    public static string ReadChecksum(ReadOnlySpan<byte> file) =>
        Encoding.ASCII.GetString(file[..Math.Min(file.Length, ChecksumLength)]);

    public static bool TryParse(
        byte[] file,
        [NotNullWhen(true)] out Dictionary<string, object>? values
    )
    {
        values = null;
        if (file.Length <= ChecksumLength)
            return false;
        var body = file.AsSpan(ChecksumLength + 1);
        if (
            ReadChecksum(file) != ComputeChecksum(body)
            || !Json.TryParse(Encoding.UTF8.GetString(body), out values)
        )
            return false;
        foreach (var (key, value) in values)
            values[key] = value switch
            {
                // The parser returns long and double. Values too large or precise for int and float stay as they are.
                long number when number == (int)number => (int)number,
                double number when number == double.Parse($"{(float)number}") => (float)number,
                _ => value,
            };
        return true;
    }

    static string ComputeChecksum(ReadOnlySpan<byte> body) =>
        Convert.ToHexString(SHA256.HashData(body));
}

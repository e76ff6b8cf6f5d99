namespace Tolva2.Engine;

/// <summary>Files that somebody else may hold for a moment, such as a virus scanner.</summary>
static class PatientFile
{
    const int MostTries = 10;

    static readonly TimeSpan BetweenTries = TimeSpan.FromMilliseconds(100);

    /// <summary>Its first bytes: none where there is no file, and null where it cannot be read.</summary>
    public static byte[]? Read(string path, int most = int.MaxValue)
    {
        try
        {
            return File.Exists(path) ? Try(() => ReadNow(path, most)) : [];
        }
        catch (Exception e) when (IsRefusal(e))
        {
            return null;
        }
    }

    /// <summary>Replaces what is there. A move that may not do so leaves a copy behind where it fails.</summary>
    public static void Move(string from, string to) =>
        Try(() =>
        {
            File.Move(from, to, overwrite: true);
            return true;
        });

    static byte[] ReadNow(string path, int most)
    {
        using var file = File.OpenRead(path);
        var bytes = new byte[Math.Min(file.Length, most)];
        file.ReadExactly(bytes);
        return bytes;
    }

    static T Try<T>(Func<T> act)
    {
        for (var left = MostTries; ; left--)
            try
            {
                return act();
            }
            catch (Exception e) when (left > 1 && IsRefusal(e))
            {
                Thread.Sleep(BetweenTries);
            }
    }

    static bool IsRefusal(Exception e) => e is IOException or UnauthorizedAccessException;
}

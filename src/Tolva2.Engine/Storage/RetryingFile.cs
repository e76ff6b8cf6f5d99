namespace Tolva2.Engine;

/// <summary>Files that somebody else may hold for a moment, such as a virus scanner.</summary>
static class RetryingFile
{
    const int MaxTries = 10;

    static readonly TimeSpan RetryDelay = TimeSpan.FromMilliseconds(100);

    /// <summary>Its first bytes: none where there is no file, and null where it cannot be read.</summary>
    public static byte[]? Read(string path, int maxBytes = int.MaxValue)
    {
        try
        {
            return File.Exists(path) ? Retry(() => ReadOnce(path, maxBytes)) : [];
        }
        catch (Exception e) when (IsAccessError(e))
        {
            return null;
        }
    }

    /// <summary>Replaces what is there. A move that may not do so leaves a copy behind where it fails.</summary>
    public static void Move(string from, string to) =>
        Retry(() =>
        {
            File.Move(from, to, overwrite: true);
            return true;
        });

    static byte[] ReadOnce(string path, int maxBytes)
    {
        using var file = File.OpenRead(path);
        var bytes = new byte[Math.Min(file.Length, maxBytes)];
        file.ReadExactly(bytes);
        return bytes;
    }

    static T Retry<T>(Func<T> action)
    {
        for (var left = MaxTries; ; left--)
            try
            {
                return action();
            }
            catch (Exception e) when (left > 1 && IsAccessError(e))
            {
                Thread.Sleep(RetryDelay);
            }
    }

    static bool IsAccessError(Exception e) => e is IOException or UnauthorizedAccessException;
}

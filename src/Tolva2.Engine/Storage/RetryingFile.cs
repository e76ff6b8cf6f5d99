namespace Tolva2.Engine;

/// <summary>
/// Reads and moves files that another program, such as a virus scanner, may lock for a moment. Tries again for about a second.
/// </summary>
static class RetryingFile
{
    const int MaxTries = 10;

    static readonly TimeSpan RetryDelay = TimeSpan.FromMilliseconds(100);

    /// <summary>Returns the first bytes of a file. They are empty if it does not exist, and null if it cannot be read.</summary>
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

    /// <summary>
    /// Moves a file and replaces an existing one. If this were forbidden, a failed move could leave a copy behind.
    /// </summary>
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

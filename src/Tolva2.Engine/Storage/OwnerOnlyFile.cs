namespace Tolva2.Engine;

/// <summary>Files that others can neither read nor lock.</summary>
public static class OwnerOnlyFile
{
    /// <summary>
    /// Opens it for writing, for this program alone. A new one is closed to other people from its first moment; Windows keeps them
    /// from the whole folder of a user's own data.
    /// </summary>
    public static FileStream Open(string path, FileMode mode)
    {
        var options = new FileStreamOptions
        {
            Mode = mode,
            Access = FileAccess.Write,
            Share = FileShare.None,
        };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new(path, options);
    }
}

namespace Tolva2.Engine;

/// <summary>Opens files that other users of the computer cannot read.</summary>
public static class OwnerOnlyFile
{
    /// <summary>
    /// Opens a file for writing, and locks it for other programs. If the file is new, only the current user can read it. On
    /// Windows, the folder for user data already ensures this.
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

namespace Tolva2.Boot;

/// <summary>A version of the game as three numbers.</summary>
public readonly record struct VersionData(int Major, int Minor, int Patch)
{
    public static readonly VersionData Empty;

    public bool IsValid() => Major >= 0 && Minor >= 0 && Patch >= 0 && (Major | Minor | Patch) != 0;

    public bool IsLessThanOrEqual(VersionData other) =>
        (Major, Minor, Patch).CompareTo((other.Major, other.Minor, other.Patch)) <= 0;

    public override string ToString() => $"{Major}.{Minor}.{Patch}";
}

public static class VersionParser
{
    public static bool TryParse(string? version, out VersionData data)
    {
        data = VersionData.Empty;
        var pieces = version?.Split('.') ?? [];
        if (
            pieces.Length != 3
            || !TryParseNumber(pieces[0], out var major)
            || !TryParseNumber(pieces[1], out var minor)
            || !TryParseNumber(pieces[2], out var patch)
        )
            return false;
        data = new(major, minor, patch);
        return data.IsValid();
    }

    static bool TryParseNumber(string versionPart, out int number) =>
        int.TryParse(versionPart, out number);
}

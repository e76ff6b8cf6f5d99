namespace Tolva2.Profiles;

/// <summary>Names from which opponents take theirs.</summary>
public sealed class PseudoPool(IReadOnlyList<string> strings)
{
    /// <summary>For a length without an upper limit.</summary>
    public const int NoLimit = -1;

    public IReadOnlyList<string> Strings => strings;

    /// <summary>A random name that is longer than the first number and shorter than the second; empty if there is none.</summary>
    public string GetRandomString(int minCharacterCount, int maxCharacterCount = NoLimit)
    {
        var isUnlimited = maxCharacterCount == NoLimit;
        if (!isUnlimited && maxCharacterCount < minCharacterCount)
            return Warn("Error string size asked with");
        var fitting = strings
            .Where(name =>
                name.Length > minCharacterCount && (isUnlimited || name.Length < maxCharacterCount)
            )
            .ToList();
        return fitting.Count > 0 ? Dice.Game.Pick(fitting) : Warn("No string selection found with");

        string Warn(string what)
        {
            Log.Warning($"{what} min:{minCharacterCount} max:{maxCharacterCount} return empty");
            return "";
        }
    }
}

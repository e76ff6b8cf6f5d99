namespace Tolva2.Profiles;

/// <summary>Names from which opponents take theirs.</summary>
public sealed class PseudoPool(IReadOnlyList<string> strings)
{
    /// <summary>For a length without an upper limit.</summary>
    public const int NoLimit = -1;

    public IReadOnlyList<string> Names => strings;

    /// <summary>A random name that is longer than the first number and shorter than the second; empty if there is none.</summary>
    public string GetRandomString(int minCharacterCount, int maxCharacterCount = NoLimit)
    {
        var isUnlimited = maxCharacterCount == NoLimit;
        if (!isUnlimited && maxCharacterCount < minCharacterCount)
            return WarnAndReturnEmpty("Error string size asked with");
        var fitting = strings
            .Where(name =>
                name.Length > minCharacterCount && (isUnlimited || name.Length < maxCharacterCount)
            )
            .ToList();
        return fitting.Count > 0
            ? Dice.Game.Pick(fitting)
            : WarnAndReturnEmpty("No string selection found with");

        string WarnAndReturnEmpty(string reason)
        {
            Log.Warning($"{reason} min:{minCharacterCount} max:{maxCharacterCount} return empty");
            return "";
        }
    }
}

namespace Tolva2.Profiles;

/// <summary>List of names from which bots and opponents get a random one.</summary>
public sealed class PseudoPool(IReadOnlyList<string> strings)
{
    /// <summary>Value for maxCharacterCount if names can have any length.</summary>
    public const int NoLimit = -1;

    public IReadOnlyList<string> Names => strings;

    /// <summary>Returns a random name longer than the minimum and shorter than the maximum, or "" if there is none.</summary>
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

using System.Globalization;

namespace Tolva2.Engine;

/// <summary>Pictures that texts can show by the tags "sprite name=CO", "sprite=2" or "sprite index=2".</summary>
public static class TextSprites
{
    static readonly Dictionary<string, Picture?> ByName = [];
    static readonly Dictionary<int, Picture> ByNumber = [];

    public static void Add(string name, Picture picture, int? number = null)
    {
        ByName[name] = picture;
        if (number is { } known)
            ByNumber[known] = picture;
    }

    internal static Picture? Find(ReadOnlySpan<char> name)
    {
        if (int.TryParse(name, CultureInfo.InvariantCulture, out var number))
            return ByNumber.GetValueOrDefault(number);
        var names = ByName.GetAlternateLookup<ReadOnlySpan<char>>();
        if (names.TryGetValue(name, out var picture))
            return picture;
        Log.Warning($"A text shows the picture '{name}', which does not exist");
        return names[name] = null;
    }
}

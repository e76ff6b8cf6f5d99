namespace Tolva2.Match;

/// <summary>
/// Colours with which effects replace the normal colour of something, such as land. The latest colour is shown until its effect
/// ends.
/// </summary>
public sealed class ColourOverrides
{
    readonly List<(object Source, Colour Colour)> _overrides = [];

    /// <summary>The colour to show, or null for the normal one.</summary>
    public Colour? ActiveColour => _overrides is [.., var last] ? last.Colour : default(Colour?);

    /// <summary>Sets the colour of an effect, which passes itself as the source. Null removes the colour again.</summary>
    public void Paint(object source, Colour? colour)
    {
        _overrides.RemoveAll(entry => entry.Source == source);
        if (colour is { } newColour)
            _overrides.Add((source, newColour));
    }
}

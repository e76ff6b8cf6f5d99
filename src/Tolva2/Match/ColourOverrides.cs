namespace Tolva2.Match;

/// <summary>Colours over the own one of a thing. Several may paint it at once; the last one shows, until whoever put it there takes it away.</summary>
public sealed class ColourOverrides
{
    readonly List<(object Painter, Colour Colour)> _overrides = [];

    /// <summary>Nothing where the thing shows its own colour.</summary>
    public Colour? ActiveColour => _overrides is [.., var last] ? last.Colour : default(Colour?);

    /// <summary>Without a colour, the painter takes its own away.</summary>
    public void Paint(object source, Colour? colour)
    {
        _overrides.RemoveAll(coat => coat.Painter == source);
        if (colour is { } paint)
            _overrides.Add((source, paint));
    }
}

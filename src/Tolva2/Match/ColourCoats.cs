namespace Tolva2.Match;

/// <summary>Colours over the own one of a thing. Several may paint it at once; the last one shows, until whoever put it there takes it away.</summary>
public sealed class ColourCoats
{
    readonly List<(object Painter, Colour Colour)> _coats = [];

    /// <summary>Nothing where the thing shows its own colour.</summary>
    public Colour? Top => _coats is [.., var last] ? last.Colour : default(Colour?);

    /// <summary>Without a colour, the painter takes its own away.</summary>
    public void Paint(object painter, Colour? colour)
    {
        _coats.RemoveAll(coat => coat.Painter == painter);
        if (colour is { } paint)
            _coats.Add((painter, paint));
    }
}

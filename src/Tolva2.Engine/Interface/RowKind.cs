namespace Tolva2.Engine;

/// <summary>Rows that are made and filled alike: what left a <see cref="RecyclingList"/> serves for another one of its kind.</summary>
public sealed class RowKind
{
    RowKind(Func<Element> make, Action<Element, int> fill) => (Make, Fill) = (make, fill);

    internal Func<Element> Make { get; }

    internal Action<Element, int> Fill { get; }

    /// <param name="make">Builds an empty row.</param>
    /// <param name="fill">Shows what belongs to an index, whatever the row showed before.</param>
    public static RowKind Of<T>(Func<T> make, Action<T, int> fill)
        where T : Element => new(make, (row, index) => fill((T)row, index));
}

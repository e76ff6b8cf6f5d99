namespace Tolva2.Engine;

/// <summary>A kind of row in a <see cref="RecyclingList"/>, with the functions that create and fill such rows.</summary>
public sealed class RowKind
{
    RowKind(Func<Element> make, Action<Element, int> fill) => (CreateRow, Fill) = (make, fill);

    internal Func<Element> CreateRow { get; }

    internal Action<Element, int> Fill { get; }

    /// <summary>Returns a kind of row whose elements are of class <typeparamref name="T"/>.</summary>
    /// <param name="make">Creates the element for a row, still without data.</param>
    /// <param name="fill">Shows the data with this index in a row. The row may have shown another index before.</param>
    public static RowKind Create<T>(Func<T> make, Action<T, int> fill)
        where T : Element => new(make, (row, index) => fill((T)row, index));
}

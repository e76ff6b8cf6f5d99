using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Background for an <see cref="IslandView"/>: the sea, on which a few toy boats rock in the corners, away from texts.</summary>
public sealed class BoatSea : FullWidthElement
{
    public BoatSea()
        : base("Boat Sea")
    {
        Add(new SeaBackground());
        Add(new ToyBoatsView());
    }
}

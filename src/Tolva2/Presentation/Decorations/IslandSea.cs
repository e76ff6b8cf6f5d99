using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Background for a country: the sea with a boat and, in a wide window, an island in the lower right corner.</summary>
sealed class IslandSea : SeaBackground
{
    /// <summary>Width of the window from which on the island has room beside the nav bar, in canvas units.</summary>
    const float MinWidthForIsland = 2900;

    /// <summary>Opacity of the island. The country must look more vivid.</summary>
    const float IslandAlpha = 0.75f;

    readonly IslandView _island = new(Island.Beach) { Alpha = IslandAlpha };

    public IslandSea()
    {
        Add(new ToyBoatsView(count: 1));
        Add(_island.On(ElementLayout.BottomRight, x: -330, y: 140));
        _island.Object.LocalScale = new(0.65f);
    }

    protected override void OnExtraWidthChanged(float extraPerSide)
    {
        base.OnExtraWidthChanged(extraPerSide);
        _island.Object.IsActive = WindowWidth >= MinWidthForIsland;
    }
}

using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// Shadows of the plants and buildings on a country. They end at the edge of the land, instead of floating over the sea.
/// </summary>
sealed class CountryShadowsView : Element
{
    readonly CountryPaintView _paint;

    public CountryShadowsView(CountryPaintView paint, CountryPlantsView plants)
        : base("Shadows")
    {
        _paint = paint;
        MasksChildren = true;
        FillParent();
        Add(new UncutShadows(plants)).FillParent();
    }

    /// <summary>Draws the mask: the whole land, painted or not.</summary>
    protected override void Draw(Painter painter)
    {
        if (_paint.Picture is { } land)
            painter.Add(land, LocalArea, Colour.White);
    }

    sealed class UncutShadows(CountryPlantsView plants) : Element("Uncut Shadows")
    {
        protected override void Draw(Painter painter) => plants.DrawShadows(painter);
    }
}

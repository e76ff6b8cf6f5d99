using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// Mountains, forests, lakes and fields on the land of a country that has no paint yet. They are those of its matches, and shrink
/// away when the paint comes.
/// </summary>
sealed class CountryLandmarksView() : PaintReactingView("Landmarks")
{
    /// <summary>How near the paint comes until a thing begins to shrink, in canvas units.</summary>
    const float ShrinkDistance = 12;

    readonly List<(Picture Picture, Rect Area)> _landmarks = [];

    public void Place(CountryOutline outline)
    {
        _landmarks.Clear();
        Redraw();
        if (!outline.IsAllLand)
            return;
        foreach (var place in CountryLandscape.Get(outline).Landmarks)
            _landmarks.Add(
                (
                    place.Kind.Landmark!.GetOn(outline.GroundColours),
                    place.Area.Scaled(outline.LandscapeScale)
                )
            );
    }

    protected override void Draw(Painter painter)
    {
        foreach (var (picture, area) in _landmarks)
        {
            var scale = Math.Min(1, (area.X - PaintEnd) / ShrinkDistance);
            if (scale <= 0)
                continue;
            var size = area.Size * scale;
            painter.Add(
                picture,
                new(LocalArea.X + area.Centre.X - size.X / 2, LocalArea.Y + area.Y, size.X, size.Y),
                Colour.White
            );
        }
    }
}

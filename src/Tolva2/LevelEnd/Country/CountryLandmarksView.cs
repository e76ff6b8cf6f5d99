using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// Mountains, forests, lakes and fields on the land of a country that has no paint yet. They are those of its matches, and shrink
/// away when the paint comes.
/// </summary>
sealed class CountryLandmarksView() : PaintReactingView("Landmarks")
{
    /// <summary>Width of a mountain or lake, as a fraction of the place where it is.</summary>
    const float LandmarkWidth = 0.9f;

    /// <summary>Width of the plants in front of a mountain or lake, as a fraction of the same place.</summary>
    const float PlantWidth = 0.75f;

    /// <summary>Width of the narrowest place with a mountain or lake, in units of the landscape. Others have only plants.</summary>
    const float MinWidthForLandmark = 140;

    /// <summary>Width of plants that stand alone, as a fraction of their place.</summary>
    const float LonePlantWidth = 1.4f;

    /// <summary>How near the paint comes until a thing begins to shrink, in canvas units.</summary>
    const float ShrinkDistance = 12;

    readonly List<(Picture Picture, Rect Area)> _landmarks = [];

    /// <summary>Places things where the country has its towns and woods once it is painted.</summary>
    public void Place(CountryOutline outline)
    {
        _landmarks.Clear();
        Redraw();
        var (ground, dice) = (outline.GroundColours, new Dice(5));
        if (!outline.IsAllLand || ground.Landscape.Plants is not { Length: > 0 } plants)
            return;
        var landmarks = ground.Landscape.Places;
        foreach (var (i, place) in CountryLandscape.Get(outline).Places.Index())
        {
            var area = place.Ground.Scaled(outline.LandscapeScale);
            if (place.Area.Width < MinWidthForLandmark)
            {
                Add(dice.Pick(plants), area, LonePlantWidth, new(0.5f, 0));
                continue;
            }
            var side = i % 2;
            Add(landmarks[i % landmarks.Length], area, LandmarkWidth, new(side, 1));
            Add(dice.Pick(plants), area, PlantWidth, new(1 - side, 0));
        }

        // The position is that of the picture in the free part of the area, from 0 to 1.
        void Add(LandmarkPicture landmark, Rect area, float width, Vector2 position)
        {
            var size = LandmarkPicture.Size * (area.Width * width / LandmarkPicture.Size.X);
            var corner = position * (area.Size - size);
            _landmarks.Add(
                (landmark.GetOn(ground), new(area.X + corner.X, area.Y + corner.Y, size.X, size.Y))
            );
        }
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

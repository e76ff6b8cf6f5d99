using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>
/// Villages, woods and the monument on the painted part of a country, and lakes, mountains and wild plants on the rest. They grow and
/// vanish as soon as the paint has reached them.
/// </summary>
sealed class CountryPlantsView() : PaintReactingView("Plants")
{
    /// <summary>How far the paint runs beyond a place until its picture has its full size, in canvas units.</summary>
    const float GrowDistance = 25;

    /// <summary>Width of pictures, as a fraction of their place.</summary>
    const float PictureShare = 0.5f;

    /// <summary>How much villages and woods grow when the country is conquered.</summary>
    const float GrowthAfterConquest = 1.1f;

    /// <summary>Seconds until the villages and woods on the whole country have sprung up again.</summary>
    const float VillageWaveSeconds = 0.8f;

    /// <summary>How far the wave runs beyond a place until its picture has its new size, in canvas units.</summary>
    const float SpringDistance = 260;

    CountryOutline? _outline;

    /// <summary>Middle of the wave in which villages and woods grow after a conquest.</summary>
    Vector2 _waveCentre;

    /// <summary>How far that wave has come, in canvas units. 0 if the country is not conquered.</summary>
    float _waveRadius;

    public void Show(CountryOutline outline)
    {
        _outline = outline;
        Tweens.Kill(this);
        // The country may have another size now.
        if (_waveRadius > 0)
            _waveRadius = float.PositiveInfinity;
        Redraw();
    }

    /// <summary>Shows the villages as they were before a conquest.</summary>
    public void ResetVillages()
    {
        Tweens.Kill(this);
        _waveRadius = 0;
        Redraw();
    }

    /// <summary>
    /// Makes all villages and woods spring up again, in a wave that starts at a point. They are larger than before.
    /// </summary>
    public void GrowVillagesAround(Vector2 centre)
    {
        _waveCentre = centre;
        Tweens
            .FromTo(0, Size.Length() + SpringDistance, VillageWaveSeconds, radius =>
            {
                _waveRadius = radius;
                Redraw();
            })
            .WithTarget(this)
            .On(TimeSource.Unscaled);
    }

    protected override void Draw(Painter painter)
    {
        if (_outline is not { IsAllLand: true } outline)
            return;
        var landscape = CountryLandscape.Get(outline);
        var plant = outline.GroundColours.PlantPicture;
        foreach (var (i, place) in landscape.Places.Index())
            DrawPlace(painter, place, i % 2 == 0 ? DecorationPictures.House() : plant!, plant);
        if (landscape.Monument is { } monumentPlace)
            DrawPlace(painter, monumentPlace, Monument.Find(outline.Country)!.Picture, null);
    }

    void DrawPlace(Painter painter, FreePlace place, Picture ownPicture, Picture? wildPicture)
    {
        var scale = _outline!.LandscapeScale;
        var (foot, width) = (place.Foot * scale, PictureShare * place.Size * scale);
        var growth = GetGrowth(foot, width);
        var picture = growth > 0 ? ownPicture : wildPicture;
        if (picture is null)
            return;
        var distanceToPaint = foot.X - width / 2 - PaintEnd;
        width *= growth > 0 ? growth : Math.Clamp(distanceToPaint / GrowDistance, 0, 1);
        painter.Add(
            picture,
            new(
                LocalArea.X + foot.X - width / 2,
                LocalArea.Y + foot.Y,
                width,
                width * picture.Size.Y / picture.Size.X
            ),
            Colour.White
        );
    }

    /// <summary>Returns the size of a village or wood as a fraction of its usual size, or 0 if there is no paint yet.</summary>
    float GetGrowth(Vector2 foot, float width)
    {
        var distanceBehindWave = _waveRadius - Vector2.Distance(foot, _waveCentre);
        if (distanceBehindWave > 0)
            return GrowthAfterConquest
                * Easing.Evaluate(
                    Ease.OutBack,
                    Math.Min(1, distanceBehindWave / SpringDistance),
                    2
                );
        var distanceBehindPaint = PaintEnd - foot.X - width / 2;
        return distanceBehindPaint > 0
            ? Easing.Evaluate(Ease.OutBack, Math.Min(1, distanceBehindPaint / GrowDistance), 1)
            : 0;
    }
}

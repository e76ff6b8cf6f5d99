using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>Towns, woods and fields on the painted part of a country. They grow as soon as the paint has reached them.</summary>
sealed class CountryPlantsView() : PaintReactingView("Plants")
{
    /// <summary>Width and height of a monument, if the country is as large as <see cref="CountryLandscape.CountrySize"/>.</summary>
    const float MonumentSize = 175;

    /// <summary>How far the paint runs beyond a plant until the plant has its full size, in canvas units.</summary>
    const float GrowDistance = 25;

    /// <summary>How much plants and buildings grow when the country is conquered.</summary>
    const float GrowthAfterConquest = 1.1f;

    /// <summary>Seconds until the plants and buildings on the whole country have sprung up again.</summary>
    const float VillageWaveSeconds = 0.8f;

    /// <summary>How far the wave runs beyond a plant until the plant has its new size, in canvas units.</summary>
    const float SpringDistance = 260;

    /// <summary>Width and height of a tree, as fractions of its picture.</summary>
    static readonly Vector2 TreeShare = new(0.6f, 0.9f);

    readonly List<Plant> _plants = [];

    /// <summary>Middle of the wave in which plants and buildings grow after a conquest.</summary>
    Vector2 _waveCentre;

    /// <summary>How far that wave has come, in canvas units. 0 if the country is not conquered.</summary>
    float _waveRadius;

    /// <summary>Areas of the flag's cloth and pole, behind which no trees stand.</summary>
    Rect[] _flag = [];

    /// <summary>The same areas where the wave of a conquest has passed, because the flag is larger then.</summary>
    Rect[] _winnerFlag = [];

    public Colour LandColour
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    }

    /// <summary>Places towns, woods and fields on a country. The same country always gets the same ones.</summary>
    public void Place(CountryOutline outline)
    {
        _plants.Clear();
        FinishWave();
        Redraw();
        if (!outline.IsAllLand)
            return;
        foreach (var (kind, area, placeScale) in CountryLandscape.Get(outline).Places)
        {
            var foot = new Vector2(area.Centre.X, area.Y) * outline.LandscapeScale;
            var scale = placeScale * outline.LandscapeScale;
            if (kind.Monument is { } monument)
                _plants.Add(new(null, monument.Picture, foot, new(MonumentSize * scale), false));
            foreach (var thing in kind.Things)
                _plants.Add(
                    new(
                        thing.Picture,
                        null,
                        foot + new Vector2(thing.X, thing.Y) * scale,
                        PlantPicture.Size * thing.Scale * scale,
                        thing.IsNew
                    )
                );
        }
    }

    /// <summary>Leaves out the trees behind a flag.</summary>
    /// <param name="flag">Areas of its cloth and pole, measured from the country's lower left corner.</param>
    public void HideTreesBehind(Rect[] flag)
    {
        _flag = _winnerFlag = flag;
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
    /// Makes all plants and buildings spring up again, in a wave that starts at a point. They are larger than before, and there are
    /// more houses.
    /// </summary>
    /// <param name="flag">Areas of the new flag. Trees behind it do not grow again.</param>
    public void GrowVillagesAround(Vector2 centre, Rect[] flag)
    {
        _winnerFlag = flag;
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

    /// <summary>Lets a wave reach the whole country at once, because the country has another size now.</summary>
    void FinishWave()
    {
        Tweens.Kill(this);
        if (_waveRadius > 0)
            _waveRadius = float.PositiveInfinity;
    }

    protected override void Draw(Painter painter)
    {
        foreach (var plant in _plants)
            if (GetGrowth(plant) is > 0 and var growth)
                DrawPlant(painter, plant, growth);
    }

    /// <summary>Draws the shadows of all plants and buildings, for an element that cuts them off at the coast.</summary>
    public void DrawShadows(Painter painter)
    {
        var colour = PlantPicture.GetShadowColourOn(LandColour);
        foreach (var plant in _plants)
            if (plant.Picture?.Shadow is { } shadow && GetGrowth(plant) is > 0 and var growth)
                painter.Add(shadow, GetArea(plant, growth), colour);
    }

    /// <summary>Returns the size of a plant or building as a fraction of its usual size, or 0 if it is hidden.</summary>
    float GetGrowth(in Plant plant)
    {
        if (IsTreeBehind(GetDistanceBehindWave(plant) > 0 ? _winnerFlag : _flag, plant))
            return 0;
        if (GetDistanceBehindWave(plant) is > 0 and var distanceBehindWave)
            return GrowthAfterConquest
                * Easing.Evaluate(
                    Ease.OutBack,
                    Math.Min(1, distanceBehindWave / SpringDistance),
                    2
                );
        var distanceBehindPaint = PaintEnd - plant.Foot.X - plant.Size.X / 2;
        return distanceBehindPaint > 0 && !plant.IsNew
            ? Easing.Evaluate(Ease.OutBack, Math.Min(1, distanceBehindPaint / GrowDistance), 1)
            : 0;
    }

    static bool IsTreeBehind(Rect[] flag, in Plant plant)
    {
        // Only houses have lights.
        if (plant.Picture is not { IsFlat: false, DrawLights: null })
            return false;
        var (foot, size) = (plant.Foot, plant.Size * TreeShare);
        var tree = new Rect(foot.X - size.X / 2, foot.Y, size.X, size.Y);
        foreach (var area in flag)
            if (area.Overlaps(tree))
                return true;
        return false;
    }

    float GetDistanceBehindWave(in Plant plant) =>
        _waveRadius - Vector2.Distance(plant.Foot, _waveCentre);

    Rect GetArea(in Plant plant, float growth)
    {
        var size = plant.Size * growth;
        return new(
            LocalArea.X + plant.Foot.X - size.X / 2,
            LocalArea.Y + plant.Foot.Y - (plant.Picture is { IsFlat: true } ? size.Y / 2 : 0),
            size.X,
            size.Y
        );
    }

    void DrawPlant(Painter painter, in Plant plant, float growth)
    {
        var area = GetArea(plant, growth);
        if (plant.Monument is { } monument)
            painter.Add(monument, area, Colour.White);
        if (plant.Picture is not { } picture)
            return;
        painter.Add(picture.Sides, area, picture.GetSideColourOn(LandColour));
        painter.Add(picture.Top, area, picture.GetColourOn(LandColour));
        if (picture.Cover is { } cover)
            painter.Add(cover, area, picture.GetCoverColoursOn(LandColour).First);
        // Light shines out of the windows of a conquered country.
        if (GetDistanceBehindWave(plant) > 0 && picture.Lights is { } lights)
            painter.Add(lights, area, Colour.White);
    }

    /// <summary>A plant, building or field, or a monument. One of both pictures is null.</summary>
    readonly record struct Plant(
        PlantPicture? Picture,
        Picture? Monument,
        Vector2 Foot,
        Vector2 Size,
        bool IsNew
    );
}

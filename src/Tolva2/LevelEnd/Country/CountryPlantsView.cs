using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>Plants and villages on the painted part of a country. They grow as soon as the paint has reached them.</summary>
sealed class CountryPlantsView() : Element("Plants")
{
    /// <summary>Width and height of the squares in which one plant can grow, in canvas units.</summary>
    const float Spacing = 84;

    /// <summary>How far a plant can be from the middle of its square, as a fraction of the square.</summary>
    const float MaxOffset = 0.34f;
    const float EdgeDistance = 30;
    const int MaxAttempts = 5;
    const float Density = 0.85f;
    const float PlantScale = 0.74f;
    const float BuildingScale = 1.1f;

    /// <summary>Width and height of a village, in squares. Between two villages there is as much space again.</summary>
    const int VillageSquares = 2;

    /// <summary>Share of the squares in a village that have a building.</summary>
    const float BuildingShareInVillage = 0.75f;

    /// <summary>Share of the squares outside of all villages that have a building.</summary>
    const float BuildingShareOutside = 0.06f;
    const float SideDarkness = 0.25f;

    /// <summary>How much lighter the leaves of palms are than their trunks while there is no paint.</summary>
    const float WildCoverLightness = 0.2f;

    /// <summary>How far the paint runs beyond a plant until the plant has its full size, in canvas units.</summary>
    const float GrowDistance = 45;

    /// <summary>How many of the plants make way for houses when the country is conquered.</summary>
    const float NewHouseShare = 0.25f;

    /// <summary>How much plants and buildings grow when the country is conquered.</summary>
    const float GrowthAfterConquest = 1.1f;

    /// <summary>Seconds until the plants and buildings on the whole country have sprung up again.</summary>
    const float VillageWaveSeconds = 0.8f;

    /// <summary>How far the wave runs beyond a plant until the plant has its new size, in canvas units.</summary>
    const float SpringDistance = 260;

    /// <summary>How many of the plants also grow on land without paint, in the colours of the ground.</summary>
    const float WildShare = 0.6f;

    /// <summary>All plants and buildings, and what stands in the same place after the conquest.</summary>
    readonly List<(Plant Plant, Plant Successor)> _plants = [];

    Colour _wildColour;
    Colour _groundColour;

    /// <summary>Middle of the wave in which plants and buildings grow after a conquest.</summary>
    Vector2 _waveCentre;

    /// <summary>How far that wave has come, in canvas units. 0 if the country is not conquered.</summary>
    float _waveRadius;

    public Colour LandColour
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    }

    /// <summary>Where the paint ends, in canvas units from the left end of the country.</summary>
    public float PaintEnd
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Redraw();
        }
    }

    protected override bool UsesDrawCache => true;

    /// <summary>Picks places for plants on a country. The same country always gets the same ones.</summary>
    /// <param name="character">Area that the player's character covers, where nothing grows.</param>
    /// <param name="landmarks">Large things on the land without paint. No wild plants grow on them.</param>
    public void Place(CountryOutline outline, Rect character, CountryLandmarksView landmarks)
    {
        _plants.Clear();
        FinishWave();
        (_groundColour, _wildColour) = (
            outline.GroundColours.Top,
            outline.GroundColours.MarkColour
        );
        Redraw();
        if (!outline.IsAllLand)
            return;
        var style = LandStyle.Get(outline.Country, outline.GroundColours.Id);
        var (dice, spacing) = (new Dice(2), Spacing * outline.DetailScale);
        var houseDice = new Dice(3);
        var (columns, rows) = (outline.Size.X / spacing, outline.Size.Y / spacing);
        for (var row = 0; row < rows; row++)
        for (var column = 0; column < columns; column++)
        {
            var middle = new Vector2(
                (column + 0.5f) * spacing,
                outline.Size.Y - (row + 0.5f) * spacing
            );
            var foot = PickFoot(outline, middle, spacing, dice);
            var isBuilding = dice.Chance(
                IsInVillage(column, row) ? BuildingShareInVillage : BuildingShareOutside
            );
            var picture = isBuilding ? style.PickHouse(dice) : style.PickPlant(dice);
            var scale = outline.DetailScale * (isBuilding ? BuildingScale : PlantScale);
            var hasSecondCoverColour = dice.Chance(0.4f);
            var isWild = picture.IsPlant && dice.Chance(WildShare) && !landmarks.Covers(foot);
            if (!dice.Chance(Density) || character.Contains(foot) || !IsInland(outline, foot))
                continue;
            var plant = new Plant(picture, foot, scale, hasSecondCoverColour, isWild);
            var becomesHouse = picture.IsPlant && houseDice.Chance(NewHouseShare);
            var successor = becomesHouse
                ? plant with
                {
                    Picture = style.PickHouse(houseDice),
                    Scale = outline.DetailScale * BuildingScale,
                }
                : plant;
            _plants.Add((plant, successor));
        }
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

    /// <summary>Lets a wave reach the whole country at once, because the country has another size now.</summary>
    void FinishWave()
    {
        Tweens.Kill(this);
        if (_waveRadius > 0)
            _waveRadius = float.PositiveInfinity;
    }

    protected override void Draw(Painter painter)
    {
        foreach (var (plant, successor) in _plants)
        {
            var distanceBehindWave = _waveRadius - Vector2.Distance(plant.Foot, _waveCentre);
            var halfWidth = PlantPicture.Size.X * plant.Scale / 2;
            var distanceBehindPaint = PaintEnd - plant.Foot.X;
            if (distanceBehindWave > 0)
            {
                var growth = Math.Min(1, distanceBehindWave / SpringDistance);
                var size = GrowthAfterConquest * Easing.Evaluate(Ease.OutBack, growth, 2);
                DrawPlant(painter, successor, size, isPainted: true, isLit: true);
            }
            else if (distanceBehindPaint > halfWidth)
            {
                var growth = Math.Min(1, (distanceBehindPaint - halfWidth) / GrowDistance);
                var size = Easing.Evaluate(Ease.OutBack, growth, 1);
                DrawPlant(painter, plant, size, isPainted: true);
            }
            else if (plant.IsWild && distanceBehindPaint < -halfWidth)
                DrawPlant(painter, plant, 1, isPainted: false);
        }
    }

    /// <param name="growth">Size of the plant or building as a fraction of its usual size.</param>
    /// <param name="isPainted">Whether it stands on the player's land. If not, it has the colour of the ground.</param>
    /// <param name="isLit">Whether light shines out of the windows.</param>
    void DrawPlant(
        Painter painter,
        in Plant plant,
        float growth,
        bool isPainted,
        bool isLit = false
    )
    {
        var (picture, foot) = (plant.Picture, plant.Foot);
        var size = PlantPicture.Size * plant.Scale * growth;
        var area = new Rect(
            LocalArea.X + foot.X - size.X / 2,
            LocalArea.Y + foot.Y,
            size.X,
            size.Y
        );
        var colour = isPainted ? picture.GetColourOn(LandColour) : _wildColour;
        if (picture.Shadow is { } shadow)
            painter.Add(
                shadow,
                area,
                PlantPicture.GetShadowColourOn(isPainted ? LandColour : _groundColour)
            );
        painter.Add(picture.Sides, area, colour.Darker(SideDarkness));
        painter.Add(picture.Top, area, colour);
        if (picture.Cover is { } cover)
        {
            var (first, second) = picture.GetCoverColoursOn(LandColour);
            var coverColour = plant.HasSecondCoverColour ? second : first;
            painter.Add(
                cover,
                area,
                isPainted ? coverColour : _wildColour.Lighter(WildCoverLightness)
            );
        }
        if (isLit && picture.Lights is { } lights)
            painter.Add(lights, area, Colour.White);
    }

    /// <summary>Picks a place in a square, inland if possible. On narrow land, this may take a few attempts.</summary>
    static Vector2 PickFoot(CountryOutline outline, Vector2 middle, float squareSize, Dice dice)
    {
        var foot = middle;
        for (var i = 0; i < MaxAttempts; i++)
        {
            foot = middle + dice.PickPointInUnitCircle() * MaxOffset * squareSize;
            if (IsInland(outline, foot))
                break;
        }
        return foot;
    }

    /// <summary>Whether a square belongs to a village. The villages of neighbouring rows are offset from each other.</summary>
    static bool IsInVillage(int column, int row) =>
        (column / VillageSquares + row / VillageSquares) % 2 == 0;

    /// <summary>Whether a plant or building has room, which needs more land above its foot than below.</summary>
    static bool IsInland(CountryOutline outline, Vector2 foot)
    {
        var distance = EdgeDistance * outline.DetailScale;
        return outline.Contains(foot + new Vector2(distance, 0))
            && outline.Contains(foot - new Vector2(distance, 0))
            && outline.Contains(foot + new Vector2(0, distance * 1.5f))
            && outline.Contains(foot - new Vector2(0, distance * 0.6f));
    }

    readonly record struct Plant(
        PlantPicture Picture,
        Vector2 Foot,
        float Scale,
        bool HasSecondCoverColour,
        bool IsWild
    );
}

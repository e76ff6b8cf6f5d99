using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Forests, meadows and villages on the player's own land. They grow out of land that was just won, and duck
/// when the player's character runs over them.
/// </summary>
public sealed class LandPlantsView : Visual
{
    /// <summary>Width and height of the squares in which one plant can grow, in world units.</summary>
    const float Spacing = 2.8f;

    /// <summary>How far a plant can be from the middle of its square, as a fraction of the square.</summary>
    const float MaxOffset = 0.36f;

    /// <summary>Width and height of the areas in which plants and houses form a group, in world units.</summary>
    const float GroupSize = 4 * Spacing;

    /// <summary>How far the members of a group move towards its middle, as a fraction of the way.</summary>
    const float GroupDensity = 0.22f;

    /// <summary>Distance from the edge of the land, in world units.</summary>
    const float EdgeDistance = 1;

    /// <summary>Distance of buildings from the edge. Only large land has room for villages.</summary>
    const float BuildingEdgeDistance = 3;
    const float BuildingScale = 0.9f;

    /// <summary>Size of the villages around crossroads: how far buildings can be from both roads, in world units.</summary>
    const float VillageRadius = 7.5f;

    /// <summary>Share of the places in a village that have a house, from 0 to 1. Plants grow on the others.</summary>
    const float VillageHouseShare = 0.3f;

    /// <summary>Distance from a road within which single houses can stand between the villages.</summary>
    const float RoadsideDistance = 4;

    /// <summary>Share of the places beside a road that have a house, from 0 to 1.</summary>
    const float RoadsideHouseShare = 0.07f;

    /// <summary>Distance from the middle of a road within which nothing grows.</summary>
    const float RoadDistance = 1.3f;
    const float GrowSeconds = 0.35f;

    /// <summary>Plants grow in a wave that runs away from the character. Its speed, in world units per second.</summary>
    const float WaveSpeed = 45;

    /// <summary>Longest time until the wave begins to lift a plant, so that all of them stand within a second.</summary>
    const float MaxWaveSeconds = 0.45f;

    /// <summary>Seconds by which plants are late for the wave. A perfect circle would look mechanical.</summary>
    static readonly RandomRange GrowDelay = (0.05f, 0.2f);

    /// <summary>How near the character must be for a plant to duck, in world units.</summary>
    const float DuckDistance = 1.5f;
    const float DuckStrength = 0.5f;
    const float SideDarkness = 0.25f;

    /// <summary>Forests grow above this height of the ground (see <see cref="SurfaceTones.GetHeight"/>).</summary>
    const float ForestHeight = 0.5f;

    /// <summary>Meadows lie below this height.</summary>
    const float MeadowHeight = -0.9f;

    const float ForestDensity = 0.9f;
    const float MeadowDensity = 0.6f;

    /// <summary>Fraction of the squares between forests and meadows in which a plant can grow.</summary>
    const float Density = 0.12f;

    const float SecondRoofColourShare = 0.4f;

    static readonly RandomRange Scales = (0.8f, 1.2f);

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<MainCameraController> _camera = new();

    /// <summary>One plant for each square of the arena, row by row from the bottom.</summary>
    Plant[] _plants = [];
    (int Columns, int Rows) _size;
    Vector2 _corner;
    Vector2[] _landOutline = [];
    int _landVersion;

    public LandPlantsView() => RenderQueue = ArenaRenderQueues.TakenLand;

    public required PlayerBase Player { get; init; }

    public override Bounds Bounds => Player.OwnZone.AliveOrNull()?.LandView.Bounds ?? Bounds.Empty;

    protected override void OnStart()
    {
        var arena = _playground.Get().Bounds;
        _corner = arena.Min;
        _size = (
            (int)MathF.Ceiling(arena.Size.X / Spacing),
            (int)MathF.Ceiling(arena.Size.Y / Spacing)
        );
        _plants = new Plant[_size.Columns * _size.Rows];
    }

    protected override void Draw(DrawList list)
    {
        if (Player.OwnZone.AliveOrNull() is not { } land)
            return;
        if (_landOutline != land.ZonePoints)
            (_landOutline, _landVersion) = (land.ZonePoints, _landVersion + 1);
        var landColour = land.LandView.Tint;
        var roofColours = PlantPicture.GetRoofColoursOn(landColour);
        var view = _camera.Get().Camera.GetVisibleBounds().Grown(Spacing);
        var (from, to) = ((view.Min - _corner) / Spacing, (view.Max - _corner) / Spacing);
        // Plants that are farther down cover those behind them.
        for (var row = Math.Min((int)to.Y, _size.Rows - 1); row >= Math.Max(0, (int)from.Y); row--)
        for (
            var column = Math.Max(0, (int)from.X);
            column <= Math.Min((int)to.X, _size.Columns - 1);
            column++
        )
        {
            ref var plant = ref _plants[row * _size.Columns + column];
            if (plant.LandVersion != _landVersion)
                UpdatePlant(ref plant, land, column, row);
            if (plant.GrowTime is { } start && start < Clock.Time)
                DrawPlant(
                    list,
                    plant,
                    landColour,
                    plant.HasSecondRoofColour ? roofColours.Second : roofColours.First,
                    Clock.Time - start
                );
        }
    }

    /// <summary>Checks whether the plant still stands on the land, or can grow there now.</summary>
    void UpdatePlant(ref Plant plant, ZoneBase land, int column, int row)
    {
        if (plant.LandVersion == 0)
            plant = PickPlant(_corner + Spacing * new Vector2(column + 0.5f, row + 0.5f));
        // The player sees only plants grow that were in view before the land was won.
        var delay =
            plant.LandVersion == _landVersion - 1 ? PickGrowDelay(plant.Place) : -GrowSeconds;
        plant.LandVersion = _landVersion;
        plant.GrowTime =
            plant.Picture is { } picture
            && IsInside(
                land,
                plant.Place,
                picture.Roof is null ? EdgeDistance : BuildingEdgeDistance
            )
                ? plant.GrowTime ?? Clock.Time + delay
                : null;
    }

    float PickGrowDelay(Vector2 place) =>
        MathF.Min(Vector2.Distance(place, Player.Position.XY()) / WaveSpeed, MaxWaveSeconds)
        + GrowDelay.Pick(Dice.Effects);

    Plant PickPlant(Vector2 squareCentre)
    {
        var roads = Roads.GetDistances(squareCentre);
        var isBuilding = Dice.Effects.Chance(
            Math.Max(roads.X, roads.Y) < VillageRadius ? VillageHouseShare
            : Math.Min(roads.X, roads.Y) < RoadsideDistance ? RoadsideHouseShare
            : 0
        );
        var place = PickPlace(squareCentre);
        if (IsOnRoad(place))
            place = PickPlace(squareCentre);
        return new()
        {
            Picture =
                IsOnRoad(place) ? null
                : isBuilding ? PlantPicture.PickBuilding(Dice.Effects)
                : PickPicture(SurfaceTones.GetHeight(place)),
            Place = place,
            Scale = Scales.Pick(Dice.Effects) * (isBuilding ? BuildingScale : 1),
            HasSecondRoofColour = Dice.Effects.Chance(SecondRoofColourShare),
        };
    }

    /// <summary>Returns what grows at a place of this height, or null for nothing.</summary>
    static PlantPicture? PickPicture(float height)
    {
        var dice = Dice.Effects;
        if (height > ForestHeight)
            return dice.Chance(ForestDensity) ? PlantPicture.PickForForest(dice) : null;
        if (height < MeadowHeight)
            return dice.Chance(MeadowDensity) ? PlantPicture.PickForMeadow(dice) : null;
        return dice.Chance(Density) ? PlantPicture.Pick(dice) : null;
    }

    Vector2 PickPlace(Vector2 squareCentre)
    {
        var group = (squareCentre - _corner) / GroupSize;
        var middle = new Vector2(MathF.Floor(group.X) + 0.5f, MathF.Floor(group.Y) + 0.5f);
        return Vector2.Lerp(squareCentre, _corner + middle * GroupSize, GroupDensity)
            + Dice.Effects.PickPointInUnitCircle() * MaxOffset * Spacing;
    }

    static bool IsOnRoad(Vector2 place)
    {
        var distances = Roads.GetDistances(place);
        return Math.Min(distances.X, distances.Y) < RoadDistance;
    }

    static bool IsInside(ZoneBase land, Vector2 place, float edgeDistance) =>
        land.IsPointInside(place + new Vector2(edgeDistance, 0))
        && land.IsPointInside(place - new Vector2(edgeDistance, 0))
        && land.IsPointInside(place + new Vector2(0, edgeDistance))
        && land.IsPointInside(place - new Vector2(0, edgeDistance));

    void DrawPlant(DrawList list, in Plant plant, Colour landColour, Colour roofColour, float age)
    {
        var picture = plant.Picture!;
        var size = PlantPicture.Size * plant.Scale / ArenaScale.CanvasUnitsPerWorldUnit;
        var growth = Easing.Evaluate(Ease.OutBack, Math.Min(age, GrowSeconds), GrowSeconds);
        var nearness = 1 - Vector2.Distance(plant.Place, Player.Position.XY()) / DuckDistance;
        var duck = DuckStrength * Math.Clamp(nearness * 2, 0, 1);
        var pose =
            Matrix4x4.CreateTranslation(0, size.Y / 2, 0)
            * Matrix4x4.CreateScale(growth * (1 + duck / 2), growth * (1 - duck), 1)
            * Matrix4x4.CreateTranslation(plant.Place.WithZ(0));
        var colour = picture.GetColourOn(landColour);
        list.AddPicture(picture.Sides, size, pose, colour.Darker(SideDarkness));
        list.AddPicture(picture.Top, size, pose, colour);
        if (picture.Roof is { } roof)
            list.AddPicture(roof, size, pose, roofColour);
    }

    struct Plant
    {
        /// <summary>How the plant looks, or null if nothing grows in this square.</summary>
        public PlantPicture? Picture;
        public Vector2 Place;
        public float Scale;
        public bool HasSecondRoofColour;

        /// <summary>Number of the outline for which <see cref="GrowTime"/> was set, or 0 if it never was.</summary>
        public int LandVersion;

        /// <summary>When the plant begins to grow, or null if it does not stand on the player's land.</summary>
        public float? GrowTime;
    }
}

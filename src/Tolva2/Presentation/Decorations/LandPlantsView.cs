using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Towns, fields, forests and castles on the player's own land. They grow out of land that was just won, and duck when the
/// player's character runs over them.
/// </summary>
public sealed class LandPlantsView : Visual
{
    /// <summary>Plants grow in a wave that runs away from the character. Its speed, in world units per second.</summary>
    const float WaveSpeed = 45;

    /// <summary>Longest time until the wave begins to lift a plant, so that all of them stand within a second.</summary>
    const float MaxWaveSeconds = 0.45f;

    /// <summary>Seconds by which plants are late for the wave. A perfect circle would look mechanical.</summary>
    static readonly RandomRange GrowDelay = (0.05f, 0.2f);

    /// <summary>How near the character must be for a plant or building to duck, in world units.</summary>
    const float DuckDistance = 1.2f;
    const float DuckStrength = 0.6f;

    /// <summary>How far the largest picture reaches from its place, in world units.</summary>
    const float MaxPictureSize = 12;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<MainCameraController> _camera = new();

    /// <summary>Fields, lakes and hills, which everything else covers.</summary>
    Plant[] _flatPlants = [];
    Plant[] _plants = [];
    Vector2[] _landOutline = [];
    int _landVersion;
    float _landChangeTime;

    public LandPlantsView() => RenderQueue = ArenaRenderQueues.TakenLand;

    public required PlayerBase Player { get; init; }

    public override Bounds Bounds => Player.OwnZone.AliveOrNull()?.LandView.Bounds ?? Bounds.Empty;

    protected override void OnStart()
    {
        var style = LandStyle.GetFor(_playground.Get().Country, _playground.Get().GroundColours);
        var plan = new LandPlan(style)
            .Make(_playground.Get().Bounds)
            .ToLookup(item => item.Picture.IsFlat);
        _flatPlants = [.. plan[true].Select(item => new Plant(item))];
        _plants = [.. plan[false].Select(item => new Plant(item))];
    }

    protected override void OnLateUpdate()
    {
        if (Player.OwnZone.AliveOrNull() is not { } land || _landOutline == land.ZonePoints)
            return;
        (_landOutline, _landVersion) = (land.ZonePoints, _landVersion + 1);
        _landChangeTime = Clock.Time;
    }

    protected override void Draw(DrawList list)
    {
        if (Player.OwnZone.AliveOrNull() is not { } land)
            return;
        DrawPlants(list, _flatPlants, land, land.LandView.TopColour);
        DrawPlants(list, _plants, land, land.LandView.Tint);
    }

    void DrawPlants(DrawList list, Plant[] plants, ZoneBase land, Colour landColour)
    {
        var view = _camera.Get().Camera.GetVisibleBounds().Grown(MaxPictureSize);
        foreach (ref var plant in plants.AsSpan())
        {
            if (!view.Contains(plant.Item.Place))
                continue;
            if (plant.LandVersion != _landVersion)
                UpdatePlant(ref plant, land);
            if (plant.GrowTime is { } start && start < Clock.Time)
                DrawPlant(list, plant.Item, landColour, Clock.Time - start);
        }
    }

    /// <summary>Checks whether the plant still stands on the land, or can grow there now.</summary>
    void UpdatePlant(ref Plant plant, ZoneBase land)
    {
        // The player sees only plants grow that were in view before the land was won.
        var delay =
            plant.LandVersion == _landVersion - 1
                ? PickGrowDelay(plant.Item.Place)
                : -LandPlanItem.GrowSeconds;
        plant.LandVersion = _landVersion;
        plant.GrowTime = plant.Item.HasRoomOn(land)
            ? plant.GrowTime ?? _landChangeTime + delay
            : null;
    }

    float PickGrowDelay(Vector2 place) =>
        MathF.Min(Vector2.Distance(place, Player.Position.XY()) / WaveSpeed, MaxWaveSeconds)
        + GrowDelay.Pick(Dice.Effects);

    void DrawPlant(DrawList list, in LandPlanItem item, Colour landColour, float age)
    {
        var (picture, size) = (item.Picture, item.Size);
        var growth = LandPlanItem.GetGrowth(age);
        var pose = picture.IsFlat
            ? Matrix4x4.CreateScale(1, growth, 1)
                * Matrix4x4.CreateRotationZ(item.Angle)
                * Matrix4x4.CreateTranslation(item.Place.WithZ(0))
            : item.GetStandingPose(growth * GetHeightNearPlayer(item));
        if (picture.Shadow is { } shadow)
            list.AddPicture(shadow, size, pose, PlantPicture.GetShadowColourOn(landColour));
        list.AddPicture(picture.Sides, size, pose, picture.GetSideColourOn(landColour));
        list.AddPicture(picture.Top, size, pose, picture.GetColourOn(landColour));
        if (picture.Cover is not { } cover)
            return;
        var (first, second) = picture.GetCoverColoursOn(landColour);
        list.AddPicture(cover, size, pose, item.HasSecondCoverColour ? second : first);
    }

    /// <summary>Returns to which fraction of its height a plant or building ducks, or 1 if the player's character is not near.</summary>
    float GetHeightNearPlayer(in LandPlanItem item)
    {
        var distance = MathF.Sqrt(LandRoom.GetBody(item).DistanceSquaredTo(Player.Position.XY()));
        var nearness = 1 - distance / DuckDistance;
        return 1 - DuckStrength * Math.Clamp(nearness * 2, 0, 1);
    }

    struct Plant(LandPlanItem item)
    {
        public readonly LandPlanItem Item = item;

        /// <summary>Number of the outline for which <see cref="GrowTime"/> was set, or 0 if it never was.</summary>
        public int LandVersion;

        /// <summary>When the plant begins to grow, or null if it does not stand on the player's land.</summary>
        public float? GrowTime;
    }
}

using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Towns, fields, forests and castles on the player's own land. They grow out of land that was just won. Where a character is,
/// they duck and fade, so that the character stands out.
/// </summary>
public sealed class LandPlantsView : Visual
{
    /// <summary>Plants grow in a wave that runs away from the character. Its speed, in world units per second.</summary>
    const float WaveSpeed = 45;

    /// <summary>Longest time until the wave begins to lift a plant, so that all of them stand within a second.</summary>
    const float MaxWaveSeconds = 0.45f;

    /// <summary>Seconds by which plants are late for the wave. A perfect circle would look mechanical.</summary>
    static readonly RandomRange GrowDelay = (0.05f, 0.2f);

    /// <summary>How near a character must be for a plant or building to duck and fade, in world units.</summary>
    const float YieldDistance = 2.8f;

    /// <summary>How near a character must be for a plant or building to duck and fade completely, in world units.</summary>
    const float FullYieldDistance = 1.3f;
    const float DuckStrength = 0.35f;

    /// <summary>How much of the land's colour is mixed into a plant or building that has faded, from 0 to 1.</summary>
    const float FadeStrength = 0.7f;

    /// <summary>How far the largest picture reaches from its place, in world units.</summary>
    const float MaxPictureSize = 8;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<MainCameraController> _camera = new();

    /// <summary>Fields, lakes and hills, which everything else covers.</summary>
    Plant[] _flatPlants = [];
    Plant[] _plants = [];

    /// <summary>Positions of the characters that are in view in this frame.</summary>
    readonly List<Vector2> _characters = [];
    Vector2[] _landOutline = [];
    int _landVersion;
    float _landChangeTime;

    public LandPlantsView() => RenderQueue = ArenaRenderQueues.LandPlants;

    public required PlayerBase Player { get; init; }

    public required GroundView Ground { get; init; }

    public override Bounds Bounds => Player.OwnZone.AliveOrNull()?.LandView.Bounds ?? Bounds.Empty;

    protected override void OnStart()
    {
        var style = LandStyle.GetFor(_playground.Get().Country, _playground.Get().GroundColours);
        var plan = new LandPlan(style)
            .Make(_playground.Get().Bounds, Ground.RiverCourses)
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
        var view = _camera.Get().Camera.GetVisibleBounds().Grown(MaxPictureSize);
        FindCharacters(view);
        DrawPlants(list, _flatPlants, land, land.LandView.TopColour, view);
        DrawPlants(list, _plants, land, land.LandView.Tint, view);
    }

    void FindCharacters(Bounds view)
    {
        _characters.Clear();
        if (IGameModeController.Current is not { Characters: var characters })
            return;
        for (var i = 0; i < characters.Count; i++)
            if (
                characters[i].AliveOrNull() is { IsDead: false } character
                && view.Contains(character.Position.XY())
            )
                _characters.Add(character.Position.XY());
    }

    void DrawPlants(DrawList list, Plant[] plants, ZoneBase land, Colour landColour, Bounds view)
    {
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
        var yielding = picture.IsFlat ? 0 : GetYielding(item);
        var pose = picture.IsFlat
            ? item.GetLyingPose(growth)
            : item.GetStandingPose(growth * (1 - DuckStrength * yielding));
        var fading = FadeStrength * yielding;
        if (picture.Shadow is { } shadow)
            AddLayer(shadow, PlantPicture.GetShadowColourOn(landColour));
        AddLayer(picture.Sides, picture.GetSideColourOn(landColour));
        AddLayer(picture.Top, picture.GetColourOn(landColour));
        if (picture.Cover is not { } cover)
            return;
        var (first, second) = picture.GetCoverColoursOn(landColour);
        AddLayer(cover, item.HasSecondCoverColour ? second : first);

        void AddLayer(Picture layer, Colour colour) =>
            list.AddPicture(layer, size, pose, colour.Mix(landColour.WithAlpha(colour.A), fading));
    }

    /// <summary>Returns how far a plant or building ducks and fades for the nearest character, from 0 to 1.</summary>
    float GetYielding(in LandPlanItem item)
    {
        var body = LandRoom.GetBody(item);
        var nearest = YieldDistance * YieldDistance;
        foreach (var character in _characters)
            nearest = MathF.Min(nearest, body.DistanceSquaredTo(character));
        return Math.Clamp(
            (YieldDistance - MathF.Sqrt(nearest)) / (YieldDistance - FullYieldDistance),
            0,
            1
        );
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

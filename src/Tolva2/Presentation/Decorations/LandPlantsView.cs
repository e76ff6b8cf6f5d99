using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Towns, fields, woods and castles on land. They grow out of land that was just won. Where a character is, they duck and fade, so
/// that the character stands out.
/// </summary>
public sealed class LandPlantsView : Visual
{
    /// <summary>Seconds until a plant grows on land that was just won.</summary>
    static readonly RandomRange GrowDelay = (0.05f, 0.5f);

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

    /// <summary>Outlines of all land in the last frame.</summary>
    readonly List<Vector2[]> _outlines = [];

    /// <summary>Positions of the characters that are in view in this frame.</summary>
    readonly List<Vector2> _characters = [];
    Vector2[]? _arena;
    Plant[] _plants = [];
    int _landVersion;
    float _landChangeTime;

    public LandPlantsView() => RenderQueue = ArenaRenderQueues.LandPlants;

    /// <summary>
    /// Whether the plants stand on land of rivals, and not on that of the player. There are fewer of them, in quieter colours.
    /// </summary>
    public required bool IsForRivals { get; init; }

    public required GroundView Ground { get; init; }

    public override Bounds Bounds => _playground.Get().Bounds;

    protected override void OnLateUpdate()
    {
        if (IGameModeController.Current is not { } mode)
            return;
        if (_arena != _playground.Get().Points)
            PlanArena();
        if (!HasLandChanged(mode.Zones))
            return;
        _outlines.Clear();
        for (var i = 0; i < mode.Zones.Count; i++)
            _outlines.Add(mode.Zones[i].ZonePoints);
        (_landVersion, _landChangeTime) = (_landVersion + 1, Clock.Time);
    }

    void PlanArena()
    {
        var arena = _playground.Get();
        _arena = arena.Points;
        var style = LandStyle.GetFor(arena.Country, arena.GroundColours);
        _plants =
        [
            .. new LandPlan(style, IsForRivals)
                .Make(arena.Bounds, Ground.RiverCourses)
                // Trees and houses cover fields and meadows.
                .OrderByDescending(item => item.Picture.IsFlat)
                .Select(item => new Plant(item)),
        ];
    }

    bool HasLandChanged(IReadOnlyList<ZoneBase> zones)
    {
        if (zones.Count != _outlines.Count)
            return true;
        for (var i = 0; i < zones.Count; i++)
            if (zones[i].ZonePoints != _outlines[i])
                return true;
        return false;
    }

    protected override void Draw(DrawList list)
    {
        if (IGameModeController.Current is not { } mode)
            return;
        var view = _camera.Get().Camera.GetVisibleBounds().Grown(MaxPictureSize);
        FindCharacters(mode, view);
        foreach (ref var plant in _plants.AsSpan())
        {
            if (!view.Contains(plant.Item.Place))
                continue;
            if (plant.LandVersion != _landVersion)
                UpdatePlant(ref plant, mode.Zones);
            if (plant.Land.AliveOrNull() is { } land && plant.GrowTime < Clock.Time)
                DrawPlant(list, plant.Item, land.LandView, Clock.Time - plant.GrowTime);
        }
    }

    void FindCharacters(IGameModeController mode, Bounds view)
    {
        _characters.Clear();
        for (var i = 0; i < mode.Characters.Count; i++)
            if (
                mode.Characters[i].AliveOrNull() is { IsDead: false } character
                && view.Contains(character.Position.XY())
            )
                _characters.Add(character.Position.XY());
    }

    /// <summary>Finds the land on which the plant stands now.</summary>
    void UpdatePlant(ref Plant plant, IReadOnlyList<ZoneBase> zones)
    {
        var land = default(ZoneBase);
        for (var i = 0; i < zones.Count && land is null; i++)
            if (zones[i].LandView.BelongsToRival == IsForRivals && plant.Item.HasRoomOn(zones[i]))
                land = zones[i];
        // The player sees only plants grow that were in view before the land was won.
        if (land != plant.Land)
            plant.GrowTime =
                plant.LandVersion == _landVersion - 1
                    ? _landChangeTime + GrowDelay.Pick(Dice.Effects)
                    : _landChangeTime - LandPlanItem.GrowSeconds;
        (plant.Land, plant.LandVersion) = (land, _landVersion);
    }

    void DrawPlant(DrawList list, in LandPlanItem item, LandView land, float age)
    {
        var picture = item.Picture;
        var landColour = picture.IsFlat ? land.TopColour : land.Tint;
        var colours = IsForRivals
            ? picture.GetRivalColoursOn(landColour)
            : picture.GetColoursOn(landColour, item.HasSecondCoverColour);
        var yielding = picture.IsFlat ? 0 : GetYielding(item);
        picture.AddTo(
            list,
            item.Size,
            item.GetPose(LandPlanItem.GetGrowth(age) * (1 - DuckStrength * yielding)),
            colours.Faded(landColour, FadeStrength * yielding)
        );
    }

    /// <summary>Returns how far a plant or building ducks and fades for the nearest character, from 0 to 1.</summary>
    float GetYielding(in LandPlanItem item)
    {
        var nearest = YieldDistance * YieldDistance;
        foreach (var character in _characters)
            nearest = MathF.Min(nearest, item.Body.DistanceSquaredTo(character));
        return Math.Clamp(
            (YieldDistance - MathF.Sqrt(nearest)) / (YieldDistance - FullYieldDistance),
            0,
            1
        );
    }

    struct Plant(LandPlanItem item)
    {
        public readonly LandPlanItem Item = item;

        /// <summary>Number of the change of land after which <see cref="Land"/> was found, or 0 if it never was.</summary>
        public int LandVersion;

        /// <summary>The land on which the plant stands, or null.</summary>
        public ZoneBase? Land;

        public float GrowTime;
    }
}

using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Fields, meadows and small groups of trees and houses on the land of rivals. They have the colour of the land, so that they
/// are quieter than what is on the player's own land.
/// </summary>
public sealed class RivalPlantsView : Visual
{
    /// <summary>Seconds until a plant grows on land that was just won.</summary>
    static readonly RandomRange GrowDelay = (0.2f, 0.6f);

    /// <summary>Opacity of fields and meadows, which are clearer on the player's own land.</summary>
    const float FieldOpacity = 0.7f;

    /// <summary>How far a picture reaches from its place at most, in world units.</summary>
    const float MaxPictureSize = 4;

    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<MainCameraController> _camera = new();

    /// <summary>Outlines of all land in the last frame.</summary>
    readonly List<Vector2[]> _outlines = [];
    Vector2[]? _arena;
    Plant[] _plants = [];
    int _landVersion;
    float _landChangeTime;

    public RivalPlantsView() => RenderQueue = ArenaRenderQueues.LandPlants;

    public required GroundView Ground { get; init; }

    public override Bounds Bounds => _playground.Get().Bounds;

    protected override void OnLateUpdate()
    {
        if (_arena != _playground.Get().Points)
            PlanArena();
        if (IGameModeController.Current is not { } mode || !HasLandChanged(mode.Zones))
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
            .. new LandPlan(style, isForRivals: true)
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

    /// <summary>Finds the land on which the plant stands now.</summary>
    void UpdatePlant(ref Plant plant, IReadOnlyList<ZoneBase> zones)
    {
        var land = default(ZoneBase);
        for (var i = 0; i < zones.Count && land is null; i++)
            if (zones[i].LandView.BelongsToRival && plant.Item.HasRoomOn(zones[i]))
                land = zones[i];
        // The player sees only plants grow that were in view before the land was won.
        if (land != plant.Land)
            plant.GrowTime =
                plant.LandVersion == _landVersion - 1
                    ? _landChangeTime + GrowDelay.Pick(Dice.Effects)
                    : _landChangeTime - LandPlanItem.GrowSeconds;
        (plant.Land, plant.LandVersion) = (land, _landVersion);
    }

    static void DrawPlant(DrawList list, in LandPlanItem item, LandView landView, float age)
    {
        var (picture, size) = (item.Picture, item.Size);
        var growth = LandPlanItem.GetGrowth(age);
        if (picture.IsFlat)
        {
            var (field, ground) = (item.GetLyingPose(growth), landView.TopColour);
            var (dark, light) = (picture.GetSideColourOn(ground), picture.GetColourOn(ground));
            list.AddPicture(picture.Sides, size, field, dark.WithAlpha(FieldOpacity));
            list.AddPicture(picture.Top, size, field, light.WithAlpha(FieldOpacity));
            return;
        }
        var (pose, land) = (item.GetStandingPose(growth), landView.Tint);
        if (picture.Shadow is { } shadow)
            list.AddPicture(shadow, size, pose, PlantPicture.GetShadowColourOn(land));
        var (sides, top, cover) = picture.GetRivalColoursOn(land);
        list.AddPicture(picture.Sides, size, pose, sides);
        list.AddPicture(picture.Top, size, pose, top);
        if (picture.Cover is { } upperLayer)
            list.AddPicture(upperLayer, size, pose, cover);
    }

    struct Plant(LandPlanItem item)
    {
        public readonly LandPlanItem Item = item;

        /// <summary>Number of the change of land after which <see cref="Land"/> was found, or 0 if it never was.</summary>
        public int LandVersion;

        /// <summary>The rival's land on which the plant stands, or null.</summary>
        public ZoneBase? Land;

        public float GrowTime;
    }
}

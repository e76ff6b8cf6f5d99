namespace Tolva2.WorldUi;

/// <summary>Base class for plants and houses that stand on a country of the map.</summary>
/// <param name="usualQueue">Drawing order while the country is not raised.</param>
abstract class CountryPlants(MapCountry country, Camera camera, int usualQueue) : Visual
{
    /// <summary>Camera height from which small plants and houses on land that somebody owns are hidden.</summary>
    protected const float DetailEndHeight = 220;

    /// <summary>How far plants can reach into the view from places outside, in world units.</summary>
    const float ViewMargin = 15;

    float _growthStartTime = float.NegativeInfinity;

    public override Bounds Bounds => Country.Shape.Bounds.Moved(Position.XY());

    protected MapCountry Country => country;

    protected float CameraHeight => -camera.Position.Z;

    /// <summary>Area of the map in which plants are visible.</summary>
    protected Bounds VisibleArea => camera.GetVisibleBounds().Grown(ViewMargin);

    /// <summary>Seconds since the last call of <see cref="Grow"/>, or infinity if there was none.</summary>
    protected float Age => Clock.Time - _growthStartTime;

    /// <summary>Shows the plants, which grow from nothing.</summary>
    public void Grow()
    {
        _growthStartTime = Clock.Time;
        Enabled = true;
    }

    /// <summary>Keeps the plants on top of their own country, but below raised neighbours.</summary>
    protected override void OnUpdate() =>
        RenderQueue =
            Country.MapLand.IsRaised ? MapRenderQueues.CoastLines
            : Country.MapLand.IsInFront ? MapRenderQueues.SceneryBesideRaised
            : usualQueue;
}

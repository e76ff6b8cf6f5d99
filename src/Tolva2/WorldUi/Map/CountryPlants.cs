namespace Tolva2.WorldUi;

/// <summary>Base class for plants and houses that stand on a country of the map.</summary>
abstract class CountryPlants(MapCountry country, Camera camera) : Visual
{
    float _growthStartTime = float.NegativeInfinity;

    public override Bounds Bounds => Country.Shape.Bounds.Moved(Position.XY());

    protected MapCountry Country => country;

    protected float CameraHeight => -camera.Position.Z;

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
        RenderQueue = Country.MapLand.IsRaised
            ? MapRenderQueues.CoastLines
            : MapRenderQueues.Scenery;
}

using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Scenery;

namespace Tolva2.Powers;

/// <summary>The land of somebody while a power works in it: it has another colour, and something rises all over it.</summary>
sealed class OwnLandEffect(PlayerBase owner, Colour blendColour, ParticleSpray spray)
{
    const float BlendFraction = 0.5f;
    const float ParticlesPerSquareUnit = 0.3f;
    const float MaxParticles = 90;

    readonly Mesh _surface = new();

    ParticleEmitter? _emitter;
    ZoneBase? _land;
    Vector2[] _ring = [];

    /// <summary>Whoever has only one foot in it is not meant.</summary>
    public bool IsPlayerOnLand(PlayerBase other) =>
        owner.OwnZone?.IsPointInside(other.Position.XY()) is true;

    /// <summary>Called in each frame, since the land may change.</summary>
    public void Show()
    {
        if (_land == owner.OwnZone && _land?.ZonePoints == _ring)
            return;
        if (_land != owner.OwnZone)
            Hide();
        if (owner.OwnZone is not { } land)
            return;
        (_land, _ring) = (land, land.ZonePoints);
        land.OverrideColour(owner.LandColour.Mix(blendColour, BlendFraction), source: this);
        _surface.Set(
            Array.ConvertAll(_ring, static point => point.WithZ(0)),
            land.LandView.Polygon.Triangles
        );
        _emitter ??= MakeEmitter(land);
        _emitter.ParticlesPerSecond = Math.Min(
            MaxParticles,
            land.GetMeshArea() * ParticlesPerSquareUnit
        );
        _emitter.IsEmissionEnabled = true;
    }

    /// <summary>What has risen already fades by itself.</summary>
    public void Hide()
    {
        _land.AliveOrNull()?.OverrideColour(null, source: this);
        _emitter.AliveOrNull()?.IsEmissionEnabled = false;
        (_land, _ring) = (null, []);
    }

    public void Destroy()
    {
        Hide();
        _emitter.AliveOrNull()?.Object.Destroy();
    }

    ParticleEmitter MakeEmitter(ZoneBase land)
    {
        var thing = new SceneObject("Powered Land", land.Object);
        var emitter = thing.Add(spray.MakeEmitter(ArenaRenderQueues.GroundEffect));
        emitter.RandomStartColours = spray.GetStartColours(owner.LandColour);
        emitter.Shape = EmissionShape.Surface(_surface, land.Object);
        return emitter;
    }
}

using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Scenery;

namespace Tolva2.Powers;

/// <summary>Tints a character's land and lets particles rise from it, while a power acts there.</summary>
sealed class OwnLandEffect(PlayerBase owner, Colour blendColour, ParticleSpray spray)
{
    const float BlendFraction = 0.5f;
    const float ParticlesPerSquareUnit = 0.3f;
    const float MaxParticles = 90;

    readonly Mesh _surface = new();

    ParticleEmitter? _emitter;
    ZoneBase? _land;
    Vector2[] _ring = [];

    /// <summary>Whether the centre of a character is on the land. Touching the border is not enough.</summary>
    public bool IsPlayerOnLand(PlayerBase other) =>
        owner.OwnZone?.IsPointInside(other.Position.XY()) is true;

    /// <summary>Shows the effect on the land as it is now. Must be called in every frame, because the land can change.</summary>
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
        var surface = land.LandView.Polygon;
        _surface.Set(
            Array.ConvertAll(surface.Outline, static point => point.WithZ(0)),
            surface.Triangles
        );
        _emitter ??= MakeEmitter(land);
        _emitter.ParticlesPerSecond = Math.Min(
            MaxParticles,
            land.GetMeshArea() * ParticlesPerSquareUnit
        );
        _emitter.IsEmissionEnabled = true;
    }

    /// <summary>Ends the effect. Particles that are already in the air fade out by themselves.</summary>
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

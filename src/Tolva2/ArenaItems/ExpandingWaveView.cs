using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Wave that spreads over the ground, with a growing collider. Subclasses handle what the wave touches.</summary>
public abstract class ExpandingWaveView : Visual
{
    const float Width = 1.2f;
    const float Density = 0.45f;

    /// <summary>How far the dark side of the wave reaches down, so that the wave looks thick.</summary>
    const float Thickness = 0.4f;

    /// <summary>How long the wave stays visible, as a multiple of the time that it takes to reach its full radius.</summary>
    const float Lasting = 1.5f;

    readonly CircleCollider _touch = new();
    readonly float _duration;

    /// <summary>Age of the wave: 0 at the start, 1 when it has reached its full radius, and more while it fades.</summary>
    float _age;

    /// <summary>Creates a wave that stays inactive until <see cref="StartSpreading"/> is called.</summary>
    /// <param name="duration">Seconds until the wave reaches its full radius.</param>
    protected ExpandingWaveView(PlayerBase owner, float radius, float duration)
    {
        Owner = owner;
        Radius = radius;
        _duration = duration;
        RenderQueue = ArenaRenderQueues.GroundEffect;
    }

    protected PlayerBase Owner { get; }

    protected float Radius { get; }

    public override Bounds Bounds => Bounds.Around(Position.XY(), Radius + Width);

    /// <summary>Current radius of the wave in world units. The wave starts fast and slows down.</summary>
    float CurrentRadius => Radius * MathF.Sin(MathF.PI / 2 * Math.Min(1, _age));

    /// <summary>Starts the wave at the given place with a radius of 0, even if it is still spreading.</summary>
    public void StartSpreading(Vector3 centre, Colour colour)
    {
        Position = centre;
        Tint = colour;
        _age = 0;
        _touch.Radius = 0;
        Object.IsActive = true;
    }

    /// <summary>Called when the wave has reached its full radius.</summary>
    protected virtual void OnFullRadiusReached() { }

    protected virtual void OnFadedOut() => Object.IsActive = false;

    protected override void OnCreated()
    {
        Object.IsActive = false;
        Object.Layer = MatchPhysicsLayers.Power;
        Object.Add(_touch);
    }

    protected override void OnUpdate()
    {
        if (Owner.IsMatchPaused)
            return;
        var wasGrowing = _age < 1;
        _age += Clock.Delta / _duration;
        _touch.Radius = CurrentRadius;
        if (wasGrowing && _age >= 1)
            OnFullRadiusReached();
        if (_age >= Lasting)
            OnFadedOut();
    }

    protected override void Draw(DrawList list)
    {
        var presence = Math.Clamp((Lasting - _age) / (Lasting - 1), 0, 1);
        var (centre, below) = (Position.XY(), new Vector2(0, -Thickness));
        var (side, light) = (Tint.Darker(0.35f), Tint.Lighter(0.5f));
        list.AddDisc(centre, CurrentRadius, Tint.WithAlpha(Density * presence));
        list.AddRing(centre + below, CurrentRadius, Width, side.WithAlpha(presence));
        list.AddRing(centre, CurrentRadius, Width, Tint.WithAlpha(presence));
        list.AddRing(centre, CurrentRadius + Width / 4, Width / 5, light.WithAlpha(presence));
    }
}

using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Scenery;

namespace Tolva2.ArenaItems;

/// <summary>A wave that runs out over the ground. The components beside it hear whom it touches.</summary>
public abstract class WaveView : Visual
{
    const float Width = 0.9f;
    const float Density = 0.3f;

    /// <summary>So many times as long as it grows it is there.</summary>
    const float Lasting = 1.5f;

    readonly CircleCollider _touch = new();
    readonly float _duration;

    /// <summary>The share of its growth that is over.</summary>
    float _age;

    /// <param name="duration">Seconds in which it grows.</param>
    protected WaveView(PlayerBase owner, float radius, float duration)
    {
        (Owner, Radius, _duration) = (owner, radius, duration);
        Queue = ArenaQueues.Splash;
    }

    protected PlayerBase Owner { get; }

    protected float Radius { get; }

    public override Bounds Bounds => Bounds.Around(Position.XY(), Radius + Width);

    /// <summary>Fast at first.</summary>
    float Reach => Radius * MathF.Sin(MathF.PI / 2 * Math.Min(1, _age));

    /// <summary>One that is still on its way comes to nothing.</summary>
    public void Begin(Vector3 place, Colour colour)
    {
        Position = place;
        Tint = colour;
        _age = 0;
        _touch.Radius = 0;
        Object.IsActive = true;
    }

    /// <summary>It is as large as it will be.</summary>
    protected virtual void OnGrown() { }

    protected virtual void OnOver() => Object.IsActive = false;

    protected override void OnCreated()
    {
        Object.IsActive = false;
        Object.Layer = MatchLayers.Power;
        Object.Add(_touch);
    }

    protected override void OnUpdate()
    {
        if (Owner.IsHeld)
            return;
        var wasGrowing = _age < 1;
        _age += Clock.Delta / _duration;
        _touch.Radius = Reach;
        if (wasGrowing && _age >= 1)
            OnGrown();
        if (_age >= Lasting)
            OnOver();
    }

    protected override void Draw(DrawList list)
    {
        var presence = Math.Clamp((Lasting - _age) / (Lasting - 1), 0, 1);
        list.AddDisc(Position.XY(), Reach, Tint.WithAlpha(Density * presence));
        list.AddRing(Position.XY(), Reach, Width, Tint.WithAlpha(presence));
        list.AddRing(Position.XY(), Reach, Width / 3, Colour.White.WithAlpha(presence));
    }
}

using Tolva2.ArenaItems;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>Round wall in the arena that only its owner can cross. It protects the land and the characters inside.</summary>
public sealed class ShieldedAreaView : Component
{
    /// <summary>How long the wall takes to rise. Until then, it neither blocks nor protects anybody.</summary>
    const float RiseSeconds = 0.25f;
    const float Thickness = 0.1f;

    /// <summary>How much lighter the wall is than its owner's land, so that it is visible there.</summary>
    const float Lightness = 0.35f;

    readonly ChainCollider _wall = new()
    {
        BlocksMovement = true,
        Radius = Thickness,
        Enabled = false,
    };
    readonly ColoredAreaOfEffectView _dome = new() { RimWidth = 0.5f };

    DelayedCall? _rising;

    public required PlayerBase Owner { get; init; }

    public required float Radius { get; init; }

    public Vector2[] Outline => VectorExtends.GetCirclePoints(Position.XY(), Radius);

    bool IsWallUp => _wall.Enabled;

    public bool IsPointInside(Vector2 point) =>
        IsWallUp && Vector2.Distance(Position.XY(), point) < Radius;

    public bool OverlapsCircle(Vector2 centre, float radius) =>
        IsWallUp && Vector2.Distance(Position.XY(), centre) < Radius + radius;

    public void RaiseWall(Vector3 position)
    {
        LowerWall();
        Position = position;
        _dome.GrowRadiusTo(Radius, RiseSeconds);
        _rising = DelayedCall.After(RiseSeconds, () => _wall.Enabled = true, owner: this);
    }

    public void LowerWall()
    {
        _rising?.Cancel();
        _wall.Enabled = false;
        _dome.ResetScale();
    }

    protected override void OnCreated()
    {
        Object.Layer = MatchPhysicsLayers.Wall;
        Object.Add(_wall);
        Object.Add(_dome).Setup(Owner.LandColour.Lighter(Lightness));
        var ring = VectorExtends.GetCirclePoints(Vector2.Zero, Radius);
        _wall.SetPoints([.. ring, ring[0]]);
        Owner.Body.IgnoreCollisionsWith(_wall);
        ServiceController.Get<PowerOwnersRegistry>().ShieldedAreas.Add(this);
    }

    protected override void OnDestroyed() =>
        ServiceController.TryGet<PowerOwnersRegistry>()?.ShieldedAreas.Remove(this);
}

using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>
/// Shows how far a charged power will reach. A line marks the edge at first. Then only a faint disc remains, which leaves the
/// character free, because nothing happens there before the power is activated.
/// </summary>
sealed class PowerReachView : Visual
{
    const float LineWidth = 0.13f;
    const float DashLength = 0.75f;
    const float ShowSeconds = 0.25f;
    const float HideSeconds = 0.1f;

    /// <summary>How long the line at the edge is fully visible, before it fades out.</summary>
    const float LineSeconds = 1;
    const float LineFadeSeconds = 0.6f;

    float _radius;
    float _showTime;

    public PowerReachView() => RenderQueue = ArenaRenderQueues.MarkedArea;

    /// <summary>Angle of the marked sector in degrees, centred on the object's direction. 360 makes a full disc.</summary>
    public required float ArcDegrees { get; init; }

    /// <summary>How far in front of the object the centre of the marked area lies, in world units.</summary>
    public required float ForwardOffset { get; init; }

    /// <summary>Whether the player aims with this mark. Those of bots are even fainter.</summary>
    public required bool BelongsToLocalPlayer { get; init; }

    public override Bounds Bounds =>
        Bounds.Around(Position.XY(), ForwardOffset + _radius + LineWidth);

    public void Show(float radius)
    {
        _showTime = Clock.Time;
        AnimateRadiusTo(radius, ShowSeconds);
    }

    public void Hide() => AnimateRadiusTo(0, HideSeconds);

    protected override void Draw(DrawList list)
    {
        if (_radius <= 0)
            return;
        var heading = Object.Up.XY();
        var centre = Position.XY() + heading * ForwardOffset;
        var (fill, line) = BelongsToLocalPlayer ? (0.12f, 0.7f) : (0.05f, 0.3f);
        line *= 1 - Math.Clamp((Clock.Time - _showTime - LineSeconds) / LineFadeSeconds, 0, 1);
        list.AddDisc(centre, _radius, Tint.WithAlpha(fill), heading, ArcDegrees);
        if (line <= 0)
            return;
        list.AddDashedRing(
            centre,
            _radius,
            LineWidth,
            DashLength,
            Tint.Darker(0.25f).WithAlpha(line),
            heading,
            ArcDegrees
        );
    }

    void AnimateRadiusTo(float radius, float seconds)
    {
        Tweens.Kill(this);
        Tweens
            .FromTo(_radius, radius, seconds, value => _radius = value)
            .Ease(Ease.OutQuad)
            .WithTarget(this);
    }
}

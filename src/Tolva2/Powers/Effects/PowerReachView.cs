using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>Shows how far a charged power will reach, with a thin line in the colour of its owner.</summary>
sealed class PowerReachView : Visual
{
    const float LineWidth = 0.14f;

    /// <summary>Width of the dark edge on both sides of the line, which makes the line visible on the owner's land.</summary>
    const float EdgeWidth = 0.05f;
    const float Opacity = 0.6f;
    const float ShowSeconds = 0.15f;
    const float HideSeconds = 0.1f;

    float _radius;

    public PowerReachView() => RenderQueue = ArenaRenderQueues.MarkedArea;

    /// <summary>Angle of the marked sector in degrees, centred on the object's direction. 360 makes a full disc.</summary>
    public required float ArcDegrees { get; init; }

    /// <summary>How far in front of the object the centre of the marked area lies, in world units.</summary>
    public required float ForwardOffset { get; init; }

    public override Bounds Bounds =>
        Bounds.Around(Position.XY(), ForwardOffset + _radius + LineWidth);

    public void Show(float radius) => AnimateRadiusTo(radius, ShowSeconds, Ease.OutBack);

    public void Hide() => AnimateRadiusTo(0, HideSeconds, Ease.OutQuad);

    protected override void Draw(DrawList list)
    {
        if (_radius <= 0)
            return;
        DrawLine(list, LineWidth + 2 * EdgeWidth, Tint.Darker(0.45f).WithAlpha(Opacity));
        DrawLine(list, LineWidth, Tint.Lighter(0.35f).WithAlpha(Opacity));
    }

    void DrawLine(DrawList list, float width, Colour colour)
    {
        var heading = Object.Up.XY();
        var centre = Position.XY() + heading * ForwardOffset;
        list.AddRing(centre, _radius, width, colour, heading, ArcDegrees);
        // Leads from the character to an area far in front of it, which would seem to belong to nobody.
        if (ForwardOffset > _radius)
            list.AddLine([Position.XY(), centre - heading * _radius], width, colour);
    }

    void AnimateRadiusTo(float radius, float seconds, Ease ease)
    {
        Tweens.Kill(this);
        Tweens
            .FromTo(_radius, radius, seconds, value => _radius = value)
            .Ease(ease)
            .WithTarget(this);
    }
}

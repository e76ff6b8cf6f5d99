using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>
/// Shows how far a charged power will reach, with a pale area and dashes at its edge. After a moment, both become fainter,
/// because nothing happens there before the power is activated.
/// </summary>
sealed class PowerReachView : Visual
{
    const float LineWidth = 0.24f;

    /// <summary>Width of the dark edge around each white dash, which makes the line visible on pale ground.</summary>
    const float EdgeWidth = 0.06f;

    /// <summary>How visible the edge is, as a fraction of the opacity of the white dash.</summary>
    const float EdgeOpacity = 0.5f;
    const float DashLength = 0.7f;

    /// <summary>How visible the area is, as a fraction of the opacity of the white dashes.</summary>
    const float AreaOpacity = 0.13f;

    /// <summary>How far from the middle of the character the line to a distant area begins, in world units.</summary>
    const float LineStart = 1.4f;
    const float ShowSeconds = 0.25f;
    const float HideSeconds = 0.1f;

    /// <summary>How long the line is fully visible, before it becomes fainter.</summary>
    const float ClearSeconds = 1;
    const float FadeSeconds = 0.6f;

    /// <summary>How visible the line still is after that, as a fraction of its first opacity.</summary>
    const float FaintFraction = 0.7f;

    const float BotOpacity = 0.4f;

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
        var faded = Math.Clamp((Clock.Time - _showTime - ClearSeconds) / FadeSeconds, 0, 1);
        var opacity = (BelongsToLocalPlayer ? 1 : BotOpacity) * Maths.Lerp(1, FaintFraction, faded);
        var areaColour = Colour.White.WithAlpha(AreaOpacity * opacity);
        list.AddDisc(centre, _radius, areaColour, heading, ArcDegrees);
        DrawDashes(LineWidth + 2 * EdgeWidth, Palette.Ink.WithAlpha(EdgeOpacity * opacity));
        DrawDashes(LineWidth, Colour.White.WithAlpha(opacity));

        void DrawDashes(float width, Colour colour)
        {
            list.AddDashedRing(centre, _radius, width, DashLength, colour, heading, ArcDegrees);
            // Leads from the character to an area far in front of it, which would seem to belong to nobody.
            var lineEnd = ForwardOffset - _radius - DashLength;
            for (var dash = LineStart; dash < lineEnd; dash += 2 * DashLength)
                list.AddLine(
                    [Position.XY() + heading * dash, Position.XY() + heading * (dash + DashLength)],
                    width,
                    colour
                );
        }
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

using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>Warm light at the edges of the window while the player is in Fever.</summary>
public sealed class FeverGlowView() : FullWidthElement("Fever Glow")
{
    const float FadeSeconds = 0.4f;

    /// <summary>How often per second the light becomes weaker and stronger, and by how much.</summary>
    const float PulsesPerSecond = 1.6f;
    const float PulseStrength = 0.2f;

    /// <summary>
    /// Layers of light: how far each one reaches into the window, relative to its shorter side, and its colour. The pale one comes
    /// first, because red on blue sea would look grey. All are narrow, so that they do not cover land like haze.
    /// </summary>
    static readonly (float Reach, Colour Colour)[] Layers =
    [
        (0.05f, "#FFF3C8FF"),
        (0.035f, "#FFC928FF"),
        (0.022f, "#FF6A1FFF"),
    ];

    readonly CachedService<ZoneManager> _players = new();

    float _presence;

    /// <summary>Hides the light at once, in case the last match ended in Fever.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        _presence = 0;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var isHot = _players.TryGet()?.MainPlayer is { IsInFever: true, IsDead: false };
        _presence = _presence.MoveTowards(isHot ? 1 : 0, Clock.Delta / FadeSeconds);
    }

    protected override void Draw(Painter painter)
    {
        if (_presence <= 0)
            return;
        var pulse = MathF.Sin(Clock.Time * PulsesPerSecond * MathF.Tau);
        var light = Colour.White.WithAlpha(_presence * (1 - PulseStrength * (1 + pulse) / 2));
        // In a match with prizes, the HUD begins below the top of the window.
        var area = LocalArea with { Height = Height + Camera.CanvasSize.Y - CanvasArea.Top };
        var corners = (
            LowerLeft: new Vector2(area.X, area.Y),
            UpperLeft: new Vector2(area.X, area.Top),
            UpperRight: new Vector2(area.Right, area.Top),
            LowerRight: new Vector2(area.Right, area.Y)
        );
        foreach (var (reach, colour) in Layers)
        {
            var depth = reach * Math.Min(area.Width, area.Height);
            painter.Add(
                [
                    MakeEdge(corners.LowerLeft, corners.UpperLeft, new(depth, 0), colour),
                    MakeEdge(corners.UpperRight, corners.LowerRight, new(-depth, 0), colour),
                    MakeEdge(corners.UpperLeft, corners.UpperRight, new(0, -depth), colour),
                    MakeEdge(corners.LowerRight, corners.LowerLeft, new(0, depth), colour),
                ],
                Vector2.Zero,
                light
            );
        }
    }

    /// <summary>Returns a strip along one edge of the window that fades towards the middle.</summary>
    static Quad MakeEdge(Vector2 start, Vector2 end, Vector2 inwards, Colour colour) =>
        new(Atlas.WhiteRegion, default, colour, colour.WithAlpha(0))
        {
            UpperLeft = start,
            UpperRight = end,
            LowerRight = end + inwards,
            LowerLeft = start + inwards,
        };
}

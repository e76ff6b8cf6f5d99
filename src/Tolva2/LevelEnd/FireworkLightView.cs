using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>Light of fireworks that falls on everything behind this element, such as the land and its hero.</summary>
public sealed class FireworkLightView : FullWidthElement
{
    const float ReachInRadii = 2.4f;
    const float Strength = 0.24f;

    readonly FireworksView _fireworks;
    readonly Quad[] _lights = new Quad[1];

    internal FireworkLightView(FireworksView fireworks)
        : base("Light")
    {
        _fireworks = fireworks;
        IsAdditive = IgnoresPointer = true;
    }

    protected override void Draw(Painter painter)
    {
        if (!_fireworks.Object.IsActiveInHierarchy)
            return;
        var (shine, origin) = (FireworksView.Shine, FireworksView.GetCanvasOrigin(this));
        foreach (ref readonly var firework in _fireworks.Fireworks)
        {
            var colour = firework.Colours.Outer.WithAlpha(Strength * firework.Brightness);
            _lights[0] = FireworksView.MakeDot(
                shine,
                firework.Centre,
                ReachInRadii * firework.Radius,
                colour
            );
            painter.Add(_lights, origin, Colour.White);
        }
    }
}

/// <summary>Reflections of fireworks on the sea: a wide shine, and soft glints below each burst.</summary>
sealed class FireworkReflectionsView : Element
{
    const int GlintsPerFirework = 46;
    const float ShineSize = 2.6f;
    const float ShineStrength = 0.3f;

    readonly FireworksView _fireworks;
    readonly Quad[] _quads = new Quad[GlintsPerFirework + 1];

    public FireworkReflectionsView(FireworksView fireworks)
        : base("Reflections")
    {
        _fireworks = fireworks;
        IsAdditive = IgnoresPointer = true;
        FillParent();
    }

    protected override void Draw(Painter painter)
    {
        var (spark, shine) = (FireworksView.Spark, FireworksView.Shine);
        var origin = FireworksView.GetCanvasOrigin(this);
        foreach (ref readonly var firework in _fireworks.Fireworks)
            if (firework.Brightness > 0)
            {
                AddReflection(firework, spark, shine);
                painter.Add(_quads, origin, Colour.White);
            }
    }

    void AddReflection(in FireworksView.Firework firework, in Quad spark, in Quad shine)
    {
        var (radius, light) = (firework.Radius, firework.Brightness);
        _quads[0] = FireworksView.MakeDot(
            shine,
            firework.Centre,
            ShineSize * radius,
            firework.Colours.Outer.WithAlpha(ShineStrength * light)
        );
        for (var i = 0; i < GlintsPerFirework; i++)
        {
            // Evenly spread, but without a visible order.
            var (across, down) = (i * 0.618f % 1 * 2 - 1, (i + 0.5f) / GlintsPerFirework);
            var place = new Vector2(
                across * (0.35f + 0.75f * down) + 0.04f * MathF.Sin(Clock.UnscaledTime + i),
                0.5f - 2.1f * down
            );
            var twinkle =
                0.5f + 0.5f * MathF.Sin(Clock.UnscaledTime * (1.5f + i % 5 * 0.4f) + i * 1.7f);
            var strength = light * twinkle * (1 - across * across) * (1 - 0.7f * down);
            _quads[i + 1] = FireworksView.MakeDot(
                spark,
                firework.Centre + radius * place,
                radius * new Vector2(0.2f + 0.25f * twinkle, 0.06f),
                firework.Colours.Outer.Mix(Colour.White, 0.25f).WithAlpha(strength)
            );
        }
    }
}

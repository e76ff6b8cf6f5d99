using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// What lies below a country: its shadow and, in the sea, shallow water with foam that spreads from the coast again and again.
/// </summary>
sealed class CountryCoastView() : Element("Coast")
{
    const float SecondsPerWave = 5;

    /// <summary>How much larger the foam is at the end of a wave, as a fraction of its size.</summary>
    const float FoamGrowth = 0.035f;

    Picture? _shadow;
    Picture? _shallows;
    Picture? _foam;

    public bool HasShallowWater { get; set; }

    /// <summary>All pictures that this element shows, so that they can be drawn in advance.</summary>
    public Picture?[] Pictures => HasShallowWater ? [_shadow, _shallows, _foam] : [_shadow];

    public void Show(CountryOutline outline)
    {
        SetSize(outline.Size);
        (_shadow, _shallows, _foam) = (
            outline.ShadowPicture,
            outline.CoastPicture,
            outline.FoamPicture
        );
    }

    protected override void Draw(Painter painter)
    {
        if (HasShallowWater)
            painter.Add(_shallows!, LocalArea, Colour.White);
        painter.Add(_shadow!, LocalArea, Colour.White);
        if (!HasShallowWater)
            return;
        var age = Clock.UnscaledTime / SecondsPerWave % 1;
        DrawFoam(painter, age);
        DrawFoam(painter, (age + 0.5f) % 1);
    }

    /// <param name="age">How far the wave has come on its way from the coast, from 0 to 1.</param>
    void DrawFoam(Painter painter, float age)
    {
        var growth = LocalArea.Size * (FoamGrowth * age);
        var area = new Rect(
            LocalArea.X - growth.X / 2,
            LocalArea.Y - growth.Y / 2,
            LocalArea.Width + growth.X,
            LocalArea.Height + growth.Y
        );
        painter.Add(_foam!, area, Colour.White.WithAlpha(MathF.Sin(age * MathF.PI)));
    }
}

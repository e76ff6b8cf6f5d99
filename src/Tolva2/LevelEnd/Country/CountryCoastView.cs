using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>Shallow water around a country, with foam that spreads from the coast again and again.</summary>
sealed class CountryCoastView() : Element("Coast")
{
    const float SecondsPerWave = 5;

    /// <summary>How much larger the foam is at the end of a wave, as a fraction of its size.</summary>
    const float FoamGrowth = 0.035f;

    public CountryOutline? Outline { get; set; }

    protected override void Draw(Painter painter)
    {
        if (Outline is null)
            return;
        painter.Add(Outline.ShallowsPicture, LocalArea, Colour.White);
        var age = Clock.UnscaledTime / SecondsPerWave % 1;
        DrawFoam(painter, age);
        DrawFoam(painter, (age + 0.5f) % 1);
    }

    void DrawFoam(Painter painter, float age)
    {
        var growth = LocalArea.Size * (FoamGrowth * age);
        var area = new Rect(
            LocalArea.X - growth.X / 2,
            LocalArea.Y - growth.Y / 2,
            LocalArea.Width + growth.X,
            LocalArea.Height + growth.Y
        );
        painter.Add(Outline!.FoamPicture, area, Colour.White.WithAlpha(MathF.Sin(age * MathF.PI)));
    }
}

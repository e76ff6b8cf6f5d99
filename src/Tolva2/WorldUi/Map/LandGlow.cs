namespace Tolva2.WorldUi;

/// <summary>Golden light that grows and shrinks around the country that the player is conquering.</summary>
sealed class LandGlow
{
    /// <summary>Smallest and largest width, as a multiple of the usual border.</summary>
    const float MinWidth = 4;
    const float MaxWidth = 8;

    /// <summary>
    /// How many bands of light surround the country, from its foot to its top. Together they follow its whole outline.
    /// </summary>
    const int BandCount = 3;
    const float GrowthSeconds = 0.9f;

    readonly CountrySurface[] _bands = new CountrySurface[BandCount];

    /// <param name="height">Height of the land above the sea. 1 is the usual height.</param>
    /// <param name="scale">How much the land is enlarged around the fixed point.</param>
    public LandGlow(
        SceneObject sceneObject,
        CountryShape shape,
        float height,
        float scale,
        Vector2 fixedPoint
    )
    {
        for (var i = 0; i < BandCount; i++)
        {
            var band = _bands[i] = sceneObject.Add(CountrySurface.MakeGlow(shape));
            var top = height * i / (BandCount - 1);
            band.SetHeightsAboveSea(top, top - 1);
            band.Enlarge(scale, fixedPoint);
        }
        // Small land has a thinner border, so it needs more growth for the same width.
        var growth = MathF.Sqrt(scale);
        Tweens
            .FromTo(MinWidth * growth, MaxWidth * growth, GrowthSeconds, SetWidth)
            .Ease(Ease.InOutQuad)
            .Loops(Tween.Endless, LoopKind.BackAndForth)
            .WithTarget(_bands[0]);
    }

    public void Destroy()
    {
        foreach (var band in _bands)
            band.Destroy();
    }

    void SetWidth(float width)
    {
        foreach (var band in _bands)
            band.MaterialOverrides.Set("edgeGrowth", width);
    }
}

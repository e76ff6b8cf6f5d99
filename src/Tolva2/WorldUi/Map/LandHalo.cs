namespace Tolva2.WorldUi;

/// <summary>Band of one colour around a raised piece of land, from its foot to its top.</summary>
sealed class LandHalo
{
    /// <summary>How many rings form the band. They lie so close together that its edge looks smooth.</summary>
    const int RingCount = 8;

    const float GrowthSeconds = 0.9f;

    readonly CountrySurface[] _rings;

    /// <param name="isFlat">Whether the band surrounds only the top of the land, not its sides.</param>
    public LandHalo(
        SceneObject sceneObject,
        CountryShape shape,
        Colour colour,
        int renderQueue,
        bool isFlat
    )
    {
        _rings = new CountrySurface[isFlat ? 1 : RingCount];
        var mesh = isFlat ? shape.LightMesh : shape.BorderMesh;
        for (var i = 0; i < _rings.Length; i++)
            _rings[i] = sceneObject.Add(CountrySurface.MakeRing(shape, mesh, colour, renderQueue));
    }

    /// <summary>How much wider the band is than the usual border, as a fraction of the border.</summary>
    public float Growth
    {
        set
        {
            foreach (var ring in _rings)
                ring.MaterialOverrides.Set("edgeGrowth", value);
        }
    }

    /// <summary>Height of the land above the sea. 1 is the usual height.</summary>
    public float LandHeight
    {
        set
        {
            for (var i = 0; i < _rings.Length; i++)
                _rings[i].SetHeightsAboveSea(value * (1 - i / (RingCount - 1f)), 0);
        }
    }

    /// <summary>Lets the band grow and shrink without end.</summary>
    public void Pulse(float minGrowth, float maxGrowth) =>
        Tweens
            .FromTo(minGrowth, maxGrowth, GrowthSeconds, growth => Growth = growth)
            .Ease(Ease.InOutQuad)
            .Loops(Tween.Endless, LoopKind.BackAndForth)
            .WithTarget(_rings[0]);

    public void Destroy()
    {
        foreach (var ring in _rings)
            ring.Destroy();
    }
}

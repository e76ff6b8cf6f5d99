using Tolva2.Audio;

namespace Tolva2.WorldUi;

/// <summary>A piece of land on the map, which can be locked, get a coloured border, or fill with the player's colour.</summary>
sealed class MapLandView
{
    const float FillSeconds = 0.7f;
    const float ColourChangeSeconds = 0.27f;
    const float RiseSeconds = 0.9f;

    /// <summary>Height of locked land, as a fraction of the usual height above the sea.</summary>
    const float LockedHeight = 0.3f;

    /// <summary>How much wider the border of marked land is, as a fraction of the usual width.</summary>
    const float MarkGrowth = 1;

    /// <summary>How much the pointer lightens the land, from 0 (not at all) to 1 (white).</summary>
    const float HoverFlashStrength = 0.2f;

    /// <summary>
    /// Height of land over time while it is unlocked, from 0 (as low as locked land) to 1 (the usual height): a little too far, and
    /// back.
    /// </summary>
    static readonly Curve RiseCurve = new((0, 0), (0.45f, 1.35f), (0.7f, 0.9f), (1, 1));

    readonly CountrySurface _top;
    readonly CountrySurface _side;

    public MapLandView(SceneObject sceneObject, CountryShape shape)
    {
        (Object, Shape) = (sceneObject, shape);
        _side = sceneObject.Add(
            new CountrySurface(shape.SideMesh, shape.Bounds)
            {
                RenderQueue = MapRenderQueues.Sides,
                Tint = MapStyle.Side,
            }
        );
        _top = sceneObject.Add(
            new CountrySurface(shape.TopMesh, shape.Bounds) { Material = MapStyle.TopMaterial }
        );
        Show(MapStyle.FreeLand);
    }

    public SceneObject Object { get; }

    public CountryShape Shape { get; }

    /// <summary>Colour of the land's owner, or <see cref="MapStyle.FreeLand"/>.</summary>
    public Colour Colour { get; private set; }

    /// <summary>Whether the land has a coloured border.</summary>
    public bool IsMarked { get; private set; }

    /// <summary>How much of the land has the player's colour, from 0 to 1, if somebody else owns it or nobody.</summary>
    public float FilledFraction
    {
        get;
        private set
        {
            field = value;
            _top.MaterialOverrides.Set("fillAmount", value);
        }
    }

    float Height
    {
        set => _top.HeightAboveSea = _side.HeightAboveSea = value;
    }

    /// <summary>Shows the land in a colour. Stops all animations of the land.</summary>
    public void Show(Colour colour)
    {
        Tweens.Kill(this);
        _top.MaterialOverrides.Clear();
        _top.Tint = Colour = colour;
        FilledFraction = 0;
        Height = 1;
        Mark(null);
    }

    /// <summary>Shows the land low and pale, because its continent is locked. Stops all animations of the land.</summary>
    public void ShowLocked()
    {
        Show(MapStyle.Locked);
        Height = LockedHeight;
        _top.RenderQueue = MapRenderQueues.LockedTops;
    }

    /// <summary>Gives the land a wide border in this colour, which covers its neighbours. Null removes that border.</summary>
    public void Mark(Colour? border)
    {
        IsMarked = border is not null;
        _top.MaterialOverrides.Set("edgeColour", border ?? Colour.White);
        _top.MaterialOverrides.Set("edgeGrowth", IsMarked ? MarkGrowth : 0);
        _top.RenderQueue = IsMarked ? MapRenderQueues.MarkedTops : MapRenderQueues.Tops;
    }

    /// <summary>Covers the land with the player's colour, from the left up to the given fraction of its width.</summary>
    public void ShowPartlyFilled(float filledFraction)
    {
        // Without far islands, which would widen the land so much that its colour says little.
        var land = filledFraction < 1 ? Shape.MainlandBounds : Shape.Bounds;
        SetFillRange(land, wave: land.Size.X * 0.01f);
        FilledFraction = filledFraction;
    }

    /// <summary>Lets locked land rise to its usual height and change to a colour.</summary>
    public async Task Unlock(Colour colour)
    {
        Tweens.Kill(this);
        Mark(null);
        Colour = colour;
        _ = Tweens
            .To(() => _top.Tint, tint => _top.Tint = tint, colour, ColourChangeSeconds)
            .WithTarget(this);
        await Tweens
            .FromTo(0, 1, RiseSeconds, time =>
                Height = Maths.Lerp(LockedHeight, 1, RiseCurve.Evaluate(time))
            )
            .Ease(Ease.Linear)
            .WithTarget(this);
    }

    /// <summary>Fills the land with the player's colour from left to right, then lets it flash. Returns false if interrupted.</summary>
    public async Task<bool> Fill()
    {
        SetFillRange(Shape.Bounds, wave: Math.Min(1.6f, Shape.Bounds.Size.X * 0.05f));
        Feedback.Vibrate(FillSeconds);
        var run = Tweens
            .FromTo(0, 1, FillSeconds, fraction => FilledFraction = fraction)
            .WithTarget(this);
        await run;
        if (!run.IsComplete)
            return false;
        await Wait.Seconds(0.05f);
        Flash();
        return true;
    }

    public void SetHovered(bool isHovered) => SetFlashStrength(isHovered ? HoverFlashStrength : 0);

    /// <param name="wave">Height of the waves at the edge of the filled part, in world units.</param>
    void SetFillRange(Bounds land, float wave)
    {
        _top.MaterialOverrides.Set("fillColour", MapStyle.Own);
        _top.MaterialOverrides.Set(
            "fillRange",
            new Vector4(land.Min.X - 4 * wave, land.Max.X + 4 * wave, wave, 0)
        );
    }

    void Flash() =>
        Tweens
            .Sequence()
            .Append(Tweens.FromTo(0, 1, 0.2f, SetFlashStrength))
            .AppendInterval(0.05f)
            .Append(Tweens.FromTo(1, 0, 0.3f, SetFlashStrength))
            .WithTarget(this);

    void SetFlashStrength(float strength) => _top.MaterialOverrides.Set("flash", strength);
}

using Tolva2.Audio;
using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>A piece of land on the map. It can lie under water, come up, stand out, and take another colour.</summary>
sealed class MapLandView
{
    const float FillSeconds = 0.7f;
    const float RiseSeconds = 0.9f;
    const float ColourChangeSeconds = 0.27f;
    const float HeightChangeSeconds = 0.35f;
    const float PressSeconds = 0.08f;

    /// <summary>In shares of the usual height over the water, and of the usual width of an edge on top of that.</summary>
    const float RaisedHeight = 1.8f;
    const float RaisedEdgeGrowth = 1.1f;
    const float PressedHeight = 1.2f;

    /// <summary>Of a flash.</summary>
    const float HoverFlashStrength = 0.2f;

    /// <summary>Up out of the water, a little too far, and back.</summary>
    static readonly Curve RiseCurve = new((0, 0), (0.45f, 1.35f), (0.7f, 0.9f), (1, 1));

    readonly CountrySurface _top;
    readonly CountrySurface _side;
    Tween? _heightTween;
    float _height = 1;

    public MapLandView(SceneObject sceneObject, CountryShape shape)
    {
        (Object, Shape) = (sceneObject, shape);
        _side = sceneObject.Add(CountrySurface.MakeSide(shape));
        _top = sceneObject.Add(CountrySurface.MakeTop(shape));
    }

    public SceneObject Object { get; }

    public CountryShape Shape { get; }

    public bool IsRaised { get; private set; }

    /// <summary>From 0, just under water, over the usual 1 to what stands out.</summary>
    float Height
    {
        get => _height;
        set
        {
            _height = value;
            _top.SetRelativeHeights(value, value - 1);
            _side.SetRelativeHeights(value, 0);
        }
    }

    Colour Colour
    {
        get => _top.Tint;
        set => _top.Tint = _side.Tint = value;
    }

    /// <summary>Ends whatever it was about to do.</summary>
    public void Show(Colour colour, bool isUnderWater = false)
    {
        Tweens.Kill(this);
        _top.MaterialOverrides.Clear();
        if (isUnderWater)
            _top.MaterialOverrides.Set("edgeColour", MapStyle.LockedEdge);
        Colour = isUnderWater ? MapStyle.Locked : colour;
        _side.Enabled = !isUnderWater;
        Height = isUnderWater ? 0 : 1;
        SetRaised(false);
    }

    /// <summary>The other colour covers it from the left up to a share of its width.</summary>
    public void ShowPartlyFilled(Colour fillColour, float filledFraction)
    {
        SetFill(fillColour, wave: Shape.Bounds.Size.X * 0.015f);
        _top.MaterialOverrides.Set("fillAmount", filledFraction);
    }

    public async Task RiseFromWater(Colour colour)
    {
        _side.Enabled = true;
        Tweens.Kill(this);
        _ = Tweens
            .To(() => Colour, value => Colour = value, colour, ColourChangeSeconds)
            .WithTarget(this);
        _top.MaterialOverrides.Set("edgeColour", Colour.White);
        await Tweens
            .FromTo(0, 1, RiseSeconds, share => Height = RiseCurve.Evaluate(share))
            .Ease(Ease.Linear)
            .WithTarget(this);
    }

    /// <summary>Rises above its neighbours and has a golden edge, or no longer.</summary>
    public void RaiseOrLower(bool isRaised)
    {
        SetRaised(isRaised);
        _top.MaterialOverrides.Set("edgeColour", isRaised ? Palette.Gold : Colour.White);
        _top.MaterialOverrides.Set("edgeGrowth", isRaised ? RaisedEdgeGrowth : 0);
        AnimateHeightTo(isRaised ? RaisedHeight : 1, HeightChangeSeconds, Ease.OutBack);
    }

    /// <summary>What stands out sinks under the hand, as buttons do.</summary>
    public void SetPressed(bool isPressed)
    {
        if (IsRaised)
            AnimateHeightTo(isPressed ? PressedHeight : RaisedHeight, PressSeconds, Ease.OutQuad);
    }

    /// <summary>Lighter while the player is about to press it.</summary>
    public void SetHovered(bool isHovered) => SetFlashStrength(isHovered ? HoverFlashStrength : 0);

    /// <summary>The colour runs over it from the left to the right, and it flashes. False when something else came between.</summary>
    public async Task<bool> Fill(Colour colour)
    {
        SetFill(colour, wave: Math.Min(1.6f, Shape.Bounds.Size.X * 0.05f));
        Feedback.Vibrate(FillSeconds);
        var run = Tweens
            .FromTo(0, 1, FillSeconds, share => SetFilledFraction(colour, share))
            .WithTarget(this);
        await run;
        if (!run.IsComplete)
            return false;
        await Wait.Seconds(0.05f);
        Flash();
        return true;
    }

    void SetFill(Colour colour, float wave)
    {
        var bounds = Shape.Bounds.Moved(_top.Position.XY());
        _top.MaterialOverrides.Set("fillColour", colour);
        _top.MaterialOverrides.Set(
            "fillWay",
            new Vector4(bounds.Min.X - 4 * wave, bounds.Max.X + 4 * wave, wave, 0)
        );
    }

    void SetFilledFraction(Colour fillColour, float fraction)
    {
        _top.MaterialOverrides.Set("fillAmount", fraction);
        _side.Tint = Colour.Mix(fillColour, fraction);
    }

    void AnimateHeightTo(float height, float seconds, Ease ease)
    {
        _heightTween?.Kill();
        _heightTween = Tweens
            .To(() => Height, value => Height = value, height, seconds)
            .Ease(ease)
            .WithTarget(this);
    }

    void Flash() =>
        Tweens
            .Sequence()
            .Append(Tweens.FromTo(0, 1, 0.2f, SetFlashStrength))
            .AppendInterval(0.05f)
            .Append(Tweens.FromTo(1, 0, 0.3f, SetFlashStrength))
            .WithTarget(this);

    void SetFlashStrength(float strength) => _top.MaterialOverrides.Set("flash", strength);

    /// <summary>What stands out lies over its neighbours.</summary>
    void SetRaised(bool isRaised)
    {
        IsRaised = isRaised;
        (_side.RenderQueue, _top.RenderQueue) = isRaised
            ? (MapRenderQueues.RaisedSides, MapRenderQueues.RaisedTops)
            : (MapRenderQueues.Sides, MapRenderQueues.Tops);
    }
}

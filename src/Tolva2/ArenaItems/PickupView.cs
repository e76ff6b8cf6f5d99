using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>
/// Draws a pickup (an object that characters can take) as an icon on a round plate, which floats above the ground and glitters.
/// </summary>
public sealed class PickupView : Visual
{
    /// <summary>Width and height of the plate, in canvas units (UI pixels), like all sizes below.</summary>
    const float PlateSize = 130;
    const float IconSize = 74;
    const float Height = 16;
    const float Bob = 7;
    const float BobsPerSecond = 0.6f;

    const float GlowSize = 200;
    const float GlowSeconds = 1.8f;
    const float GlowOpacity = 0.8f;

    const float RaysSize = 260;
    const float RaysPerSecond = 0.6f;

    const float GrowSeconds = 0.4f;
    const float LeaveSeconds = 0.18f;
    const float ChangeSeconds = 0.33f;
    const float UselessAlpha = 0.6f;

    static readonly Picture UselessPlate = GetPlate("#98A3BD");

    readonly CachedService<PlayerParticlesManager> _particles = new();

    PlayerVfxInstanceView _glitter = null!;
    Picture _plate = null!;
    float _alpha = 1;
    float _greyness;

    /// <summary>Whether Show was called before. The first call sets the pickup's look at once, later calls fade to it.</summary>
    bool _wasShown;

    public PickupView() => RenderQueue = ArenaRenderQueues.GroundObject;

    public required Picture Icon { get; init; }

    public required Colour Colour { get; init; }

    /// <summary>How much higher than usual the pickup floats above the ground, in canvas units (UI pixels).</summary>
    public float HeightOffset { get; set; }

    /// <summary>Whether pickups have rays of light behind them (the newer look) or a growing disc (the older look).</summary>
    static bool ShowsLightRays =>
        FeatureManager.Configuration.GameplayVfx.Config.IsCollectablesV2Enabled;

    public override Bounds Bounds =>
        Bounds.Around(Position.XY(), 3 + HeightOffset / ArenaScale.CanvasUnitsPerWorldUnit);

    /// <summary>Fades the pickup in or out, or to grey if the player cannot use it. Must be called in every frame.</summary>
    public void Show(bool isVisible, bool isUsable)
    {
        var alpha = (isVisible, isUsable) switch
        {
            (false, _) => 0,
            (_, false) => UselessAlpha,
            _ => 1,
        };
        var step = _wasShown ? Clock.Delta / ChangeSeconds : 1;
        _alpha = _alpha.MoveTowards(alpha, step);
        _greyness = _greyness.MoveTowards(isUsable ? 0 : 1, step);
        _wasShown = true;
        _glitter.SetEmissionEnabled(isVisible && isUsable);
    }

    /// <summary>Removes the pickup from the arena with an animation.</summary>
    /// <param name="isTaken">Whether a character has taken the pickup, which then bursts into particles.</param>
    public void ShrinkAndDestroy(bool isTaken = true)
    {
        _glitter.FadeOutAndDestroy();
        if (isTaken)
            _particles.TryGet()?.PlayPickupParticles(Position, Colour);
        Tweens.Kill(Object, complete: true);
        Object
            .ScaleTo(0, LeaveSeconds, Ease.InBack)
            .On(TimeSource.Unscaled)
            .OnComplete(Object.Destroy);
    }

    protected override void OnCreated()
    {
        _glitter = MatchParticleEffects.PickupGlitter.Instantiate<PlayerVfxInstanceView>(Object);
        _glitter.SetColor(Colour);
        _plate = GetPlate(Colour);
        Object.LocalScale = Vector3.Zero;
        Object.ScaleTo(1, GrowSeconds, Ease.OutBack);
    }

    protected override void Draw(DrawList list)
    {
        if (_alpha <= 0)
            return;
        var tint = Colour.White.WithAlpha(_alpha);
        if (ShowsLightRays)
            AddLightRays(list);
        else
            AddGlow(list);
        AddPictureAtHeight(list, Shadow, PlateSize, -PlateSize * 0.36f, tint);
        var height =
            HeightOffset + Height + Bob * MathF.Sin(Clock.Time * BobsPerSecond * MathF.Tau);
        var (colourful, grey) = (_alpha * (1 - _greyness), _alpha * _greyness);
        AddPictureAtHeight(list, _plate, PlateSize, height, tint.WithAlpha(colourful));
        AddPictureAtHeight(list, UselessPlate, PlateSize, height, tint.WithAlpha(grey));
        AddPictureAtHeight(list, Icon, IconSize, height + PlateSize * 0.05f, tint);
    }

    void AddGlow(DrawList list)
    {
        var size = Clock.Time / GlowSeconds % 1;
        var colour = Colour.Lighter(0.4f).WithAlpha(GlowOpacity * _alpha * (1 - size));
        AddPictureAtHeight(list, Glow, GlowSize * size, 0, colour);
    }

    void AddLightRays(DrawList list)
    {
        var size = RaysSize * Object.WorldScale.X / ArenaScale.CanvasUnitsPerWorldUnit;
        list.AddPicture(
            LightRays,
            new(size),
            Matrix4x4.CreateRotationZ(Clock.Time * RaysPerSecond)
                * Matrix4x4.CreateTranslation(Position),
            Colour.Lighter(0.3f).WithAlpha(_alpha)
        );
    }

    void AddPictureAtHeight(
        DrawList list,
        Picture picture,
        float size,
        float height,
        Colour tint
    ) =>
        list.Add(
            [picture.MakeQuad(new(-size / 2, height - size / 2, size, size), Colour.White)],
            Matrix3x2.CreateScale(Object.WorldScale.X / ArenaScale.CanvasUnitsPerWorldUnit)
                * Matrix3x2.CreateTranslation(Position.XY()),
            tint
        );

    /// <summary>Returns a thick round plate in this colour with a white rim and a white middle.</summary>
    static Picture GetPlate(Colour colour) =>
        Picture.GetOrMake($"Pickup {colour.ToHex()}", PlateSize, PlateSize, drawing =>
        {
            var plate = Shape.Circle(65, 58, 50);
            var side = plate.Transformed(0, 12);
            drawing.Stroke(plate.With(side), Palette.Ink, 16);
            drawing.Stroke(plate.With(side), Colour.White, 10);
            drawing.Fill(side, colour.Darker(0.38f));
            drawing.Fill(plate, colour.Lighter(0.25f), colour);
            drawing.Fill(Shape.Circle(65, 59, 38), Colour.White);
        });

    static Picture Shadow =>
        Picture.GetOrMake("Pickup Shadow", PlateSize, PlateSize, drawing =>
            drawing.FillRadialGradient(
                Shape.Ellipse(PlateSize / 2, PlateSize / 2, PlateSize * 0.42f, PlateSize * 0.2f),
                Palette.Ink.WithAlpha(0.32f),
                Palette.Ink.WithAlpha(0)
            )
        );

    static Picture LightRays => Picture.GetOrMake("Pickup Rays", RaysSize, RaysSize, drawing =>
        {
            var middle = RaysSize / 2;
            drawing.FillRadialGradient(
                Shape.Circle(middle, middle, middle),
                Colour.White.WithAlpha(0.7f),
                Colour.White.WithAlpha(0)
            );
            drawing.FillRadialGradient(
                Shape.Star(middle, middle, middle, middle * 0.45f, 8),
                Colour.White,
                Colour.White.WithAlpha(0)
            );
        });

    static Picture Glow =>
        Picture.GetOrMake("Pickup Glow", GlowSize, GlowSize, drawing =>
            drawing.Fill(Shape.Circle(GlowSize / 2, GlowSize / 2, GlowSize / 2), Colour.White)
        );
}

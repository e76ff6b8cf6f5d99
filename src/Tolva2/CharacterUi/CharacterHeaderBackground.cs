using Tolva2.Characters;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>
/// Coloured band with a title, such as the name of a hero or of a group of heroes. Waves, sparkles or other effects can move on
/// the band.
/// </summary>
public sealed class CharacterHeaderBackground(UiKit kit, string translationKey, float width)
    : TitleBand(kit, translationKey, Palette.PlayerBlue, Palette.PlayerBlue, width)
{
    public enum BackgroundType
    {
        CommonGradient = 0,
        RareGradient = 1,
        EpicGradient = 2,
        LegendaryGradient = 3,
        UpgradeableFilter = 4,
        LevelFilter = 5,
        VisionClass = 6,
        PaintClass = 7,
        ShieldClass = 8,
        SpeedClass = 9,
        Deals = 10,
        Legacy = 11,
    }

    public enum AnimationType
    {
        None = 0,
        Waves = 1,
        Sparkles = 2,
        Spiral = 3,
        Flare = 4,
    }

    const float WaveLength = 192;
    const float WaveSpeed = 60;
    const float SpiralSeconds = 14;

    /// <summary>
    /// Positions of the sparkles as fractions of the band's size, measured from its centre, and their sizes in canvas units.
    /// </summary>
    static readonly (float X, float Y, float Size)[] SparklePlaces =
    [
        (-0.44f, 0.2f, 34),
        (-0.33f, -0.28f, 24),
        (-0.16f, 0.3f, 20),
        (0.12f, -0.3f, 22),
        (0.3f, 0.26f, 28),
        (0.48f, -0.3f, 26),
    ];

    static readonly Dictionary<BackgroundType, (Colour Left, Colour Right)> Gradients = new()
    {
        [BackgroundType.CommonGradient] = ("#6FA8EA", "#4A7BD6"),
        [BackgroundType.RareGradient] = ("#2FCB74", "#149A86"),
        [BackgroundType.EpicGradient] = ("#B46BFF", "#7A3FE0"),
        [BackgroundType.LegendaryGradient] = ("#FFB81C", "#FF6A3D"),
        [BackgroundType.UpgradeableFilter] = ("#7AD93A", "#2FAE5A"),
        [BackgroundType.LevelFilter] = ("#2FCB74", "#149A86"),
        [BackgroundType.VisionClass] = ("#19C4B4", "#0E8F9A"),
        [BackgroundType.PaintClass] = ("#FF7AC3", "#E0448F"),
        [BackgroundType.ShieldClass] = ("#5B93FF", "#2F5FE0"),
        [BackgroundType.SpeedClass] = ("#FFA53A", "#F0702A"),
        [BackgroundType.Deals] = ("#FF7A5B", "#E0405E"),
        [BackgroundType.Legacy] = ("#9AA8CF", "#7383B4"),
    };

    Image? _waves;
    Element? _sparkles;
    Image? _spiral;

    public AnimationType Animation { get; private set; }

    /// <summary>Shows the name of a hero, with the colours and the effect of the hero's rarity.</summary>
    public void ShowHeroName(string name, CharacterRarityType rarity)
    {
        SetRarity(rarity);
        Label.Text =
            rarity == CharacterRarityType.Legendary
                ? LegendaryTextFormatter.FormatLegendaryName(name)
                : name;
    }

    public void SetRarity(CharacterRarityType rarity)
    {
        var (type, animation) = rarity switch
        {
            CharacterRarityType.Common => (BackgroundType.CommonGradient, AnimationType.Waves),
            CharacterRarityType.Rare => (BackgroundType.RareGradient, AnimationType.Sparkles),
            CharacterRarityType.Epic => (BackgroundType.EpicGradient, AnimationType.Spiral),
            _ => (BackgroundType.LegendaryGradient, AnimationType.Flare),
        };
        SetBackground(type);
        SetAnimation(animation);
    }

    public void SetBackground(BackgroundType type)
    {
        var (left, right) = Gradients[type];
        SetColours(left, right);
    }

    /// <summary>Shows one effect and hides the others. Each effect is created when it is first needed.</summary>
    public void SetAnimation(AnimationType type)
    {
        Animation = type;
        HasShine = type == AnimationType.Flare;
        EffectsLayer.Object.IsActive = type != AnimationType.None;
        Show(ref _waves, AnimationType.Waves, static band => band.MakeWaves());
        Show(ref _sparkles, AnimationType.Sparkles, static band => band.MakeSparkles());
        Show(ref _spiral, AnimationType.Spiral, static band => band.MakeSpiral());
    }

    /// <summary>Recreates the effect on the band, because its pictures depend on the band's width.</summary>
    protected override void OnResized()
    {
        base.OnResized();
        foreach (var effect in (Element?[])[_waves, _sparkles, _spiral])
            effect?.Object.Destroy();
        _waves = null;
        _sparkles = null;
        _spiral = null;
        if (Label is not null)
            SetAnimation(Animation);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Animation == AnimationType.Waves)
            _waves!.AnchoredPosition = new(Clock.UnscaledTime * WaveSpeed % WaveLength, 0);
        else if (Animation == AnimationType.Sparkles)
            UpdateSparkles();
    }

    void UpdateSparkles()
    {
        var stars = _sparkles!.Object.Children;
        for (var i = 0; i < stars.Count; i++)
            stars[i].LocalScale = new(MathF.Abs(MathF.Sin(Clock.UnscaledTime * 1.7f + i * 1.9f)));
    }

    void Show<T>(ref T? effect, AnimationType type, Func<CharacterHeaderBackground, T> make)
        where T : Element
    {
        if (effect is null && Animation != type)
            return;
        if (effect is null)
            EffectsLayer.Add(effect = make(this));
        effect.Object.IsActive = Animation == type;
    }

    Image MakeWaves()
    {
        var waves = new Image("Waves");
        waves.SetSize(new(Width + 2 * WaveLength, Height));
        waves.Picture = Waves(waves.Size);
        return waves;
    }

    Image MakeSpiral()
    {
        var spiral = new Image("Spiral");
        spiral.SetSize(new(Width * 1.1f));
        spiral.Picture = Spiral;
        spiral.Object.Add(new RotateView { FullRotationTime = SpiralSeconds });
        return spiral;
    }

    Element MakeSparkles()
    {
        var sparkles = new Element("Sparkles");
        sparkles.SetSize(Size);
        foreach (var (x, y, size) in SparklePlaces)
        {
            var star = new Image("Sparkle");
            star.Picture = Sparkle;
            star.SetSize(new(size));
            sparkles.Add(star);
            star.AnchoredPosition = new Vector2(x, y) * Size;
        }
        return sparkles;
    }

    static Picture Waves(Vector2 size) =>
        Picture.GetOrMake($"Waves {size}", size.X, size.Y, drawing =>
        {
            for (var x = -WaveLength; x < size.X; x += WaveLength)
                foreach (var (y, alpha) in new[] { (0.62f, 0.16f), (0.82f, 0.14f) })
                {
                    var (top, half, bottom) = (size.Y * y, WaveLength / 2, size.Y);
                    var from = x + (y > 0.7f ? half : 0);
                    drawing.Fill(
                        Shape.Parse(
                            FormattableString.Invariant(
                                $"M {from} {top} q {half / 2} -30 {half} 0 t {half} 0 V {bottom} H {from} Z"
                            )
                        ),
                        Colour.White.WithAlpha(alpha)
                    );
                }
        });

    static Picture Spiral =>
        Picture.GetOrMake("Spiral", 400, 400, resolutionScale: 0.5f, draw: drawing =>
        {
            for (var arm = 0; arm < 8; arm++)
                drawing.DrawAt(
                    new(200, 200),
                    () =>
                        drawing.Fill(
                            Shape.Parse("M 0 0 Q 90 -10 190 -70 L 205 -10 Q 100 25 0 0"),
                            Colour.White.WithAlpha(0.2f)
                        ),
                    degrees: arm * 45
                );
        });

    static Picture Sparkle =>
        Picture.GetOrMake("Sparkle", 40, 40, drawing =>
            drawing.Fill(Shape.Star(20, 20, 20, 6, 4), Colour.White.WithAlpha(0.85f))
        );
}

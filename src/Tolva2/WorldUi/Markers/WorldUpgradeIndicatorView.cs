using Tolva2.Audio;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Flag on a country of the player. An icon can show whether the country can still be upgraded.</summary>
public sealed class WorldUpgradeIndicatorView : WorldAbstractIndicatorView
{
    const float UsualScale = 0.7f;

    /// <summary>How many times larger the flag becomes while the player sees the upgrades of its country.</summary>
    const float HighlightScale = 1.5f;
    public const float PoleHeight = 104;

    static readonly Vector2 FlagSize = new(96, 64);
    static readonly Vector2 ShadowSize = new(34, 12);

    /// <summary>Middle of the shadow, measured from the lower left corner of the flag's picture.</summary>
    static readonly Vector2 ShadowPosition = new(8, 3);

    /// <summary>Scale of the shadow while the flag is still high in the sky.</summary>
    const float MinShadowScale = 0.3f;

    const float FallHeight = 600;
    const float FallSeconds = 0.28f;

    const float LevelIconSize = 58;

    readonly CachedService<WorldEventBus> _worldEvents = new();

    readonly Image _flag;
    readonly Image _shadow;
    Image? _levelIcon;
    float _highlight = 1;
    Tween? _scaleTween;

    public WorldUpgradeIndicatorView(MapCountry country)
        : base(country)
    {
        SetSize(new(FlagSize.X, PoleHeight));
        _shadow = new Image("Shadow") { Picture = FlagShadow };
        _shadow.SetSize(ShadowSize);
        var shadowPosition = ShadowPosition - new Vector2(FlagSize.X, PoleHeight) / 2;
        Add(_shadow.On(ElementLayout.Middle, shadowPosition.X, shadowPosition.Y));
        _flag = new Image("Flag");
        _flag.Picture = GetFlagPicture(country.CountryModel);
        _flag.SetSize(new(FlagSize.X, PoleHeight));
        Pivot = ElementLayout.Middle;
        Add(_flag.On(ElementLayout.Middle));
    }

    public void SetHighlighted(bool isHighlighted)
    {
        _scaleTween?.Kill();
        _scaleTween = Tweens
            .To(
                () => _highlight,
                scale => _highlight = scale,
                isHighlighted ? HighlightScale : 1,
                0.2f
            )
            .Ease(Ease.OutBack);
    }

    public void SetUpgradeState(WorldV3CountryUpgradeModel country)
    {
        _flag.Add(
            _levelIcon = new UiKit()
                .Icon(Icons.UpgradeArrow, LevelIconSize)
                .On(ElementLayout.TopRight)
        );
        RefreshLevelIcon(country);
        _worldEvents.Get().CountryUpgradeChanged += RefreshLevelIcon;
    }

    /// <summary>Lets the flag fall from the sky into the ground.</summary>
    public async Task PlayFlagPlantingAnimation()
    {
        var plantedPosition = _flag.AnchoredPosition;
        _flag.AnchoredPosition = plantedPosition + new Vector2(0, FallHeight);
        _shadow.Object.LocalScale = new(MinShadowScale);
        _ = _shadow.GrowTo(1, FallSeconds, Ease.InQuad);
        await _flag.GlideTo(plantedPosition, FallSeconds).Ease(Ease.InQuad);
        Feedback.Play("FlagPlant");
        Feedback.Play(HapticGroups.Impact);
        _ = _flag.PunchScale(0.35f, 0.4f, swingsPerSecond: 3);
    }

    protected override float GetScale(float height) =>
        UsualScale * base.GetScale(height) * _highlight;

    protected override void OnDestroyed() =>
        _worldEvents.TryGet()?.CountryUpgradeChanged -= RefreshLevelIcon;

    void RefreshLevelIcon(WorldV3CountryUpgradeModel country)
    {
        if (country.Country == Country.CountryModel)
            _levelIcon!.Picture = country.IsCompleted ? Icons.CheckMark : Icons.UpgradeArrow;
    }

    /// <summary>Shadow at the foot of a flag. It is a picture of its own, because it stays on the ground while the flag falls.</summary>
    static Picture FlagShadow =>
        Picture.GetOrMake(
            "Shadow of a planted flag",
            ShadowSize.X,
            ShadowSize.Y,
            drawing =>
                drawing.DrawShadow(
                    Shape.Ellipse(
                        ShadowSize.X / 2,
                        ShadowSize.Y / 2,
                        ShadowSize.X / 2,
                        ShadowSize.Y / 2
                    ),
                    Palette.Ink.WithAlpha(0.5f),
                    3,
                    0
                ),
            overhang: 9
        );

    internal static Picture GetFlagPicture(WorldV3CountryModel country) =>
        Picture.GetOrMake(
            $"Planted flag {country.Code}",
            FlagSize.X,
            PoleHeight,
            drawing =>
            {
                drawing.Fill(Shape.Box(0, 0, 11, PoleHeight, 5.5f), Palette.GroundSide);
                drawing.Fill(Shape.Box(0, 0, 7, PoleHeight - 1, 3.5f), Colour.White);
                drawing.DrawAt(
                    new(8, 7),
                    () => DrawWavingCloth(drawing, country.Code),
                    FlagSize.Y / Flags.Height
                );
                drawing.Fill(Shape.Circle(5.5f, 1, 10), Palette.Amber);
                drawing.Fill(Shape.Circle(5, 0, 8.5f), Palette.Gold);
            },
            overhang: 18
        );

    /// <summary>Draws cloth with a fold, which has a shaded side.</summary>
    static void DrawWavingCloth(DrawingContext drawing, string countryCode)
    {
        var cloth = Shape.Parse(
            "M 0 4 C 26 -3 46 -1 72 6 C 98 13 118 11 144 2 C 139 32 147 62 143 92 C 118 102 98 103 72 97 C 46 90 26 89 0 96 Z"
        );
        drawing.DrawShadow(cloth, Palette.Ink.WithAlpha(0.35f), 8, 12);
        Flags.DrawCloth(drawing, countryCode, cloth);
        drawing.DrawInside(cloth, () =>
            drawing.FillRadialGradient(
                Shape.Ellipse(88, Flags.Height / 2, 34, 110),
                Palette.Ink.WithAlpha(0.2f),
                Palette.Ink.WithAlpha(0)
            )
        );
    }
}

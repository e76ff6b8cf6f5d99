using Tolva2.Audio;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Flag on a country of the player. An icon can show whether the country can still be upgraded.</summary>
public sealed class WorldUpgradeIndicatorView : WorldOwnerIndicatorView
{
    const float HighlightScale = 1.5f;
    internal const float PoleHeight = 72;

    static readonly Vector2 FlagSize = new(66, 44);

    const float FallHeight = 420;
    const float FallSeconds = 0.28f;

    const float LevelIconSize = 40;

    readonly CachedService<WorldEventBus> _worldEvents = new();

    readonly Image _flag;
    Image? _levelIcon;
    float _highlight = 1;
    Tween? _scaleTween;

    public WorldUpgradeIndicatorView(MapCountry country)
        : base(country)
    {
        SetSize(new(FlagSize.X, PoleHeight));
        _flag = new Image("Flag");
        _flag.Picture = GetFlagPicture(country.CountryModel);
        _flag.SetSize(new(FlagSize.X, PoleHeight));
        Pivot = ElementLayout.Middle;
        Add(_flag.On(ElementLayout.Middle));
    }

    public void SetHighlighted(bool isHighlighted)
    {
        SetAlwaysVisible(isHighlighted);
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
        await _flag.GlideTo(plantedPosition, FallSeconds).Ease(Ease.InQuad);
        Feedback.Play("FlagPlant");
        Feedback.Play(HapticGroups.Impact);
        _ = _flag.PunchScale(0.35f, 0.4f, swingsPerSecond: 3);
    }

    protected override float GetScale(float height) => base.GetScale(height) * _highlight;

    protected override void OnDestroyed() =>
        _worldEvents.TryGet()?.CountryUpgradeChanged -= RefreshLevelIcon;

    void RefreshLevelIcon(WorldV3CountryUpgradeModel country)
    {
        if (country.Country == Country.CountryModel)
            _levelIcon!.Picture = country.IsCompleted ? Icons.CheckMark : Icons.UpgradeArrow;
    }

    internal static Picture GetFlagPicture(WorldV3CountryModel country) =>
        Picture.GetOrMake(
            $"Planted flag {country.Code}",
            FlagSize.X,
            PoleHeight,
            drawing =>
            {
                var cloth = Shape.Box(4, 4, FlagSize.X - 4, FlagSize.Y, 5);
                drawing.DrawShadow(
                    Shape.Ellipse(6, PoleHeight - 2, 12, 4),
                    Palette.Ink.WithAlpha(0.5f),
                    2,
                    0
                );
                drawing.DrawShadow(cloth, Palette.Ink.WithAlpha(0.3f), 4, 4);
                drawing.Fill(Shape.Box(-1, 0, 9, PoleHeight, 4), Palette.Ink);
                drawing.Fill(Shape.Box(1, 2, 5, PoleHeight - 4, 2), Colour.White);
                drawing.Stroke(cloth, Colour.White, 6);
                drawing.DrawInside(cloth, () =>
                    drawing.DrawAt(
                        new(4, 4),
                        () => Flags.Draw(drawing, country.Code),
                        FlagSize.Y / Flags.Height
                    )
                );
                drawing.Fill(Shape.Circle(3.5f, 0, 8), Palette.Ink);
                drawing.Fill(Shape.Circle(3.5f, 0, 6), Palette.Gold);
            },
            overhang: 12
        );
}

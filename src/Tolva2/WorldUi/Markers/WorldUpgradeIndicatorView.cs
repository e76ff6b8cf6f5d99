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

    const float FallHeight = 600;
    const float FallSeconds = 0.28f;

    const float LevelIconSize = 58;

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

    protected override float GetScale(float height) =>
        UsualScale * base.GetScale(height) * _highlight;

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
                var foot = Shape.Ellipse(8, PoleHeight - 3, 17, 6);
                drawing.DrawShadow(foot, Palette.Ink.WithAlpha(0.5f), blur: 3, offsetY: 0);
                drawing.Fill(Shape.Box(0, 0, 11, PoleHeight, 5.5f), Palette.GroundSide);
                drawing.Fill(Shape.Box(0, 0, 7, PoleHeight - 1, 3.5f), Colour.White);
                drawing.DrawAt(
                    new(8, 7),
                    () => drawing.Draw(Flags.GetCloth(country.Code)),
                    FlagSize.Y / Flags.Height
                );
                drawing.Fill(Shape.Circle(5.5f, 1, 10), Palette.Amber);
                drawing.Fill(Shape.Circle(5, 0, 8.5f), Palette.Gold);
            },
            overhang: 18
        );
}

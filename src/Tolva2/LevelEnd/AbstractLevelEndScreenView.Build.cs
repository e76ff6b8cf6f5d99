using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.LevelEnd;

/// <summary>Creates the texts, prizes and buttons of the screen.</summary>
public abstract partial class AbstractLevelEndScreenView
{
    /// <summary>Height of the title and everything below it that stands above the country in a tall window.</summary>
    const float TextsHeight = 470;

    /// <summary>Free space below the country, for its percentage.</summary>
    const float SpaceBelowCountry = 120;

    /// <summary>Height of the prizes, of the labels on them and of the percentage above.</summary>
    const float PrizesHeight = 426;

    /// <summary>Height of the continue button above the lower edge, the same with and without an offer above it.</summary>
    const float ContinueButtonY = 180;

    /// <summary>Height of the prizes and offers above the lower edge. The continue button appears below them.</summary>
    const float OffersY = 285;

    /// <summary>Size of the area in which the country is visible, in canvas units.</summary>
    protected static readonly Vector2 CountrySize = new(920, 760);

    static readonly Vector2 ContinueButtonSize = new(500, 164);

    static readonly TextStyle TitleStyle = new()
    {
        Size = 100,
        MinFontSize = 42,
        Colour = Palette.Gold,
        OutlineColour = Palette.Ink,
        OutlineWidth = 25,
        OutlineExtrusion = 8,
        InCapitals = true,
        Wraps = false,
    };

    static readonly TextStyle SubtitleStyle = TextStyles.Subtitle(48);

    /// <summary>The prizes, and the multipliers below them. The country shrinks to make room for the multipliers.</summary>
    readonly StackPanel _prizesAndMultipliers;

    protected AbstractLevelEndScreenView()
    {
        var kit = new UiKit();
        Show = new(this, onFailure: ContinueAfterDelay);
        Title = kit.PlainText("", TitleStyle, 880).At(Top, y: -150);
        Subtitle = kit.PlainText("", SubtitleStyle, 820).At(Top, y: -285);
        Paint = new PaintFlowView().At(Top, y: -348);
        Prizes = new GameplayMilestonesPrizeLayoutView("Prizes");
        Prizes.SetSize(new(1020, 256));
        PaintBucketButton = new PaintBucketButtonView(kit, ContinueButtonSize).On(
            Bottom,
            y: OffersY + ContinueButtonSize.Y / 2
        );
        PaintBucketButton.Click += OnPaintBucketPressed;
        RvMultiplierView = new RvMultiplierView(kit);
        CollectButton = BuildContinueButton(kit, "Collect");
        ToMapButton = BuildContinueButton(kit, "ToMap");
        ToHomeButton = BuildContinueButton(kit, "ToHome");
        _prizesAndMultipliers = kit.Column(Prizes, RvMultiplierView).At(Bottom, y: OffersY);
        _prizesAndMultipliers.LayoutAnimationSeconds = ClaimDelay;
    }

    public GameplayMilestonesPrizeLayoutView Prizes { get; internal set; }

    public PaintBucketButtonView PaintBucketButton { get; }

    public RvMultiplierView RvMultiplierView { get; }

    protected PaintFlowView Paint { get; }

    protected Label Title { get; }

    public Label Subtitle { get; }

    Element CollectButton { get; }

    /// <summary>Button that appears if there is nothing to collect and the map opens next.</summary>
    Element ToMapButton { get; }

    /// <summary>Button that appears if there is nothing to collect and the home screen opens next.</summary>
    Element ToHomeButton { get; }

    /// <summary>The elements that every subclass adds to its <see cref="SplitView"/>, from back to front.</summary>
    protected Element[] TextsPrizesAndButtons =>
        [
            Title,
            Subtitle,
            Paint,
            _prizesAndMultipliers,
            PaintBucketButton,
            CollectButton,
            ToMapButton,
            ToHomeButton,
        ];

    /// <summary>Keeps the country in the middle between the texts and the prizes or offers, as large as it fits.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        var bottom =
            OffersY + Math.Max(PrizesHeight, _prizesAndMultipliers.Height + SpaceBelowCountry);
        var scale = Math.Min(1, (Camera.CanvasSize.Y - TextsHeight - bottom) / CountrySize.Y);
        SplitView.MovePicture((bottom - TextsHeight) / 2, scale);
    }

    Element BuildContinueButton(UiKit kit, string translationKey)
    {
        var button = kit.Button(
                translationKey,
                Palette.Amber,
                OnContinuePressed,
                ContinueButtonSize.X,
                ContinueButtonSize.Y
            )
            .On(Bottom, y: ContinueButtonY);
        button.Object.IsActive = false;
        return button;
    }

    protected Button BuildTapAnywhereButton()
    {
        var anywhere = new Button("Anywhere");
        anywhere.FillParent();
        anywhere.Click += SkipOrContinue;
        return anywhere;
    }
}

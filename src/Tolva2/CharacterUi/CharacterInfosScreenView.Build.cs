using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.CharacterUi;

/// <summary>What stands where.</summary>
public sealed partial class CharacterInfosScreenView
{
    const int PowerSlots = 4;
    const int PowersInRow = 2;
    const float HaloSize = 1150;
    const float HaloSeconds = 180;

    /// <summary>Long ears stay below the wallet.</summary>
    const float StageLowering = 150;

    static readonly Vector2 StageSize = new(1080, 860);

    RaysBackground _rays = null!;
    Image _halo = null!;
    Element _prismEffect = null!;

    /// <summary>Over the light and below the character.</summary>
    Veil _veil = null!;

    Sides _sides = null!;
    CharacterInfosCarousel _carousel = null!;
    Element _navigation = null!;
    Image _equippedBadge = null!;
    Label _evolveTitle = null!;
    ParticleEmitter _rising = null!;
    ParticleEmitter _burst = null!;

    CharacterHeaderBackground _name = null!;
    CharacterClassBadge _classBadge = null!;

    /// <summary>Everything below the character.</summary>
    Stack _foot = null!;
    Stack _growth = null!;
    CharacterLevelView _level = null!;
    CharacterCardsGauge _cardsGauge = null!;
    Grid _powers = null!;
    CharacterPowerGauge[] _powerGauges = [];

    Stack _buttons = null!;
    PressButton _upgradeButton = null!;
    Label _upgradeLabel = null!;
    Amount _upgradePrice = null!;
    PressButton _equipButton = null!;
    Label _equipLabel = null!;
    PressButton _closeButton = null!;

    /// <summary>Keeps the pointer from everything while something plays; a tap on it hurries that.</summary>
    Button _curtain = null!;

    protected internal override Element Build(Kit kit)
    {
        _powerGauges =
        [
            .. Enumerable.Range(0, PowerSlots).Select(_ => CharacterPowerGauge.Make(kit)),
        ];
        var frame = New<WindowFrame>("Frame");
        _closeButton = kit.IconButton("Close", Icons.Cross, Palette.Danger, GoBack);
        frame.Add(_closeButton.At(TopRight, -40, -50));
        var page = kit.Layers(
            BuildBackground(kit),
            _sides = kit.Sides(
                BuildStage(kit),
                height: 200,
                (
                    _name = kit.Header<CharacterHeaderBackground>("", Palette.You, Palette.You, 660)
                ).At(Top, y: -170),
                (
                    _foot = kit.Column(
                        BuildGrowth(kit),
                        _powers = BuildPowers(kit),
                        BuildButtons(kit)
                    )
                ).At(Bottom, y: 56),
                BuildOutfits(kit).At(Bottom)
            ),
            frame,
            _curtain = New<Button>("Curtain")
        );
        _sides.Lowering = StageLowering;
        _curtain.Stretch();
        _curtain.Click += () => _show.Hurry();
        return page;
    }

    Element BuildBackground(Kit kit)
    {
        _rays = New<RaysBackground>("Rays");
        _rays.SetSize(Camera.Canvas);
        _prismEffect = New<WindowFrame>("Prism");
        var band = kit.Icon(Surface.Light, 900);
        band.Tint = Colour.White.WithAlpha(0.16f);
        band.Height = Camera.Canvas.Y;
        band.Object.Add(new PrismFlare { FlareDuration = 1.6f, PauseDuration = 2.4f });
        _prismEffect.Add(band);
        return kit.Layers(_rays, _prismEffect, _veil = Veil.Make());
    }

    Element BuildStage(Kit kit)
    {
        _halo = kit.Icon(Halo, HaloSize);
        _halo.Object.Add(new RotateView { FullRotationTime = HaloSeconds });
        _carousel = CharacterInfosCarousel.Make();
        _carousel.SetSize(StageSize);
        _carousel.Stepped += OnTurned;
        _navigation = kit.Layers(
            kit.IconButton("PreviousCharacter", Icons.Back, Palette.You, () => TurnBy(-1))
                .On(new(0, 0.5f), 84),
            kit.IconButton("NextCharacter", Icons.Next, Palette.You, () => TurnBy(1))
                .On(new(1, 0.5f), -84)
        );
        _equippedBadge = kit.Icon(EquippedMedal, 130).On(new(0.73f, 0.26f));
        _evolveTitle = kit.Headline("CharacterPowers/cp_ui_evolved").On(new(0.5f, 1.02f));
        _evolveTitle.Style = Lettering.Headline with { Size = 92, Colour = Palette.Gold };
        _evolveTitle.Height = 180;
        var (rising, burst) = (New<Element>("Rising"), New<Element>("Burst"));
        _rising = rising.Object.Add(Rising);
        _burst = burst.Object.Add(Burst);
        var stage = kit.Layers(
            _halo,
            rising.On(Middle, y: -220),
            _carousel,
            burst,
            _navigation,
            (_classBadge = CharacterClassBadge.Make(kit)).On(new(0.5f, 0.1f)),
            _equippedBadge,
            BuildOutfitsButton(kit).On(new(0, 0.1f), 84),
            _evolveTitle
        );
        stage.SetSize(StageSize);
        _carousel.Stretch();
        _navigation.Stretch();
        _rays.Behind = _carousel;
        return stage;
    }

    Stack BuildGrowth(Kit kit) =>
        _growth = kit.Row(
            _level = CharacterLevelView.Make(kit),
            _cardsGauge = CharacterCardsGauge.Make(kit, 560)
        );

    Grid BuildPowers(Kit kit)
    {
        var grid = kit.Grid(PowersInRow, CharacterPowerGauge.CardSize, [.. _powerGauges]);
        grid.Spacing = new(20, 20);
        return grid;
    }

    Stack BuildButtons(Kit kit)
    {
        _upgradeButton = kit.Button("Upgrade", Palette.Go, OnUpgradePressed, 590, 150);
        _upgradeLabel = _upgradeButton.Face.Object.GetBelow<Label>(inactive: true)!;
        _upgradeLabel.Style = _upgradeLabel.Style with { Size = 58 };
        _upgradeButton.With(_upgradePrice = kit.Amount(52));
        _upgradeButton.LockedClick += ExplainUpgrade;
        _equipButton = kit.Button(EquipTerm, Palette.You, OnEquipPressed, 390, 150);
        _equipLabel = _equipButton.Face.Object.GetBelow<Label>(inactive: true)!;
        _equipButton.LockedClick += OnEquipPressed;
        return _buttons = kit.Row(_upgradeButton, _equipButton);
    }

    static ParticleEmitter Rising =>
        new()
        {
            Look = GrowthEffects.Sparks,
            Rate = 90,
            Loops = true,
            Shape = EmissionShape.Circle(330),
            PlaysWhenEnabled = false,
            Pace = Pace.Unscaled,
        };

    static ParticleEmitter Burst =>
        new()
        {
            Look = GrowthEffects.Stars(speed: (600, 1900), size: (36, 110)),
            Burst = 44,
            Shape = EmissionShape.Circle(190),
            PlaysWhenEnabled = false,
            Pace = Pace.Unscaled,
        };

    static Picture Halo =>
        Picture.Of(
            "Halo of dots",
            600,
            600,
            drawing =>
            {
                drawing.Glow(
                    Shape.Circle(300, 300, 290),
                    Colour.White.WithAlpha(0.34f),
                    Colour.White.WithAlpha(0)
                );
                for (var ring = 0; ring < 4; ring++)
                for (var dot = 0; dot < 28; dot++)
                {
                    var way = Maths.Direction((dot + ring % 2 * 0.5f) * 360 / 28);
                    var place = new Vector2(300) + way * (190 + ring * 28);
                    drawing.Fill(
                        Shape.Circle(place.X, place.Y, 7 - ring * 1.4f),
                        Colour.White.WithAlpha(0.16f)
                    );
                }
            },
            detail: 0.5f
        );

    static Picture EquippedMedal => Picture.Of("Equipped", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Circle(50, 54, 45), Palette.Gain.Darker(0.45f));
            drawing.Fill(Shape.Circle(50, 48, 45), Colour.White);
            drawing.Fill(Shape.Circle(50, 48, 37), Palette.Gain.Lighter(0.15f), Palette.Gain);
            drawing.Line(Shape.Parse("M 32 49 L 45 62 L 69 35"), Colour.White, 11);
        });
}

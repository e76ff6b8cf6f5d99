using Tolva2.Characters;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Chests;

/// <summary>The elements of the popup, and the effects that show how a tap changes the chest.</summary>
public sealed partial class PowersChestPopupView
{
    const int TapCount = 5;
    const float AddedCardsTextSeconds = 0.9f;
    const float AddedCardsTextRise = 100;

    /// <summary>Distance of the text from the middle of the chest, so that it never covers the crown.</summary>
    const float AddedCardsTextX = 420;

    /// <summary>Distance between the texts of two taps on the same side of the chest, so that they never overlap.</summary>
    const float AddedCardsTextSpacing = 125;

    // Values for the cards that fly into the chest when a tap adds cards:
    const int AddedCardsPerFlyingCard = 3;
    const float FlyingCardSize = 150;
    const float FlyingCardScaleInChest = 0.35f;
    const float FlyingCardsSeconds = 0.3f;
    const float SecondsBetweenFlyingCards = 0.06f;
    const float FlyingCardsBend = 0.35f;
    const float FlyingCardDegrees = 14;

    /// <summary>Where the first of these cards appears, relative to the middle of the chest, if it comes from the right.</summary>
    static readonly Vector2 FlyingCardsStart = new(560, 420);

    /// <summary>Distance from each of these cards to the next one when they appear.</summary>
    static readonly Vector2 FlyingCardsStep = new(70, 26);

    const float RaysSize = 2600;

    /// <summary>Seconds in which the two layers of rays turn once, in opposite directions.</summary>
    const float RaysTurnSeconds = 45;

    const float RaysLayerAlpha = 0.75f;

    /// <summary>
    /// Opacity of the second layer. Two equal layers would turn into an even light whenever the rays of one fill the gaps of the other.
    /// </summary>
    const float SecondRaysLayerAlpha = 0.45f;

    /// <summary>Scale of the rays before the first tap.</summary>
    const float MinRaysScale = 0.6f;

    /// <summary>Opacity of the rays behind a common chest before the first tap. Rarer chests begin with brighter rays.</summary>
    const float MinRaysAlpha = 0.25f;
    const float RaysAlphaPerRarity = 0.18f;

    /// <summary>Scale of the rays behind the best card.</summary>
    const float CardRaysScale = 0.9f;
    const float LightUpSeconds = 0.35f;

    const float GlitterRadius = 420;
    const int SparkCount = 50;

    /// <summary>How many more stars the burst of a chest has for each rarity above common.</summary>
    const int SparksPerRarity = 35;

    /// <summary>Time between two rings of light. A common chest bursts with one ring, a legendary one with four.</summary>
    const float SecondsBetweenRings = 0.13f;
    const float RingSize = 2800;

    /// <summary>Stars per second around a rare chest. Epic chests have twice as many, legendary ones three times.</summary>
    const float StarsPerSecondPerRarity = 9;

    /// <summary>How much larger the name of each rarity is than the one before, as a fraction of the normal size.</summary>
    const float TitleGrowthPerRarity = 0.12f;

    /// <summary>Height of the word "Chest" relative to the middle of the title.</summary>
    const float ChestLabelY = -86;

    static readonly Vector2 ChestPosition = new(0, -172);

    /// <summary>Middle of the island on which the chest stands. The chest covers its rear half.</summary>
    static readonly Vector2 IslandPosition = new(0, -215);
    const float IslandScale = 0.92f;

    /// <summary>How much the chest and its effects are enlarged at most in a wide window.</summary>
    const float MaxScale = 1.35f;
    const float MaxTextScale = 1.25f;

    /// <summary>Point of the canvas from which the texts above the chest grow in a wide window, away from the chest.</summary>
    static readonly Vector2 TextFixedPoint = new(0.5f, 0.78f);

    /// <summary>Point of the canvas from which the hint and the steps grow in a wide window.</summary>
    static readonly Vector2 HintFixedPoint = new(0.5f, 0.1f);

    const float CounterScale = 1.4f;

    /// <summary>Size of the bars that count the taps.</summary>
    static readonly Vector2 StepSize = new(84, 34);

    static readonly TextStyle HintStyle = TextStyles.Subtitle(48);

    readonly SkyBackground _sky;
    readonly DarkOverlay _darkOverlay;
    readonly IslandView _island = new();

    /// <summary>Light rays behind the chest, which get longer and brighter with each tap.</summary>
    readonly Element _rays;

    /// <summary>Card behind which the rays are, or null if they are behind the chest.</summary>
    PowersChestCardView? _litCard;

    /// <summary>Rings of light and stars that burst out of a chest or card.</summary>
    readonly FullWidthElement _rings = new("Rings");
    readonly FullWidthElement _burst = new("Burst");
    readonly ColourFlash _flash = new();
    readonly ParticleEmitter _glitterEmitter;
    readonly ParticleEmitter _ringEmitter;
    readonly ParticleEmitter _burstEmitter;
    readonly Label _title;
    readonly Counter _counter;

    readonly ChestView _chest;
    readonly Steps _progress;
    readonly PowersChestLayoutController _cards;
    readonly Label _hint;

    public PowersChestPopupView()
    {
        var kit = new UiKit();
        var glitter = new FullWidthElement("Glitter");
        _glitterEmitter = glitter.Object.Add(MakeGlitterEmitter());
        _ringEmitter = _rings.Object.Add(MakeRingEmitter());
        _burstEmitter = _burst.Object.Add(MakeBurstEmitter());
        var secondRays = kit.TurningLightRays(RaysSize, -RaysTurnSeconds);
        secondRays.Alpha = SecondRaysLayerAlpha;
        _counter = kit.Counter("Cards", Icons.Cards, 190);
        // The counter's own scale is animated, so its parent enlarges it.
        var largeCounter = kit.Layers(_counter.On(Middle));
        largeCounter.Object.LocalScale = new(CounterScale);
        var stage = kit.SkyScreen(
            "OpenChest",
            Tap,
            _darkOverlay = new DarkOverlay(),
            _flash,
            kit.ScalingLayers(
                MaxScale,
                LightRaysBackground.Origin,
                _rays = kit.Layers(kit.TurningLightRays(RaysSize, RaysTurnSeconds), secondRays)
                    .On(Middle, 0, ChestPosition.Y),
                _island.On(Middle),
                kit.Layers(glitter, _rings, _burst).On(Middle, 0, ChestPosition.Y)
            ),
            kit.ScalingLayers(
                MaxScale,
                LightRaysBackground.Origin,
                _chest = new ChestView(kit).On(Middle)
            ),
            _cards = new PowersChestLayoutController(),
            kit.ScalingLayers(
                MaxTextScale,
                TextFixedPoint,
                _title = kit.Headline("").On(Middle, y: 770),
                largeCounter.On(Middle, y: 580)
            ),
            kit.ScalingLayers(
                MaxTextScale,
                HintFixedPoint,
                _progress = kit.Steps(TapCount, Palette.Gold, StepSize.X, StepSize.Y)
                    .On(Middle, y: -735),
                _hint = kit.Text("TapToOpen", HintStyle, 900).On(Middle, y: -830)
            )
        );
        _sky = stage.Sky;
        // The title names only the rarity, so a small label below it says of what.
        var chestLabel = kit.Text("Chest", TextStyles.OnPicture(48), 500);
        chestLabel.IgnoresLayout = true;
        _title.Add(chestLabel.On(Middle, y: ChestLabelY));
        _progress.MissingPicture = ControlPictures.HudPlate(StepSize.Y / 2);
        SetContent(stage);
    }

    /// <summary>Keeps the rays behind their card, which moves when the window is resized.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_litCard is not null)
            _rays.Object.Position = _litCard.Object.Position;
    }

    /// <summary>Resets all elements for a new chest, and creates its cards, which stay hidden at first.</summary>
    void ResetPopup()
    {
        foreach (var element in (Element[])[_title, _counter, _island, _chest, _progress, _hint])
        {
            Tweens.Kill(element);
            element.Object.IsActive = true;
        }
        // The last chest has hidden them by shrinking them.
        foreach (var element in (Element[])[_title, _counter, _progress, _hint])
            element.Object.LocalScale = Vector3.One;
        Tweens.Kill(_rays);
        Tweens.Kill(_darkOverlay);
        _litCard = null;
        (_darkOverlay.Alpha, _rays.Alpha) = (0, 0);
        _rays.Object.LocalScale = new(MinRaysScale);
        _rays.AnchoredPosition = new(0, ChestPosition.Y);
        _chest.AnchoredPosition = ChestPosition;
        _island.AnchoredPosition = IslandPosition;
        _island.Object.LocalScale = new(IslandScale);
        _counter.Show(_data.GetCardCountAfterTaps(_tapsTaken));
        _progress.Show(_tapsTaken);
        _hint.TranslationKey = "CharacterPowers/cp_tap_to_upgrade";
        var kit = new UiKit();
        _cards.Initialize(_data.Characters.Select(entry => new PowersChestCardView(kit, entry)));
    }

    void SetRarity(CharacterRarityType rarity)
    {
        _chest.Init(rarity.Chest);
        _chest.SetAjar(ShareOfTapsTaken);
        _title.SetRarityText(rarity);
        _title.Style = TextStyles.Headline with
        {
            Colour = rarity.Colour.Lighter(0.45f),
            Size = TextStyles.Headline.Size * (1 + (int)rarity * TitleGrowthPerRarity),
        };
        _island.Show(Island.MakeStage(rarity.Colour));
        _sky.Colours = rarity.Sky;
        _sky.Decoration = rarity.Dust;
        foreach (var rays in _rays.Object.GetAll<Image>(includeInactive: true))
            rays.Tint = rarity.RayColour.WithAlpha(RaysLayerAlpha);
        _glitterEmitter.ParticlesPerSecond = StarsPerSecondPerRarity * (int)rarity;
    }

    /// <summary>
    /// Throws stars and rings of light out of a chest or card, and lights up the window. The rarer the chest, the more there are.
    /// </summary>
    void PlayBurst(Element source, float flashStrength)
    {
        var (rarity, colour) = ((int)Rarity, Rarity.Colour.Lighter(0.55f));
        _burst.Object.Position = _rings.Object.Position = source.Object.Position;
        PlaySparks(SparkCount + rarity * SparksPerRarity);
        PlayRings(1 + rarity, colour);
        _flash.Play(Rarity.RayColour, flashStrength);
    }

    /// <summary>Shows rings of light that grow and fade, one after another.</summary>
    void PlayRings(int count, Colour colour)
    {
        _ringEmitter.RandomStartColours = new(colour, Colour.White);
        _ringEmitter.Duration = (count - 0.5f) * SecondsBetweenRings;
        _ringEmitter.Play();
    }

    /// <summary>Makes the rays behind the chest as long and bright as its rarity and the number of taps demand.</summary>
    void GrowRays()
    {
        var minAlpha = MinRaysAlpha + (int)Rarity * RaysAlphaPerRarity;
        _ = _rays.FadeTo(Maths.Lerp(minAlpha, 1, ShareOfTapsTaken), HopSeconds);
        _ = _rays.GrowTo(Maths.Lerp(MinRaysScale, 1, ShareOfTapsTaken), HopSeconds, Ease.OutBack);
    }

    /// <summary>Makes the rays shine from behind a card, while the rest of the screen gets darker.</summary>
    void LightUp(PowersChestCardView card)
    {
        // If the player has skipped the animations, the screen may still be getting bright.
        Tweens.Kill(_darkOverlay);
        Tweens.Kill(_rays);
        _litCard = card;
        (_rays.Object.LocalScale, _rays.Alpha) = (Vector3.Zero, 1);
        _ = _rays.GrowTo(CardRaysScale, LightUpSeconds, Ease.OutBack);
        _ = _darkOverlay.FadeTo(DimOverlayAlpha, LightUpSeconds);
    }

    void PlaySparks(int count)
    {
        _burstEmitter.ParticlesPerBurst = count;
        _burstEmitter.Play();
    }

    /// <summary>Shows a text such as "+10", which rises beside the chest and fades. Each tap uses the other side.</summary>
    void ShowAddedCardsText(int count)
    {
        var style = TextStyles.Headline with { Size = 110 };
        var added = new UiKit().PlainText($"+{count}", style, 300);
        // The cards of the next tap come from this side, and would cover the text.
        added.Order = 1;
        _chest.ParentElement!.Add(added);
        // Earlier texts have already risen, so each one begins below the one before.
        var row = (_tapsTaken - 1) / 2;
        added.On(
            Middle,
            _tapsTaken % 2 == 0 ? -AddedCardsTextX : AddedCardsTextX,
            ChestPosition.Y + _chest.Height / 2 - row * AddedCardsTextSpacing
        );
        added.FloatAwayAndDestroy(new(0, AddedCardsTextRise), AddedCardsTextSeconds);
    }

    /// <summary>Makes a few cards fly into the chest, from the side that is opposite to the text.</summary>
    void ThrowCardsIntoChest(int addedCards)
    {
        var side = _tapsTaken % 2 == 0 ? 1 : -1;
        for (var i = 0; i * AddedCardsPerFlyingCard < addedCards; i++)
        {
            var card = new UiKit().Icon(Icons.Cards, FlyingCardSize);
            card.Alpha = 0;
            _chest.ParentElement!.Add(card);
            var start = FlyingCardsStart + i * FlyingCardsStep;
            card.On(Middle, side * start.X, ChestPosition.Y + start.Y);
            card.Object.LocalDegreesAboutZ = -side * i * FlyingCardDegrees;
            var seconds = FlyingCardsSeconds + i * SecondsBetweenFlyingCards;
            _ = card.FadeTo(1, SecondsBetweenFlyingCards);
            _ = card.GrowTo(FlyingCardScaleInChest, seconds, Ease.InQuad);
            _ = card.FlyTo(_chest.Opening, side * FlyingCardsBend, seconds)
                .Ease(Ease.InQuad)
                .OnComplete(card.Object.Destroy);
        }
    }

    /// <summary>Returns the time until the last of the cards is in the chest.</summary>
    static float GetFlyingCardsSeconds(int addedCards) =>
        FlyingCardsSeconds + addedCards * SecondsBetweenFlyingCards / AddedCardsPerFlyingCard;

    static ParticleEmitter MakeGlitterEmitter() =>
        new()
        {
            ParticleSettings = GlitterParticles,
            Shape = EmissionShape.Circle(GlitterRadius),
            Loops = true,
            TimeSource = TimeSource.Unscaled,
        };

    static ParticleEmitter MakeBurstEmitter() =>
        new()
        {
            ParticleSettings = SparkParticles,
            PlaysWhenEnabled = false,
            TimeSource = TimeSource.Unscaled,
        };

    static ParticleEmitter MakeRingEmitter() =>
        new()
        {
            ParticleSettings = RingParticles,
            ParticlesPerBurst = 1,
            ParticlesPerSecond = 1 / SecondsBetweenRings,
            PlaysWhenEnabled = false,
            TimeSource = TimeSource.Unscaled,
        };

    static ParticleSettings RingParticles =>
        new(RingPicture)
        {
            LifetimeSeconds = BurstSeconds,
            Size = RingSize,
            SizeOverLife = new((0, 0), (0.3f, 0.5f), (0.6f, 0.83f), (1, 1)),
            ColourOverLife = new(Colour.White, Colour.Clear),
            IsAdditive = true,
        };

    static ParticleSettings GlitterParticles =>
        new(StarPicture)
        {
            LifetimeSeconds = (0.8f, 1.5f),
            Size = (24, 78),
            Speed = (20, 90),
            StartAngleDegrees = (0, 90),
            SpinDegreesPerSecond = (-60, 60),
            SizeOverLife = new((0, 0), (0.4f, 1), (1, 0)),
        };

    static ParticleSettings SparkParticles =>
        new(StarPicture)
        {
            LifetimeSeconds = (0.5f, 1.1f),
            Size = (26, 80),
            Speed = (500, 1500),
            StartAngleDegrees = (0, 90),
            SpinDegreesPerSecond = (-300, 300),
            Drag = 0.7f,
        };

    /// <summary>A ring of light without edges. It is drawn small, because it is blurred anyway.</summary>
    static Picture RingPicture => Picture.GetOrMake("Ring of Light", 400, 400, drawing =>
        {
            var ring = Shape.Circle(200, 200, 150);
            drawing.DrawShadow(ring.Stroked(36), Colour.White.WithAlpha(0.45f), 16, 0);
            drawing.DrawShadow(ring.Stroked(8), Colour.White.WithAlpha(0.6f), 5, 0);
        });

    internal static Picture StarPicture =>
        Picture.GetOrMake("Spark", 100, 100, drawing =>
            drawing.Fill(Shape.Star(50, 50, 48, 15, 4), "#FFF8D8")
        );
}

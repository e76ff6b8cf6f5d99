using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Chests;

/// <summary>Card from a chest that shows what the player gains for one hero. The card starts face down.</summary>
public sealed class PowersChestCardView : Element
{
    public static readonly Vector2 CardSize = new(290, 470);

    /// <summary>How thick the card is when it is seen from the side.</summary>
    const float Thickness = 22;

    /// <summary>How much larger the card gets in the middle of a flip, when it is nearest to the player.</summary>
    const float GrowthInFlip = 0.12f;
    const float BarWidth = 246;
    const float NameY = -54;
    const float NewHeroNameY = -160;
    const float NewHeroNameYAboveCards = -95;

    // Coins and gems have their amount directly below them. The hero's name belongs to the bar, which says "Max".
    const float CurrencyAmountY = -74;
    const float MaxLevelNameY = -135;
    const float CurrencyFontSize = 66;

    /// <summary>How far the scene reaches below the middle of the first text, which covers its lower edge.</summary>
    const float SceneBelowText = 6;
    const float AmountY = -115;
    const float AmountFontSize = 76;
    const float BarY = -181;
    const float AmountYOnBack = -152;
    const float FlightSeconds = 0.45f;

    /// <summary>How far the opening, from which the card comes, is above the centre of the chest.</summary>
    const float OpeningHeight = 90;

    /// <summary>How far above the chest the flight bends towards the card's place, so that the card rises out of the chest.</summary>
    const float FlightRise = 560;
    const float TrailStarsPerSecond = 45;
    const float FlipSeconds = 0.32f;

    /// <summary>Duration of the flip of the best card, which spins once more than the others.</summary>
    const float BestCardFlipSeconds = 0.75f;
    const float BestCardGrowth = 1.05f;
    const float BestCardGlowScale = 1.12f;

    /// <summary>How long the numbers still count up after the card was turned face up.</summary>
    const float CountSecondsAfterFlip = 0.4f;
    const float CountDownSeconds = 0.5f;

    /// <summary>How far a card of any size rises in the middle of a flip, in canvas units.</summary>
    const float LiftHeight = 70;

    /// <summary>Contains the faces and the side. Only this element is animated in a flip, while the whole card can fly.</summary>
    readonly Element _flipContainer;
    readonly Element _faces;

    /// <summary>Contains the light around the card, which is as wide as the card while the card turns.</summary>
    readonly Element _glowContainer;
    readonly Image _glow;
    readonly Image _side;
    readonly Element _front;
    readonly Element _back;
    readonly Label _amount;
    readonly ProgressBar _bar;

    /// <summary>Arrow that appears if the hero now has enough cards for the next level.</summary>
    readonly Image _arrow;

    /// <summary>Stars that the card leaves behind while it flies out of the chest.</summary>
    readonly ParticleEmitter _trail;

    /// <summary>Check mark that appears when the coins or gems on the card have gone to the player.</summary>
    readonly Image _check;

    public PowersChestCardView(UiKit kit, PowersChestCharacterModel data)
        : base($"Card of {data.CharacterId}")
    {
        Data = data;
        SetSize(CardSize);
        _amount = data.IsCurrency
            ? kit.PlainText("x0", TextStyles.OutlinedOn(Rarity.Colour, CurrencyFontSize))
            : kit.PlainText(
                "x0",
                TextStyles.OutlinedOn(Rarity.Colour, AmountFontSize),
                CardSize.X - 40
            );
        _bar = kit.ProgressBar("Progress", Palette.PlayerBlue, BarWidth, 50);
        if (data.IsCurrency)
            ShowMaxLevel();
        else if (data is { RequiredCards: > 0, IsNew: false })
            ShowProgress(data.Cards);
        else
            _bar.Object.IsActive = false;
        _arrow = kit.Icon(Icons.UpgradeArrow, 84);
        _check = kit.Icon(Icons.CheckBadge, 100);
        _arrow.Object.IsActive = _check.Object.IsActive = false;
        _faces = kit.Layers(
            _front = MakeFront(kit),
            _back = MakeFace(ChestCardPictures.GetBack(Rarity, showsQuestionMark: data.IsNew))
        );
        if (HasNewHeroWithCards)
        {
            _front.Add(MakeNewCards(kit).On(Middle, y: BarY));
            _back.Add(MakeNewCards(kit).On(Middle, y: AmountYOnBack));
        }
        Add(
            _flipContainer = kit.Layers(
                _glowContainer = kit.Layers(_glow = MakeFace(ChestCardPictures.GetGlow(Rarity))),
                _side = MakeFace(ChestCardPictures.GetSide(Rarity)),
                _faces
            )
        );
        _trail = Object.Add(MakeTrail());
        _flipContainer.FillParent();
        _faces.FillParent();
        _glowContainer.FillParent();
        FlipDegrees = 180;
    }

    public PowersChestCharacterModel Data { get; }

    /// <summary>Rotation of the card about its vertical axis, in degrees: 0 shows the front, 180 the back.</summary>
    public float FlipDegrees
    {
        get;
        set
        {
            field = value;
            var (sine, cosine) = MathF.SinCos(value * MathF.PI / 180);
            var (width, sideWidth) = (MathF.Abs(cosine), MathF.Abs(sine) * Thickness / CardSize.X);
            _faces.Object.LocalScale = new(Math.Max(0.02f, width), 1, 1);
            _faces.AnchoredPosition = new(MathF.Sign(cosine) * sine * Thickness / 2, 0);
            _side.Object.LocalScale = new(width + sideWidth, 1, 1);
            _glowContainer.Object.LocalScale = _side.Object.LocalScale;
            _front.Object.IsActive = cosine > 0;
            _back.Object.IsActive = cosine <= 0;
        }
    }

    /// <summary>Whether the player gets a new hero and, at the same time, cards for its next levels.</summary>
    bool HasNewHeroWithCards => Data is { IsNew: true, NewCards: > 1 };

    CharacterRarityType Rarity => Data.Character.Rarity;

    /// <summary>Height of the hero's name. A new hero's name is lower if there are no cards below it.</summary>
    float NamePositionY =>
        Data.IsCurrency ? MaxLevelNameY
        : !Data.IsNew ? NameY
        : HasNewHeroWithCards ? NewHeroNameYAboveCards
        : NewHeroNameY;

    /// <summary>A new hero's name is larger, because there is no amount below it.</summary>
    float NameFontSize =>
        Data.IsCurrency ? 36
        : Data.IsNew ? 66
        : 44;

    public void SetPositionAndScale(Vector2 position, float scale) =>
        (AnchoredPosition, Object.LocalScale) = (position, new(scale));

    public void FlyFromChest(Element chest, Vector2 position, float scale)
    {
        Object.IsActive = true;
        Object.Position = chest.Object.Position;
        Object.LocalScale = new(0.2f);
        _trail.Play();
        var start = AnchoredPosition + new Vector2(0, OpeningHeight);
        var bend = start + new Vector2(0, FlightRise);
        _ = Tweens
            .FromTo(0, 1, FlightSeconds, Follow)
            .Ease(Ease.OutQuad)
            .WithTarget(this)
            .On(TimeSource.Unscaled);
        // The card is still small while it leaves the chest.
        _ = this.GrowTo(scale, FlightSeconds, Ease.InQuad);

        void Follow(float share) =>
            AnchoredPosition = Vector2.Lerp(
                Vector2.Lerp(start, bend, share),
                Vector2.Lerp(bend, position, share),
                share
            );
    }

    /// <summary>Turns the card face up, while its numbers count up to what the player gains.</summary>
    /// <param name="isBest">Whether this is the best card of the chest, which spins once more.</param>
    public Tween FlipFaceUp(bool isBest = false)
    {
        Feedback.Play(HapticGroups.UiSmallImpact);
        var seconds = isBest ? BestCardFlipSeconds : FlipSeconds;
        // The numbers start before the front is visible, so that nobody sees a prize of 0.
        CountUp(seconds + CountSecondsAfterFlip);
        return FlipTo(isBest ? -360 : 0, seconds)
            .OnComplete(() =>
            {
                Feedback.Play("CardsTick");
                Shine();
            });
    }

    /// <summary>Turns the card to a value of <see cref="FlipDegrees"/>. Large values make it spin several times.</summary>
    public Tween FlipTo(float degrees, float seconds, Ease ease = Ease.InOutSine)
    {
        var from = FlipDegrees;
        return Tweens
            .FromTo(0, 1, seconds, progress =>
            {
                FlipDegrees = Maths.Lerp(from, degrees, progress);
                var lift = MathF.Sin(progress * MathF.PI);
                _flipContainer.AnchoredPosition = new(0, lift * LiftHeight / Object.LocalScale.X);
                _flipContainer.Object.LocalScale = new(1 + lift * GrowthInFlip);
            })
            .Ease(ease)
            .WithTarget(_flipContainer)
            .On(TimeSource.Unscaled);
    }

    /// <summary>Makes the card and the light around it larger than those of the other cards.</summary>
    public void Enlarge(float seconds)
    {
        _ = this.GrowTo(Object.LocalScale.X * BestCardGrowth, seconds, Ease.OutBack);
        _ = _glow.GrowTo(BestCardGlowScale, seconds, Ease.OutBack);
    }

    /// <summary>Sweeps a light across the front.</summary>
    public void Shine() =>
        _front.Shine(ControlPictures.RoundedBox(Colour.White, ChestCardPictures.CornerRadius));

    /// <summary>
    /// Makes the coins or gems that the player gets instead of cards fly to the balances at the top. The card counts down
    /// meanwhile, and then shows the whole amount again with a check mark.
    /// </summary>
    public void FlyToHeader()
    {
        ServiceController.Get<HeaderView>().AnimateGain(Data.Currency, Object.Position);
        // The number falls late and fast. Otherwise, the small numbers would look like the prize.
        Count(from: Data.Currency.Quantity, to: 0, CountDownSeconds, ShowQuantity)
            .Ease(Ease.InQuart)
            .OnComplete(() =>
            {
                ShowQuantity(Data.Currency.Quantity);
                _amount.PopIn();
                _check.PopIn();
            });
    }

    void CountUp(float seconds)
    {
        if (Data.IsCurrency)
        {
            Count(0, Data.Currency.Quantity, seconds, ShowQuantity);
            return;
        }
        Count(0, Data.NewCards, seconds, ShowQuantity);
        if (Data.RequiredCards == 0)
            return;
        var cards = Data.Cards + Data.NewCards;
        Count(Data.Cards, cards, seconds, ShowProgress)
            .OnComplete(() =>
            {
                if (cards >= Data.RequiredCards)
                    _arrow.PopIn();
            });
    }

    ValueTween<float> Count(float from, float to, float seconds, Action<int> show) =>
        Tweens
            .FromTo(from, to, seconds, value => show(Maths.Round(value)))
            .WithTarget(Object)
            .On(TimeSource.Unscaled);

    void ShowQuantity(int amount) => _amount.Text = $"x{amount}";

    void ShowProgress(int cardCount)
    {
        _bar.SetFillFraction(cardCount / (float)Data.RequiredCards);
        _bar.Label.Text = $"{cardCount}/{Data.RequiredCards}";
        if (cardCount >= Data.RequiredCards)
            _bar.SetFillColour(Palette.Green);
    }

    /// <summary>Shows that the hero has every level, which is why the player gets coins or gems instead of cards.</summary>
    void ShowMaxLevel()
    {
        _bar.SetFillFraction(1);
        _bar.SetFillColour(Palette.Gold);
        _bar.Label.TranslationKey = "CharacterPowers/cp_ui_power_maxed";
    }

    Element MakeFront(UiKit kit)
    {
        var firstTextY = Data.IsCurrency ? CurrencyAmountY : NamePositionY;
        var sceneHeight =
            CardSize.Y / 2 - ChestCardPictures.EdgeWidth - firstTextY + SceneBelowText;
        var front = kit.Layers(
            MakeFace(ChestCardPictures.GetFront(Rarity, sceneHeight)),
            ChestCardScene
                .Make(kit, Data, sceneHeight)
                .On(Top, y: -ChestCardPictures.EdgeWidth - sceneHeight / 2),
            MakeName(kit),
            Data.IsCurrency
                ? MakeCurrencyAmount(kit).On(Middle, y: CurrencyAmountY)
                : _amount.On(Middle, y: AmountY),
            _bar.On(Middle, y: BarY),
            _arrow.On(TopRight, -26, -26),
            _check.On(TopRight, -26, -26)
        );
        if (!Data.IsCurrency)
            front.Add(kit.Icon(Data.Character.Config.Class.Badge, 72).On(TopLeft, 30, -30));
        _amount.Object.IsActive = !Data.IsNew;
        if (Data.IsNew)
            kit.AddNewLabel(front);
        front.FillParent();
        return front;
    }

    Label MakeName(UiKit kit) =>
        kit.PlainText(
                Data.Character.Name,
                // The name covers the lower edge of the scene, which can have any colour.
                TextStyles.OutlinedOn(Rarity.Colour, NameFontSize),
                CardSize.X - 50
            )
            .On(Middle, y: NamePositionY);

    /// <summary>Puts an icon beside the amount, so that nobody takes it for a number of cards.</summary>
    StackPanel MakeCurrencyAmount(UiKit kit)
    {
        var amount = kit.Row(kit.Icon(UiKit.GetCurrencyIcon(Data.Currency), 58), _amount);
        amount.Spacing = 6;
        return amount;
    }

    StackPanel MakeNewCards(UiKit kit)
    {
        var cards = kit.Row(
            kit.Icon(Icons.Cards, 56),
            kit.PlainText($"x{Data.NewCards}", TextStyles.OutlinedOn(Rarity.Colour, 50))
        );
        cards.Spacing = 10;
        return cards;
    }

    static ParticleEmitter MakeTrail() =>
        new()
        {
            ParticleSettings = new(PowersChestPopupView.StarPicture)
            {
                LifetimeSeconds = (0.25f, 0.5f),
                Size = (40, 90),
                Speed = (20, 160),
                StartAngleDegrees = (0, 90),
                SpinDegreesPerSecond = (-200, 200),
            },
            ParticlesPerSecond = TrailStarsPerSecond,
            Duration = FlightSeconds,
            Shape = EmissionShape.Circle(CardSize.X / 2),
            PlaysWhenEnabled = false,
            TimeSource = TimeSource.Unscaled,
        };

    static Image MakeFace(Picture picture)
    {
        var face = new Image("Face") { Picture = picture };
        face.FillParent();
        return face;
    }
}

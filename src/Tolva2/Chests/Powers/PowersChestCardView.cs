using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Chests;

/// <summary>Card from a chest that shows what the player gains for one hero. The card starts face down.</summary>
public sealed class PowersChestCardView : Element
{
    public static readonly Vector2 CardSize = new(290, 400);

    const float CornerRadius = 38;

    /// <summary>Width of the white edge, which separates the card from a background in a similar colour.</summary>
    const float EdgeWidth = 10;
    const float BarWidth = 246;
    const float IconSize = 156;
    const float PileWidth = 210;
    const float FlightSeconds = 0.45f;

    /// <summary>How far the opening, from which the card comes, is above the centre of the chest.</summary>
    const float OpeningHeight = 90;

    /// <summary>How far above the chest the flight bends towards the card's place, so that the card rises out of the chest.</summary>
    const float FlightRise = 560;
    const float FlipSeconds = 0.32f;
    const float CountUpSeconds = 0.5f;

    /// <summary>How many more coins make the pile on the card one size larger.</summary>
    const int CoinsPerPileSize = 60;

    /// <summary>How far a card rises in the middle of a flip, as a fraction of its height.</summary>
    const float LiftFraction = 0.14f;

    /// <summary>Contains front and back. Only this element is animated in a flip, while the whole card can fly.</summary>
    readonly Element _flipContainer;
    readonly Element _front;
    readonly Element _back;
    readonly Label _amount;
    readonly ProgressBar _bar;

    /// <summary>Arrow that appears if the hero now has enough cards for the next level.</summary>
    readonly Image _arrow;

    public PowersChestCardView(UiKit kit, PowersChestCharacterModel data)
        : base($"Card of {data.CharacterId}")
    {
        Data = data;
        SetSize(CardSize);
        _amount = kit.PlainText(
            data.IsNew ? data.Character.Name : "×0",
            TextStyles.On(RarityColour, 62),
            CardSize.X - 40
        );
        _bar = kit.ProgressBar("Progress", Palette.PlayerBlue, BarWidth, 50);
        _bar.Object.IsActive = data is { IsCurrency: false, RequiredCards: > 0, IsNew: false };
        if (_bar.Object.IsActive)
            ShowProgress(data.Cards);
        _arrow = kit.Icon(Icons.UpgradeArrow, 84);
        _arrow.Object.IsActive = false;
        Add(_flipContainer = kit.Layers(_front = MakeFront(kit), _back = MakeBack(kit)));
        _flipContainer.FillParent();
        _front.FillParent();
        _back.FillParent();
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
            var width = MathF.Cos(value * MathF.PI / 180);
            _flipContainer.Object.LocalScale = new(Math.Max(0.02f, MathF.Abs(width)), 1, 1);
            _front.Object.IsActive = width > 0;
            _back.Object.IsActive = width <= 0;
        }
    }

    Colour RarityColour => Data.Character.Rarity.Colour;

    public void SetPositionAndScale(Vector2 position, float scale) =>
        (AnchoredPosition, Object.LocalScale) = (position, new(scale));

    public void FlyFromChest(Element chest, Vector2 position, float scale)
    {
        Object.IsActive = true;
        Object.Position = chest.Object.Position;
        Object.LocalScale = new(0.2f);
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

    /// <summary>Turns the card face up. After that, its numbers count up to what the player gains.</summary>
    public Tween FlipFaceUp()
    {
        Feedback.Play(HapticGroups.UiSmallImpact);
        return FlipTo(0, FlipSeconds)
            .OnComplete(() =>
            {
                Feedback.Play("CardsTick");
                Count();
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
                _flipContainer.AnchoredPosition = new(
                    0,
                    MathF.Sin(progress * MathF.PI) * LiftFraction * Height
                );
            })
            .Ease(ease)
            .WithTarget(_flipContainer)
            .On(TimeSource.Unscaled);
    }

    /// <summary>
    /// Makes the coins or gems that the player gets instead of cards fly to the balances at the top. The empty card then leaves.
    /// </summary>
    public void FlyToHeader()
    {
        ServiceController.Get<HeaderView>().AnimateGain(Data.Currency, Object.Position);
        Count(from: Data.Currency.Quantity, to: 0, ShowQuantity)
            .OnComplete(() => this.ShrinkAndHide());
    }

    void Count()
    {
        if (Data.IsCurrency)
        {
            Count(0, Data.Currency.Quantity, ShowQuantity);
            return;
        }
        Count(0, Data.NewCards, ShowQuantity);
        if (Data.RequiredCards == 0)
            return;
        var cards = Data.Cards + Data.NewCards;
        Count(Data.Cards, cards, ShowProgress)
            .OnComplete(() =>
            {
                if (cards >= Data.RequiredCards)
                    _arrow.PopIn();
            });
    }

    Tween Count(float from, float to, Action<int> show) =>
        Tweens
            .FromTo(from, to, CountUpSeconds, value => show(Maths.Round(value)))
            .WithTarget(Object)
            .On(TimeSource.Unscaled);

    void ShowQuantity(int amount) => _amount.Text = $"×{amount}";

    void ShowProgress(int cardCount)
    {
        _bar.SetFillFraction(cardCount / (float)Data.RequiredCards);
        _bar.Label.Text = $"{cardCount}/{Data.RequiredCards}";
        if (cardCount >= Data.RequiredCards)
            _bar.SetFillColour(Palette.Green);
    }

    Element MakeFront(UiKit kit)
    {
        var (character, colour) = (Data.Character, RarityColour);
        var window = new Image("Window");
        window.Picture = ControlPictures.RoundedBox(Colour.White.WithAlpha(0.5f), 28);
        window.SetSize(new(CardSize.X - 32, 222));
        Element shown = Data.IsCurrency
            ? MakePile(Data.Currency)
            : kit.Icon(character.Skin.Icon, IconSize);
        window.Add(shown.On(Middle, y: -6));
        var front = kit.Layers(
            MakeFrame(colour),
            window.At(Top, y: -16),
            _amount.On(Middle, y: _bar.Object.IsActive ? -80 : -108),
            _bar.On(Middle, y: -146),
            _arrow.On(TopRight, -26, -26)
        );
        if (!Data.IsCurrency)
            front.Add(kit.Icon(character.Config.Class.Badge, 72).On(TopLeft, 30, -30));
        if (Data.IsNew)
            kit.AddTopEdgeLabel(front, "New", Palette.Danger);
        return front;
    }

    static CurrencyPile MakePile(CurrencyAmount amount)
    {
        var pile = new CurrencyPile(PileWidth) { Amount = amount };
        if (amount.Currency == Currency.CO)
            pile.Show(amount, amount.Quantity / CoinsPerPileSize);
        return pile;
    }

    Element MakeBack(UiKit kit)
    {
        var emblem = kit.Icon(GetCardBackEmblem(RarityColour, showsQuestionMark: Data.IsNew), 230);
        return kit.Layers(MakeFrame(RarityColour.Darker(0.2f)), emblem.On(Middle, y: 7));
    }

    static Image MakeFrame(Colour colour)
    {
        var frame = new Image("Frame");
        frame.Picture = ControlPictures.ThickPanel(Colour.White, CornerRadius);
        frame.FillParent();
        frame.AddBackground(
            ControlPictures.RoundedBox(colour, CornerRadius - EdgeWidth),
            new(EdgeWidth, EdgeWidth, EdgeWidth, EdgeWidth + ControlPictures.ButtonDepth)
        );
        return frame;
    }

    /// <summary>Returns the picture on the back of a card: a head or, for a new hero, a head with a question mark.</summary>
    static Picture GetCardBackEmblem(Colour colour, bool showsQuestionMark) =>
        Picture.GetOrMake($"Emblem {colour.ToHex()} {showsQuestionMark}", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Box(0, 0, 100, 100, 30), colour.Lighter(0.15f).WithAlpha(0.5f));
            drawing.DrawToy(
                Shape.Box(15, 15, 70, 66, 22),
                showsQuestionMark ? Palette.Gold : colour.Lighter(0.4f),
                showsQuestionMark ? "#B86000" : colour.Darker(0.45f),
                new(31, 26)
            );
            if (showsQuestionMark)
            {
                var hook = Shape.Parse("M 37 36 C 37 22 63 22 63 36 C 63 46 50 45 50 54");
                var mark = Shape.Circle(50, 67, 6);
                drawing.Stroke(hook.Transformed(0, 3), "#B86000", 11);
                drawing.Fill(mark.Transformed(0, 3), "#B86000");
                drawing.Stroke(hook, Colour.White, 11);
                drawing.Fill(mark, Colour.White);
                return;
            }
            foreach (var x in (ReadOnlySpan<int>)[38, 62])
                drawing.Fill(Shape.Ellipse(x, 45, 8, 11), colour.Darker(0.45f));
        });
}

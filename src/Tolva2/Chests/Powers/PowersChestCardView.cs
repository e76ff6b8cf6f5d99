using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Chests;

/// <summary>Card from a chest that shows what the player gains for one hero. The card starts face down.</summary>
public sealed class PowersChestCardView : Element
{
    public static readonly Vector2 CardSize = new(290, 450);

    /// <summary>How long a card takes to turn face up.</summary>
    public const float FlipSeconds = 0.32f;

    const float CornerRadius = 38;
    const float PictureSize = 176;
    const float FlightSeconds = 0.45f;
    const float CountSeconds = 0.5f;

    /// <summary>How far a card rises in the middle of a flip.</summary>
    const float LiftHeight = 60;

    static readonly Vector2 WindowSize = new(262, 216);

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
        var colour = data.Character.Rarity.Colour;
        _amount = kit.PlainText("", TextStyles.OutlinedOn(colour, 62), WindowSize.X);
        // The numbers on the card of a new hero do not count up.
        ShowQuantity(data.IsNew ? data.NewCards : 0);
        _bar = kit.ProgressBar("Progress", Palette.PlayerBlue, WindowSize.X - 16, 50);
        _bar.Object.IsActive = data is { IsCurrency: false, RequiredCards: > 0, IsNew: false };
        if (_bar.Object.IsActive)
            ShowProgress(data.Cards);
        _arrow = kit.Icon(Icons.UpgradeArrow, 84);
        _arrow.Object.IsActive = false;
        Add(
            _flipContainer = kit.Layers(
                _front = MakeFront(kit, colour),
                _back = MakeBack(kit, colour)
            )
        );
        _flipContainer.FillParent();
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

    public void SetPositionAndScale(Vector2 position, float scale) =>
        (AnchoredPosition, Object.LocalScale) = (position, new(scale));

    public void FlyFromChest(Element chest, Vector2 position, float scale)
    {
        Object.IsActive = true;
        Object.Position = chest.Object.Position;
        Object.LocalScale = new(0.2f);
        _ = this.GlideTo(position, FlightSeconds).Ease(Ease.OutBack);
        _ = this.GrowTo(scale, FlightSeconds, Ease.OutBack);
    }

    /// <summary>Turns the card face up. After that, its numbers count up to what the player gains.</summary>
    public void FlipFaceUp()
    {
        Feedback.Play(HapticGroups.UiSmallImpact);
        FlipTo(0, FlipSeconds)
            .OnComplete(() =>
            {
                Feedback.Play("CardsTick");
                _front.Shine(ControlPictures.RoundedBox(Colour.White, CornerRadius));
                CountUp();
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
                    MathF.Sin(progress * MathF.PI) * LiftHeight
                );
            })
            .Ease(ease)
            .WithTarget(_flipContainer)
            .On(TimeSource.Unscaled);
    }

    /// <summary>
    /// Makes the coins or gems that the player gets instead of cards fly to the balances at the top. The card counts down
    /// meanwhile, and then shows the whole amount again.
    /// </summary>
    public void FlyToHeader()
    {
        ServiceController.Get<HeaderView>().AnimateGain(Data.Currency, Object.Position);
        Count(from: Data.Currency.Quantity, to: 0, ShowQuantity)
            .OnComplete(() => ShowQuantity(Data.Currency.Quantity));
    }

    void CountUp()
    {
        Count(0, Data.IsCurrency ? Data.Currency.Quantity : Data.NewCards, ShowQuantity);
        if (!_bar.Object.IsActive)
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
            .FromTo(from, to, CountSeconds, value => show(Maths.Round(value)))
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

    Element MakeFront(UiKit kit, Colour colour)
    {
        var window = new Image("Window")
        {
            Picture = ControlPictures.RoundedBox(Colour.White.WithAlpha(0.55f), 26),
        };
        window.SetSize(WindowSize);
        window.Add<Element>(
            Data.IsCurrency
                ? new CurrencyPile(PictureSize) { Amount = Data.Currency }
                : kit.Icon(Data.Character.Skin.Icon, PictureSize)
        );
        var texts = kit.Column(
            window,
            kit.PlainText(Data.Character.Name, TextStyles.On(colour, 44), WindowSize.X),
            _amount,
            _bar
        );
        texts.Spacing = 2;
        _amount.Object.IsActive = Data is not { IsNew: true, NewCards: <= 1 };
        // Pictures and names are at the same height on all cards, except on a card with nothing below the name.
        var front = kit.Layers(
            _amount.Object.IsActive ? texts.At(Top, y: -14) : texts.On(Middle, y: 6),
            _arrow.On(TopRight, -26, -26)
        );
        front.AddBackground(ControlPictures.ThickPanel(colour, CornerRadius)).Object.SiblingIndex =
            0;
        if (!Data.IsCurrency)
            front.Add(kit.Icon(Data.Character.Config.Class.Badge, 72).On(TopLeft, 30, -30));
        if (Data.IsNew)
            kit.AddNewLabel(front);
        front.FillParent();
        return front;
    }

    Element MakeBack(UiKit kit, Colour colour)
    {
        var back = new Image("Back")
        {
            Picture = ControlPictures.ThickPanel(colour.Darker(0.2f), CornerRadius),
        };
        back.Add(kit.Icon(Data.IsNew ? Icons.QuestionMark : Icons.Star, PictureSize));
        back.FillParent();
        return back;
    }
}

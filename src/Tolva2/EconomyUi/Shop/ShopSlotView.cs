using Tolva2.Breaks;
using Tolva2.Cloud;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.EconomyUi;

public enum ShopBadgeType
{
    None = 0,
    BestValue = 1,
    MostPopular = 2,
}

/// <summary>Something in the shop: its picture in a frame, how much of it there is, and a button with the price.</summary>
public sealed class ShopSlotView : Element
{
    const float Corner = 34;
    const float Margin = 14;
    const float ButtonHeight = 112;
    const float QuantityHeight = 76;
    const float LargestPicture = 250;
    const float SignSize = 60;

    const float HopHeight = 22;
    const float HopSeconds = 0.3f;
    const float ShineStrength = 0.45f;

    static readonly Colour GemButton = "#A65BFF";

    static readonly TextStyle BadgeStyle = new() { Size = 26, MinFontSize = 16 };

    Image _frame = null!;
    Image _window = null!;
    Element _stage = null!;
    AmountPile _pile = null!;
    Image _picture = null!;
    Label _quantity = null!;
    Label _price = null!;
    Image _break = null!;
    Label _time = null!;
    Image _check = null!;
    Image _badge = null!;
    Label _badgeText = null!;
    Vector2 _rest;
    Action<Vector3>? _choose;

    /// <summary>Why the button is locked.</summary>
    (string Term, string Fallback) _refusal;

    public RaisedButton Button { get; private set; } = null!;

    /// <summary>What stands in the frame may wear signs.</summary>
    public Element Window => _window;

    /// <summary>For something that is no picture.</summary>
    public Element Stage => _stage;

    /// <summary>It can be had now.</summary>
    public bool IsForSale => Object.IsActive && !Button.IsLocked;

    public static ShopSlotView Make(Kit kit, string name, Vector2 size)
    {
        var slot = New<ShopSlotView>($"{name}Slot");
        slot.SetSize(size);
        slot.Add(slot._frame = New<Image>("Frame"));
        slot._frame.FillParent();
        slot.BuildWindow(kit);
        slot.BuildButton(kit, name);
        slot.Add(slot._badge = New<Image>("Value"));
        slot._badge.Picture = ControlPictures.Pill(Palette.Danger, 52);
        slot._badge.SetSize(new(Math.Min(size.X - 10, 280), 52));
        slot._badge.On(Top, y: -2).ScaleUntilLegible(BadgeStyle.Size);
        slot._badge.Add(slot._badgeText = kit.PlainText("", BadgeStyle, slot._badge.Width - 30));
        slot.SetBadge(ShopBadgeType.None);
        slot.Object.IsActive = false; // until there is something in it
        return slot;
    }

    /// <summary>A pack of the shop, to be bought or, while it rests, with the time until it is back.</summary>
    /// <param name="choose">Hears which pack is wanted, and where it stands.</param>
    public void ShowPack(
        Currency currency,
        string productId,
        Action<string, TolvaPurchaseArgs> choose
    )
    {
        var shop = ServiceController.Get<ShopController>();
        Show(new(currency, shop.GetCurrencyQuantityFromProductId(currency, productId)));
        if (shop.GetRest(productId) is { IsOver: false } rest)
            Rest(rest, () => ShowPack(currency, productId, choose));
        else
            Sell(shop.GetPrice(productId), place =>
                choose(productId, new(Placement.store_purchase, place))
            );
    }

    /// <summary>A heap that grows with the amount.</summary>
    public void Show(CurrencyAmount amount)
    {
        Show(ColourOf(amount.Currency), amount.IsChest() ? "" : $"{amount.Quantity}");
        _pile.Amount = amount;
        _pile.Object.IsActive = true;
    }

    public void Show(Picture picture, Colour colour, string words, float scale = 1)
    {
        Show(colour, words);
        _picture.Picture = picture;
        _picture.Object.LocalScale = new(scale);
        _picture.Object.IsActive = true;
    }

    /// <summary>Whatever was put on the stage.</summary>
    public void Show(Colour colour, string words)
    {
        Object.IsActive = true;
        _pile.Object.IsActive = _picture.Object.IsActive = false;
        _frame.Picture = ControlPictures.Frame(colour, Corner);
        _quantity.Style = TextStyles.On(colour, _quantity.Style.Size);
        _quantity.Text = words;
        _stage.AnchoredPosition = _rest = new(0, words == "" ? 0 : (QuantityHeight - Margin) / 2);
    }

    /// <param name="choose">Hears where it stands.</param>
    public void Sell(CurrencyAmount price, Action<Vector3> choose)
    {
        _choose = choose;
        Button.IsCostlyToPress = price.Currency == Currency.GE;
        Button.Colour = price.Currency switch
        {
            Currency.GE => GemButton,
            Currency.FREE => Palette.Amber,
            _ => Palette.Green,
        };
        ShowOnButton(_price, price.IsRV() ? _break : null);
        if (price.Currency == Currency.GE)
            _price.Text = $"{price.Quantity} {price.GetSpriteString()}";
        else
            _price.TranslationKey = "Free";
        if (price.IsRV())
            _break.Object.Get<RvOrSkipitIconView>()!.AcceptsTickets =
                _pile.Amount.Currency != Currency.SK;
    }

    /// <summary>It was taken, and is there again after a while.</summary>
    /// <param name="returned">Called then.</param>
    public void Rest(Cooldown rest, Action returned)
    {
        _refusal = ("ComeBackLaterToast", "Come back later!");
        _time.Get<TimerView>()!.Initialize(rest.End, returned, pulse: false);
        ShowOnButton(_time);
    }

    /// <summary>Marks the thing as taken for good, as there was only one of it.</summary>
    public void MarkTaken()
    {
        _refusal = ("AlreadyPurchasedToast", "Already purchased!");
        ShowOnButton(_check);
    }

    public void SetBadge(ShopBadgeType type)
    {
        _badge.Object.IsActive = type != ShopBadgeType.None;
        if (_badge.Object.IsActive)
            _badgeText.Text = LocalizationManager.GetTranslation($"{type}");
    }

    /// <summary>Draws a glance: what stands in the frame hops, and a light runs over it.</summary>
    public void Highlight()
    {
        Tweens.Kill(_stage, complete: true);
        Tweens
            .Sequence()
            .Append(Hop(HopHeight, Ease.OutQuad))
            .Append(Hop(0, Ease.InQuad))
            .Append(Hop(HopHeight / 2, Ease.OutQuad))
            .Append(Hop(0, Ease.InQuad))
            .On(TimeSource.Unscaled)
            .WithTarget(_stage);
        _window.Shine(_window.Picture!, ShineStrength);

        Tween Hop(float height, Ease ease) =>
            _stage.GlideTo(_rest + new Vector2(0, height), HopSeconds / 2).Ease(ease);
    }

    void BuildWindow(Kit kit)
    {
        Add(_window = New<Image>("Window"));
        _window.Picture = ControlPictures.Box(Colour.White.WithAlpha(0.5f), Corner - Margin / 2);
        _window.FillParent(
            new(Margin, Margin, Margin, ButtonHeight + 2 * Margin + ControlPictures.ButtonDepth)
        );
        var room = new Vector2(
            Width - 2 * Margin,
            Height - ButtonHeight - 3 * Margin - ControlPictures.ButtonDepth - QuantityHeight
        );
        var size = Math.Min(Math.Min(room.X, room.Y) - Margin, LargestPicture);
        _window.Add(_stage = kit.Layers());
        _stage.SetSize(new(size));
        _stage.Add(_pile = AmountPile.Make(size));
        _stage.Add(_picture = kit.Icon(Icons.Gift, size));
        _window.Add(
            _quantity = kit.PlainText("", TextStyles.On(Palette.PlayerBlue, 56), room.X - Margin)
                .At(Bottom, y: Margin / 2)
        );
        _quantity.ParsesMarkup = true;
    }

    void BuildButton(Kit kit, string name)
    {
        Button = kit.Button("", Palette.Green, Choose, Width - 2 * Margin, ButtonHeight);
        Button.Object.Name = name;
        Button.LockedClick += Refuse;
        _price = Button.Object.GetInChildren<Label>(includeInactive: true)!;
        _price.ParsesMarkup = true;
        Button.With(_break = RvOrSkipitIconView.Make(kit, SignSize));
        Button.With(_time = kit.PlainText("", TextStyles.On(Palette.PlayerBlue, 40)));
        _time.Object.Add(new TimerView());
        Button.With(_check = kit.Icon(Icons.CheckMark, SignSize));
        Add(Button.At(Bottom, y: Margin + ControlPictures.ButtonDepth));
    }

    /// <summary>A price can be paid; a time or a mark locks the button.</summary>
    void ShowOnButton(params ReadOnlySpan<Element?> parts)
    {
        foreach (var part in (Element[])[_price, _break, _time, _check])
            part.Object.IsActive = parts.Contains(part);
        Button.IsLocked = !_price.Object.IsActive;
    }

    void Choose() => _choose?.Invoke(_stage.Object.Position);

    void Refuse() =>
        ServiceController
            .TryGet<ToastController>()
            ?.ShowLocalizedToast(_refusal.Term, _refusal.Fallback);

    static Colour ColourOf(Currency currency) =>
        currency switch
        {
            Currency.GE => "#F772B6",
            Currency.SK => "#19B9AC",
            Currency.CHEST => "#FF8A5B",
            _ => "#FFB020",
        };
}

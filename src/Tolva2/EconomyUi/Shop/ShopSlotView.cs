using Tolva2.Breaks;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.EconomyUi;

public enum ShopBadgeType
{
    None = 0,

    /// <summary>The largest of the packs that are offered to a player who lacks coins or gems.</summary>
    BestValue = 1,
    MostPopular = 2,
}

/// <summary>Slot of the shop: an item, its quantity, and a button with the price, on a coloured card.</summary>
public sealed class ShopSlotView : StackPanel
{
    const float Margin = 14;

    /// <summary>How much lighter the card is than the item's colour, from 0 to 1, so that the item stands out.</summary>
    const float Paleness = 0.72f;

    const float CornerRadius = 30;

    /// <summary>Size at which items are drawn before they are scaled until they fill the free height of the slot.</summary>
    const float PictureSize = 300;
    const float ButtonIconSize = 60;
    const float HopHeight = 22;
    const float HopSeconds = 0.6f;

    static readonly TextStyle NoteStyle = TextStyles.Strong with { Size = 40, Wraps = false };

    /// <summary>Dark outlines keep the bright letters readable.</summary>
    static readonly TextStyle LegendaryNoteStyle = TextStyles.OnPicture(40) with { Wraps = false };

    readonly Image _background;
    readonly Element _item;
    readonly CurrencyPile _pile = new(PictureSize);
    readonly Image _picture;
    readonly Label _quantity;
    readonly Label _note;
    readonly Label _price;
    readonly Image _breakIcon;
    readonly Label _time;
    readonly Image _checkMark;
    readonly PillLabel _badge;
    Action<Vector3>? _onClick;

    /// <summary>Price of the item, or 0 if it does not cost gems.</summary>
    CurrencyAmount _gemPrice;

    /// <summary>Message that says why the button is locked. It appears when the player clicks the button.</summary>
    (string Term, string Fallback) _lockedToast;

    public ShopSlotView(UiKit kit, string name, Vector2 size)
        : base($"{name}Slot")
    {
        ResizesToChildren = (false, false);
        (Spacing, Padding) = (0, Margin);
        _background = this.AddBackground(ControlPictures.RoundedBox(Colour.White, CornerRadius));
        Add(_item = new Element("Item") { FillsRemainingSpace = true });
        foreach (var content in (Element[])[_pile, _picture = kit.Icon(Icons.Gift, PictureSize)])
            _item.Add(new ScaleToFitElement(content)).FillParent();
        Add(_quantity = kit.PlainText("", TextStyles.OnPicture(64), 100));
        _quantity.ParsesMarkup = true;
        Add(_note = kit.Text("", NoteStyle, 100));
        Add(new Element("Space") { Height = 16 });
        Button = kit.Button("", Palette.Green, Choose, 100, 112);
        Button.Object.Name = name;
        Button.LockedClick += ShowLockedToast;
        _price = Button.Object.GetInChildren<Label>(includeInactive: true)!;
        _price.ParsesMarkup = true;
        Button.With(_breakIcon = RvOrSkipitIconView.MakeIcon(kit, ButtonIconSize));
        Button.With(_time = kit.PlainText("", TextStyles.On(Palette.PlayerBlue, 50)));
        _time.Object.Add(new TimerView());
        Button.With(_checkMark = kit.Icon(Icons.CheckMark, ButtonIconSize));
        Add(Button);
        _badge = kit.AddTopEdgeLabel(this, "", Palette.Danger);
        SetBadge(ShopBadgeType.None);
        SetSize(size);
        Object.IsActive = false; // until there is something in it
    }

    public RaisedButton Button { get; }

    /// <summary>Whether the player can buy or claim the item now.</summary>
    public bool IsForSale => Object.IsActive && !Button.IsLocked;

    /// <summary>Shows an amount as a pile of icons, without a price.</summary>
    public void Show(CurrencyAmount amount)
    {
        Show(Colour.White, amount.IsChest() ? "" : $"{amount.Quantity}");
        _quantity.Style = TextStyles.Amount(amount.Currency, _quantity.Style.Size);
        _pile.Amount = amount;
        _pile.Object.IsActive = true;
    }

    /// <summary>Shows a pack of coins, gems or tickets, with its price or the time until the player can take it again.</summary>
    /// <param name="onClick">Called when the player clicks the button, with the position of the pack.</param>
    /// <param name="onCooldownEnd">Called when the time is up.</param>
    public void ShowPack(
        Currency currency,
        string productId,
        Action<Vector3> onClick,
        Action onCooldownEnd
    )
    {
        var shop = ServiceController.Get<ShopController>();
        Show(new(currency, shop.GetCurrencyQuantityFromProductId(currency, productId)));
        var cooldown = shop.GetCooldown(productId);
        if (cooldown.Minutes > 0)
        {
            var time = TextFormatHelper.TimeSpanToString(
                TimeSpan.FromMinutes(cooldown.Minutes),
                digits: 1
            );
            ShowNote(LocalizationManager.GetTranslation("Shop/Rest").Replace("{[TIME]}", time));
        }
        ShowPriceOrCooldown(shop.GetPrice(productId), onClick, cooldown, onCooldownEnd);
    }

    public void Show(Picture picture, Colour colour, string text)
    {
        Show(colour, text);
        _picture.Picture = picture;
        _picture.Object.IsActive = true;
    }

    /// <summary>Adds a small text below the quantity.</summary>
    public void ShowNote(string note, bool isLegendary = false)
    {
        _note.Object.IsActive = note != "";
        _note.Style = isLegendary ? LegendaryNoteStyle : NoteStyle;
        _note.Text = isLegendary ? LegendaryTextFormatter.FormatLegendaryLabel(note) : note;
    }

    /// <summary>Unlocks the button and shows the price on it.</summary>
    /// <param name="onClick">Called when the player clicks the button, with the position of the item.</param>
    public void ShowPrice(CurrencyAmount price, Action<Vector3> onClick)
    {
        _onClick = onClick;
        Button.IsCostlyToPress = price.Currency == Currency.GE;
        Button.Colour = UiKit.GetPriceColour(price.Currency);
        _gemPrice = price.Currency == Currency.GE ? price : default;
        ShowOnButton(_price, price.IsRV() ? _breakIcon : null);
        if (price.Currency == Currency.GE)
            _price.Text = $"{price.Quantity} {price.GetSpriteString()}";
        else
            _price.TranslationKey = "Free";
        if (price.IsRV())
            _breakIcon.Object.Get<RvOrSkipitIconView>()!.AcceptsTickets =
                _pile.Amount.Currency != Currency.SK;
    }

    /// <summary>Shows the price of the item. During the cooldown, the button shows the time that is left instead.</summary>
    /// <param name="onClick">Called when the player clicks the button, with the position of the item.</param>
    /// <param name="onCooldownEnd">Called when the time is up.</param>
    public void ShowPriceOrCooldown(
        CurrencyAmount price,
        Action<Vector3> onClick,
        Cooldown cooldown,
        Action onCooldownEnd
    )
    {
        if (cooldown.IsOver)
        {
            ShowPrice(price, onClick);
            return;
        }
        _lockedToast = ("ComeBackLaterToast", "Come back later!");
        _time.Get<TimerView>()!.Initialize(cooldown.LocalEndTime, onCooldownEnd, pulse: false);
        ShowOnButton(_time);
    }

    /// <summary>Locks the button and shows a check mark, because this item can be bought only once.</summary>
    public void MarkAsPurchased()
    {
        _lockedToast = ("AlreadyPurchasedToast", "Already purchased!");
        ShowOnButton(_checkMark);
    }

    public void SetBadge(ShopBadgeType type)
    {
        _badge.Object.IsActive = type != ShopBadgeType.None;
        if (_badge.Object.IsActive)
            _badge.Label.Text = LocalizationManager.GetTranslation($"{type}");
    }

    /// <summary>Draws the player's attention to the item, which hops while a light runs over the card.</summary>
    public void Highlight()
    {
        _background.Shine(_background.Picture!);
        foreach (var content in (Element[])[_pile, _picture])
        {
            Tweens.Kill(content, complete: true);
            content.PunchPosition(new(0, HopHeight, 0), HopSeconds).On(TimeSource.Unscaled);
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        CurrenciesController.OnCurrencyChanged += OnWalletChanged;
        UpdateAffordability();
    }

    protected override void OnDisabled()
    {
        CurrenciesController.OnCurrencyChanged -= OnWalletChanged;
        base.OnDisabled();
    }

    protected override void OnResized()
    {
        foreach (var child in (Element?[])[_item, _quantity, _note, Button])
            child?.Width = Width - 2 * Margin;
    }

    void Show(Colour colour, string text)
    {
        Object.IsActive = true;
        _pile.Object.IsActive = _picture.Object.IsActive = false;
        _background.Picture = ControlPictures.RoundedBox(colour.Lighter(Paleness), CornerRadius);
        _quantity.Style = TextStyles.OnPicture(_quantity.Style.Size);
        _quantity.Object.IsActive = text != "";
        _quantity.Text = text;
        ShowNote("");
    }

    void OnWalletChanged(CurrencyChange change) => UpdateAffordability();

    /// <summary>Makes the button pale while the player has too few gems for the item.</summary>
    void UpdateAffordability() =>
        Button.IsTooExpensive =
            !Button.IsLocked
            && _gemPrice.Quantity > 0
            && !CurrenciesController.CanSpendCurrency(_gemPrice);

    /// <summary>Shows only these elements on the button, and locks the button unless the price is one of them.</summary>
    void ShowOnButton(params ReadOnlySpan<Element?> visibleElements)
    {
        foreach (var element in (Element[])[_price, _breakIcon, _time, _checkMark])
            element.Object.IsActive = visibleElements.Contains(element);
        Button.IsLocked = !_price.Object.IsActive;
        UpdateAffordability();
    }

    void Choose() => _onClick?.Invoke(_item.Object.Position);

    void ShowLockedToast() =>
        ServiceController
            .Get<ToastController>()
            .ShowLocalizedToast(_lockedToast.Term, _lockedToast.Fallback);
}

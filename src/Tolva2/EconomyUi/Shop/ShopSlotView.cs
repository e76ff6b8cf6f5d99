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

/// <summary>Slot of the shop: an item in a frame, its quantity, and a button with the price.</summary>
public sealed class ShopSlotView : Element
{
    const float CornerRadius = 34;
    const float Margin = 14;
    const float ButtonHeight = 112;
    const float NumberHeight = 88;
    const float NoteHeight = 52;
    const float QuantityFontSize = 68;
    const float PriceFontSize = 58;
    const float MaxPictureSize = 400;

    /// <summary>How far the quantity covers the lower edge of the item.</summary>
    const float QuantityOverlap = 24;

    /// <summary>Width of a pile compared with other pictures. Piles are wider than high.</summary>
    const float MaxPileScale = 1.35f;

    /// <summary>Width of the space for quantity and button beside a precious item, as a fraction of the slot's width.</summary>
    const float PreciousTextWidth = 0.42f;
    const float MaxPreciousButtonWidth = 560;
    const float PreciousQuantityFontSize = 84;
    const float PreciousQuantityY = 36;
    const float PreciousPriceFontSize = 68;

    /// <summary>Width of a pile as a fraction of the space beside the text.</summary>
    const float PreciousPileWidth = 0.88f;
    const float MaxPreciousPileSize = 600;
    const float PreciousButtonHeight = 142;
    const float PreciousButtonY = 80;

    /// <summary>Width of the white rim that separates a violet button from the violet panel behind a precious item.</summary>
    const float PreciousButtonRim = 6;
    const float PreciousButtonRimRadius = 47;
    const float ButtonIconSize = 60;

    const float HopHeight = 22;
    const float HopSeconds = 0.3f;
    const float ShineStrength = 0.45f;

    /// <summary>How much lighter than its frame the panel behind an item is.</summary>
    const float WindowPaleness = 0.35f;

    /// <summary>Width of the light rays behind an item, compared with the item.</summary>
    const float GlowScale = 1.5f;

    static readonly TextStyle NoteStyle = TextStyles.Strong with { Size = 44, Wraps = false };

    static readonly TextStyle BadgeStyle = new() { Size = 26, MinFontSize = 16 };

    readonly Image _frame;
    readonly Image _contentPanel;
    readonly Image _glow;
    readonly Element _content;
    readonly CurrencyPile _pile;
    readonly Image _picture;
    readonly Label _quantity;
    readonly Label _note;
    readonly Label _price;
    readonly Image _breakIcon;
    readonly Label _time;
    readonly Image _checkMark;
    readonly Image _badge;
    readonly Label _badgeText;
    LightRaysPanel? _rays;
    Vector2 _contentPosition;
    Action<Vector3>? _onClick;

    /// <summary>Price of the item, or 0 if it does not cost gems.</summary>
    CurrencyAmount _gemPrice;

    /// <summary>Message that says why the button is locked. It appears when the player clicks the button.</summary>
    (string Term, string Fallback) _lockedToast;

    public ShopSlotView(UiKit kit, string name, Vector2 size)
        : base($"{name}Slot")
    {
        SetSize(size);
        Add(_frame = new Image("Frame"));
        _frame.FillParent();

        Add(_contentPanel = new Image("Window"));
        _contentPanel.Add(_glow = kit.Icon(ControlPictures.LightRays, MaxPictureSize));
        _contentPanel.Add(_content = kit.Layers());
        _content.Add(_pile = new CurrencyPile(MaxPictureSize));
        _content.Add(_picture = kit.Icon(Icons.Gift, MaxPictureSize));
        _contentPanel.Add(
            _quantity = kit.PlainText(
                    "",
                    TextStyles.On(Palette.PlayerBlue, QuantityFontSize),
                    Width
                )
                .At(Bottom, y: Margin / 2)
        );
        _quantity.ParsesMarkup = true;
        _contentPanel.Add(_note = kit.PlainText("", NoteStyle, Width).At(Bottom, y: Margin));

        Button = kit.Button("", Palette.Green, Choose, Width - 2 * Margin, ButtonHeight);
        Button.Object.Name = name;
        Button.LockedClick += ShowLockedToast;
        _price = Button.Object.GetInChildren<Label>(includeInactive: true)!;
        _price.ParsesMarkup = true;
        _price.Style = _price.Style with { Size = PriceFontSize };
        Button.With(_breakIcon = RvOrSkipitIconView.MakeIcon(kit, ButtonIconSize));
        Button.With(_time = kit.PlainText("", TextStyles.On(Palette.PlayerBlue, 50)));
        _time.Object.Add(new TimerView());
        Button.With(_checkMark = kit.Icon(Icons.CheckMark, ButtonIconSize));
        Add(Button);

        Add(_badge = new Image("Value"));
        _badge.Picture = ControlPictures.Pill(Palette.Danger, 52);
        _badge.SetSize(new(Math.Min(size.X - 10, 280), 52));
        _badge.On(Top, y: -2).ScaleUntilLegible(BadgeStyle.Size);
        _badge.Add(_badgeText = kit.PlainText("", BadgeStyle, _badge.Width - 30));
        SetBadge(ShopBadgeType.None);
        OnResized();
        Object.IsActive = false; // until there is something in it
    }

    public RaisedButton Button { get; }

    /// <summary>
    /// Whether the slot has no frame around item and button. For slots on a white panel, where many are side by side.
    /// </summary>
    public bool IsFrameless
    {
        get;
        set
        {
            field = value;
            _frame.Object.IsActive = !value;
            OnResized();
        }
    }

    float QuantityHeight => NumberHeight + (_note.Text == "" ? 0 : NoteHeight);

    float FrameWidth => IsFrameless ? 0 : Margin;

    bool IsPrecious => _rays is not null;

    /// <summary>Horizontal distance of quantity and button from the middle of the slot.</summary>
    public float TextX => IsPrecious ? Width * (1 - PreciousTextWidth) / 2 : 0;

    /// <summary>Panel behind the item. Other classes add icons to it, such as an arrow for upgrades.</summary>
    public Element ContentPanel => _contentPanel;

    /// <summary>Parent of the item's picture. Other classes add items to it that are not pictures, such as chests.</summary>
    public Element Content => _content;

    /// <summary>Whether the player can buy or claim the item now.</summary>
    public bool IsForSale => Object.IsActive && !Button.IsLocked;

    /// <summary>
    /// Makes the item catch the eye: light rays turn behind it, on a dark ground. Quantity and button are to the right of it.
    /// </summary>
    /// <param name="scenery">Elements between the rays and the item. The panel cuts off what is outside it.</param>
    public void ShowRays(params ReadOnlySpan<Element> scenery)
    {
        _contentPanel.Add(_rays = new LightRaysPanel(CornerRadius - Margin / 2));
        _glow.Object.IsActive = false;
        _rays.Object.SiblingIndex = 0;
        _rays.FillParent();
        foreach (var element in scenery)
            _rays.Ground.Add(element);
        var rim = new Image("Rim")
        {
            Picture = ControlPictures.RoundedBox(Colour.White, PreciousButtonRimRadius),
        };
        Button.Add(rim);
        rim.Object.SiblingIndex = 0;
        rim.FillParent(-PreciousButtonRim);
        _price.Style = _price.Style with { Size = PreciousPriceFontSize };
        OnResized();
    }

    /// <summary>Shows an amount as a pile of icons, without a price.</summary>
    /// <param name="frameColour">Colour of the frame, or null for that of the currency.</param>
    /// <param name="pileSize">Size of the pile, where 0 is a single icon, or null if it depends on the amount.</param>
    public void Show(CurrencyAmount amount, Colour? frameColour = null, int? pileSize = null)
    {
        Show(
            frameColour ?? UiKit.GetCurrencyColour(amount.Currency),
            amount.IsChest() ? "" : $"{amount.Quantity}"
        );
        SetWindowColour(UiKit.GetCurrencyColour(amount.Currency));
        _quantity.Style = _quantity.Style with
        {
            Colour = CurrencySpriteHelper.GetTextColorForCurrency(amount.Currency),
        };
        _pile.Amount = amount;
        if (pileSize is { } size)
            _pile.Show(amount, size);
        _pile.Object.IsActive = true;
    }

    /// <summary>Adds a small text below the quantity.</summary>
    public void ShowNote(string note)
    {
        _note.Text = note;
        OnResized();
    }

    /// <summary>Adds how often the player can take a free item, "every 3d" for example, unless it has no cooldown.</summary>
    public void ShowCooldownNote(Cooldown cooldown)
    {
        if (cooldown.Minutes == 0)
            return;
        var time = TextFormatHelper.TimeSpanToString(
            TimeSpan.FromMinutes(cooldown.Minutes),
            digits: 1
        );
        ShowNote(LocalizationManager.GetTranslation("Shop/Rest").Replace("{[TIME]}", time));
    }

    /// <summary>Shows the notes of all these slots in the largest font size in which each of them fits on one line.</summary>
    public static void EqualizeNoteSizes(ReadOnlySpan<ShopSlotView> slots)
    {
        var size = NoteStyle.Size;
        foreach (var slot in slots)
        {
            slot._note.Style = NoteStyle;
            size = Math.Min(size, slot._note.FontSize);
        }
        foreach (var slot in slots)
            slot._note.Style = NoteStyle with { Size = size };
    }

    public void Show(Picture picture, Colour colour, string text, float pictureScale = 1)
    {
        Show(colour, text);
        _picture.Picture = picture;
        _picture.Object.LocalScale = new(pictureScale);
        _picture.Object.IsActive = true;
    }

    /// <summary>Shows the item that was added to <see cref="Content"/>, on a frame of this colour.</summary>
    public void Show(Colour colour, string text)
    {
        Object.IsActive = true;
        _pile.Object.IsActive = _picture.Object.IsActive = false;
        _frame.Picture = ControlPictures.ThickPanel(colour, CornerRadius);
        SetWindowColour(IsFrameless ? colour : colour.Lighter(WindowPaleness));
        _quantity.Style = IsPrecious
            ? TextStyles.On(LightRaysPanel.GroundColour, PreciousQuantityFontSize)
            : TextStyles.OnPicture(QuantityFontSize);
        (_quantity.Text, _note.Text) = (text, "");
        OnResized();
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
    /// <param name="cooldown">Time until the item is available again, or null if it always is.</param>
    public void ShowPriceOrCooldown(
        CurrencyAmount price,
        Action<Vector3> onClick,
        Cooldown? cooldown,
        Action onCooldownEnd
    )
    {
        if (cooldown is { IsOver: false } runningCooldown)
            ShowCooldown(runningCooldown, onCooldownEnd);
        else
            ShowPrice(price, onClick);
    }

    /// <summary>Locks the button and shows the time until the item is available again.</summary>
    /// <param name="onCooldownEnd">Called when the time is up.</param>
    void ShowCooldown(Cooldown cooldown, Action onCooldownEnd)
    {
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
            _badgeText.Text = LocalizationManager.GetTranslation($"{type}");
    }

    /// <summary>Draws the player's attention to the item: it hops, and a light moves over the panel behind it.</summary>
    public void Highlight()
    {
        Tweens.Kill(_content, complete: true);
        Tweens
            .Sequence()
            .Append(MoveContentToHeight(HopHeight, Ease.OutQuad))
            .Append(MoveContentToHeight(0, Ease.InQuad))
            .Append(MoveContentToHeight(HopHeight / 2, Ease.OutQuad))
            .Append(MoveContentToHeight(0, Ease.InQuad))
            .On(TimeSource.Unscaled)
            .WithTarget(_content);
        _contentPanel.Shine(_contentPanel.Picture!, ShineStrength);

        Tween MoveContentToHeight(float height, Ease ease) =>
            _content.GlideTo(_contentPosition + new Vector2(0, height), HopSeconds / 2).Ease(ease);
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

    void OnWalletChanged(CurrencyChange change) => UpdateAffordability();

    /// <summary>Makes the button pale while the player has too few gems for the item.</summary>
    void UpdateAffordability() =>
        Button.IsTooExpensive =
            !Button.IsLocked
            && _gemPrice.Quantity > 0
            && !CurrenciesController.CanSpendCurrency(_gemPrice);

    protected override void OnResized()
    {
        if (Button is null)
            return;
        if (IsPrecious)
        {
            PlacePreciousItem();
            return;
        }
        var buttonMargin = IsFrameless ? 0 : FrameWidth + ControlPictures.ThickPanelDepth;
        Button.SetSize(new(Width - 2 * FrameWidth, ButtonHeight));
        Button.At(Bottom, y: buttonMargin);
        var window = new Insets(
            FrameWidth,
            FrameWidth,
            FrameWidth,
            buttonMargin + ButtonHeight + Margin
        );
        _contentPanel.FillParent(window);
        var textWidth = Width - 2 * FrameWidth - Margin;
        _quantity.SetSize(new(textWidth, NumberHeight));
        _quantity.At(Bottom, y: Margin / 2 + QuantityHeight - NumberHeight);
        _note.SetSize(new(textWidth - Margin, NoteHeight));
        _content.AnchoredPosition = _contentPosition = new(
            0,
            _quantity.Text == "" ? 0 : (QuantityHeight - Margin - QuantityOverlap) / 2
        );
        var room = new Vector2(
            Width - window.Left - window.Right,
            Height - window.Top - window.Bottom - QuantityHeight + QuantityOverlap
        );
        var pictureSize = new Vector2(Math.Min(Math.Min(room.X, room.Y) - Margin, MaxPictureSize));
        foreach (var element in (Element[])[_content, _picture])
            element.SetSize(pictureSize);
        _pile.SetSize(new(Math.Min(pictureSize.X * MaxPileScale, room.X - Margin)));
        _glow.SetSize(pictureSize * GlowScale);
        _glow.AnchoredPosition = _contentPosition;
    }

    void PlacePreciousItem()
    {
        _contentPanel.FillParent(new(Margin, Margin, Margin, Margin));
        var textWidth = Width * PreciousTextWidth - 4 * Margin;
        Button.SetSize(new(Math.Min(textWidth, MaxPreciousButtonWidth), PreciousButtonHeight));
        Button.At(Bottom, TextX, PreciousButtonY);
        _quantity.SetSize(new(textWidth, 2 * PreciousQuantityFontSize));
        _quantity.At(Middle, TextX, PreciousQuantityY);
        _content.SetSize(new(Width * (1 - PreciousTextWidth), Height - 2 * Margin));
        _content.AnchoredPosition = _contentPosition = new(-Width * PreciousTextWidth / 2, 0);
        _pile.SetSize(new(Math.Min(_content.Width * PreciousPileWidth, MaxPreciousPileSize)));
    }

    void SetWindowColour(Colour colour) =>
        _contentPanel.Picture = ControlPictures.Cell(colour, CornerRadius - Margin / 2);

    /// <summary>Shows only these elements on the button, and locks the button unless the price is one of them.</summary>
    void ShowOnButton(params ReadOnlySpan<Element?> visibleElements)
    {
        foreach (var element in (Element[])[_price, _breakIcon, _time, _checkMark])
            element.Object.IsActive = visibleElements.Contains(element);
        Button.IsLocked = !_price.Object.IsActive;
        UpdateAffordability();
    }

    void Choose() => _onClick?.Invoke(_content.Object.Position);

    void ShowLockedToast() =>
        ServiceController
            .Get<ToastController>()
            .ShowLocalizedToast(_lockedToast.Term, _lockedToast.Fallback);
}

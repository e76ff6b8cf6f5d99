using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Outfits;

/// <summary>Popup that shows an outfit in 3D on its character, with a button to buy it.</summary>
public sealed class OutfitsPopupView : UIPopupView
{
    const float Corner = 56;
    const float FigureSize = 560;
    const float CurrentLookSize = 116;
    const float CurrentLookX = 346;
    const float HeadlineWidth = 490;

    /// <summary>Size of the light behind the figure, so that an outfit in the popup's colour is easy to see.</summary>
    const float LightSize = 880;
    const float ShrinkSeconds = 0.15f;
    const float CheckSeconds = 0.25f;
    const float TurnSeconds = 0.4f;

    /// <summary>Direction in which the character looks after the purchase, in degrees. At 0, it looks at the player.</summary>
    const float FacingAfterPurchase = -25;
    const float SecondsBeforeCheer = 0.5f;
    const float SecondsBeforeClose = 1.5f;

    static readonly Vector2 PopupSize = new(900, 1470);

    /// <summary>Size in a wide window, where the figure is beside the title and the price.</summary>
    static readonly Vector2 WidePopupSize = new(1640, 860);

    /// <summary>Position of the middle of the title and the price, relative to the middle of the wide popup.</summary>
    const float WideDetailsX = 418;
    const float WideFigureX = -440;
    const float WideFigureY = -465;
    static readonly Vector2 DetailsSize = new(852, 456);

    /// <summary>Width of the panel with the price in a wide window. It leaves room for tails and wings of the figure.</summary>
    const float WideDetailsWidth = 740;

    /// <summary>Free space at both sides of the description on that panel.</summary>
    const float DescriptionMargin = 46;

    /// <summary>How much lower the title is in a wide window, so that it is in the middle above the price.</summary>
    const float WideTitleOffsetY = -44;
    static readonly Vector2 ButtonSize = new(560, 154);

    static readonly TextStyle TitleStyle = TextStyles.Headline with { Size = 92 };
    static readonly TextStyle CharacterNameStyle = TextStyles.On(Palette.Ink, 44);
    static readonly TextStyle OriginalPriceStyle = TextStyles.On(Palette.Green, 56).Muted();

    readonly CachedService<CharacterOutfitsController> _outfits = new();
    readonly Show _show;

    SkinOutfitsPair _pair;
    OutfitOfferData? _offer;
    string _placement = "";
    Action? _onBought;
    bool _wasBought;

    readonly Image _back;
    readonly Image _light;
    readonly Element _details;
    readonly Label _characterName;

    /// <summary>The character as it looks now, so that the player recognises whom the outfit is for.</summary>
    readonly Image _currentLook;
    readonly Element _currentLookHolder;
    readonly Label _title;
    readonly CharacterFigure _figure;
    readonly DiscountBadge _discountBadge;
    readonly Label _description;
    readonly PillLabel _time;
    readonly RaisedButton _buyButton;
    readonly CurrencyLabel _price;
    readonly OriginalPriceLabel _originalPrice;
    readonly Image _boughtCheckMark;
    readonly RaisedButton _closeButton;

    public OutfitsPopupView()
    {
        _show = new(this, onFailure: Close);
        var kit = new UiKit();
        _details = kit.Icon(ControlPictures.RoundedBox(Colour.White, Corner - 16), 0);
        _details.SetSize(DetailsSize);
        _details.Add(
            _description = kit.Text(
                    "",
                    TextStyles.BodyText,
                    DetailsSize.X - 2 * DescriptionMargin,
                    110
                )
                .On(Top, y: -82)
        );
        _details.Add(_time = kit.TimePill().On(Top, y: -180));
        _buyButton = new RaisedButton("BuyOutfit", ButtonSize, Palette.Green, Buy)
            .With(_price = kit.CurrencyLabel(72))
            .With(_originalPrice = new OriginalPriceLabel(kit, OriginalPriceStyle));
        _price.TurnsRedIfTooExpensive = true;
        _details.Add(_buyButton.On(Bottom, y: 120));
        _details.Add(_discountBadge = new DiscountBadge(kit, 180).On(BottomRight, -120, 226));
        _details.Add(_boughtCheckMark = kit.Icon(Icons.CheckMark, 190).On(Bottom, y: 126));
        var popup = kit.Layers(
            _back = new Image("Back"),
            _light = kit.Icon(ControlPictures.LightRays, LightSize),
            _details,
            _figure = new CharacterFigure(
                FigureSize,
                isRotatableByPlayer: true,
                emitsParticlesContinuously: true
            ),
            _currentLookHolder = kit.Layers(
                kit.Icon(LightRaysBackground.Glow, CurrentLookSize * 1.3f),
                _currentLook = new Image("CurrentLook")
            ),
            _characterName = kit.PlainText("", CharacterNameStyle, HeadlineWidth),
            _title = kit.PlainText("", TitleStyle, HeadlineWidth),
            _closeButton = kit.IconButton("Close", Icons.Cross, Palette.Danger, GoBack, 90)
                .On(TopRight, -30, -22)
        );
        popup.IsPointerTarget = true;
        _back.FillParent();
        _currentLook.SetSize(new(CurrentLookSize));
        SetContent(popup);
    }

    protected override Element DefaultFocus => _closeButton;

    protected override bool ClosesOnOutsideClick => true;

    /// <summary>Fills the popup with an outfit.</summary>
    /// <param name="offer">The offer that lowers the price, or null for the full price.</param>
    /// <param name="placement">Where the player found the outfit, for analytics.</param>
    /// <param name="onBought">Called after a purchase, when the popup has closed.</param>
    public void Show(
        SkinOutfitsPair pair,
        OutfitOfferData? offer,
        string placement,
        Action? onBought = null
    )
    {
        (_pair, _offer, _placement, _onBought) = (pair, offer, placement, onBought);
        var (skin, outfit) = pair;
        FitToWindow();
        _characterName.ShowTranslation("OutfitFor", skin.Title);
        _currentLook.Picture = skin.Pictures.FullBody;
        (_title.Text, _description.Text) = (outfit.Name, outfit.Description);
        _figure.Show(skin, outfit);
        (_figure.SpinsAutomatically, _figure.PedestalColour) = (
            true,
            outfit.Background.Lighter(0.7f)
        );
        _description.AnchoredPosition = new(0, offer is null ? -128 : -82);
        _time.Object.IsActive = offer is not null;
        _discountBadge.Show(offer);
        if (offer is not null)
        {
            _time.StartCountdown(offer.EndDate, showsEndedText: true);
            _originalPrice.Show(offer.OriginalPrice.Quantity);
        }
        _originalPrice.Object.IsActive = offer is not null;
        _boughtCheckMark.Object.IsActive = false;
        ShowPrice();
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        ServiceController.Get<HeaderView>().Show(showPlus: false);
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        if (_wasBought && _onBought is { } bought)
            DelayedCall.NextFrame(bought);
        _wasBought = false;
    }

    protected override void OnUpdate()
    {
        if (_pair.SkinOutfitData is not null && Popup.Size != CurrentPopupSize)
            FitToWindow();
    }

    static Vector2 CurrentPopupSize => PopupCard.IsWindowWide ? WidePopupSize : PopupSize;

    /// <summary>Puts the title and the price above and below the figure, or beside it in a wide window.</summary>
    void FitToWindow()
    {
        Popup.SetSize(CurrentPopupSize);
        _back.Picture = OutfitBackground.GetPicture(_pair.SkinOutfitData, Popup.Size, Corner);
        var isWide = PopupCard.IsWindowWide;
        var figure = isWide ? new Vector2(WideFigureX, WideFigureY) : new(0, -640);
        _figure.On(Top, figure.X, figure.Y);
        _light.On(Top, figure.X, figure.Y + 70);
        var x = isWide ? WideDetailsX : 0;
        var titleOffsetY = isWide ? WideTitleOffsetY : 0;
        _currentLookHolder.On(Top, x - CurrentLookX, -112 + titleOffsetY);
        _characterName.On(Top, x, -62 + titleOffsetY);
        _title.On(Top, x, -140 + titleOffsetY);
        _details.Width = isWide ? WideDetailsWidth : DetailsSize.X;
        _description.Width = _details.Width - 2 * DescriptionMargin;
        _details.On(Bottom, x, DetailsSize.Y / 2 + 32);
    }

    CurrencyAmount Price => _offer?.Price ?? _outfits.Get().GetPrice(_pair.SkinOutfitData);

    void ShowPrice() => _price.ShowPrice(Price);

    void Buy()
    {
        if (_outfits.Get().Buy(_pair, _offer, _placement))
        {
            _wasBought = true;
            _show.Play(PlayPurchaseAnimation);
        }
        else
            ServiceController
                .Get<NotEnoughPopUpController>()
                .Help(Price, Placement.character_outfits, ShowPrice);
    }

    async Task PlayPurchaseAnimation()
    {
        (_buyButton.IsInteractive, _closeButton.IsInteractive) = (false, false);
        ServiceController.Get<PersistentConfettiView>().Play();
        _figure.SpinsAutomatically = false;
        _ = Tweens
            .To(
                () => _figure.FacingDegrees,
                value => _figure.FacingDegrees = value,
                FacingAfterPurchase,
                TurnSeconds
            )
            .Ease(Ease.InOutSine)
            .On(TimeSource.Unscaled)
            .WithTarget(_figure);
        _ = _closeButton.ShrinkAndHide(ShrinkSeconds);
        await _show.WaitFor(_buyButton.ShrinkAndHide(ShrinkSeconds));
        _ = _boughtCheckMark.PopIn(CheckSeconds);
        await _show.Pause(SecondsBeforeCheer);
        _ = _figure.Cheer();
        await _show.Pause(SecondsBeforeClose);
        Close();
    }
}

using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Outfits;

/// <summary>Popup that shows an outfit in 3D on its character, with a button to buy it.</summary>
public sealed class OutfitsPopupView : UIPopupView
{
    const float FigureSize = 420;
    const float ShrinkSeconds = 0.15f;
    const float TurnSeconds = 0.4f;

    /// <summary>Direction in which the character looks after the purchase, in degrees. At 0, it looks at the player.</summary>
    const float FacingAfterPurchase = -25;
    const float SecondsBeforeCheer = 0.5f;
    const float SecondsBeforeClose = 1.5f;

    static readonly Vector2 ButtonSize = new(560, 154);
    static readonly Vector2 PictureSize = new(UiKit.PopupContentWidth, FigureSize * 1.5f);

    readonly CachedService<CharacterOutfitsController> _outfits = new();
    readonly Show _show;

    SkinOutfitsPair _pair;
    OutfitOfferData? _offer;
    string _placement = "";
    Action? _onBought;
    bool _wasBought;

    readonly Label _title;
    readonly Image _back = new("Back");
    readonly CharacterFigure _figure;
    readonly DiscountBadge _discountBadge;
    readonly Label _characterName;
    readonly Label _description;
    readonly PillLabel _time;
    readonly RaisedButton _buyButton;
    readonly CurrencyLabel _price;
    readonly OriginalPriceLabel _originalPrice;
    readonly Image _boughtCheckMark;
    readonly NoThanksView _noThanks;

    public OutfitsPopupView()
    {
        _show = new(this, onFailure: Close);
        var kit = new UiKit { PopupColour = PopupColours.Purchase };
        var picture = kit.Layers(
            _back,
            _figure = new CharacterFigure(
                FigureSize,
                isRotatableByPlayer: true,
                emitsParticlesContinuously: true
            ),
            _discountBadge = new DiscountBadge(kit, 160).On(TopLeft, 50, -50)
        );
        picture.SetSize(PictureSize);
        _back.FillParent();
        _buyButton = new RaisedButton("BuyOutfit", ButtonSize, Palette.Green, Buy).With(
            _price = kit.CurrencyLabel(72)
        );
        _price.TurnsRedIfTooExpensive = true;
        _originalPrice = new OriginalPriceLabel(kit, _buyButton);
        SetContent(
            kit.Popup(
                _title = kit.PopupTitle(""),
                close: null,
                picture,
                _characterName = kit.PlainText("", TextStyles.Strong, 560),
                _description = kit.Paragraph("", 560),
                _time = kit.TimePill(),
                _buyButton,
                _boughtCheckMark = kit.Icon(Icons.CheckMark, ButtonSize.Y),
                _noThanks = kit.NoThanks(GoBack)
            )
        );
    }

    protected override Element DefaultFocus => _noThanks;

    protected override bool ClosesOnOutsideClick => true;

    CurrencyAmount Price => _offer?.Price ?? _outfits.Get().GetPrice(_pair.SkinOutfitData);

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
        _pair = pair;
        _offer = offer;
        _placement = placement;
        _onBought = onBought;
        var (skin, outfit) = pair;
        _characterName.ShowTranslation("OutfitFor", skin.Title);
        _title.Text = outfit.Name;
        _description.Text = outfit.Description;
        _back.Picture = OutfitBackground.GetPicture(outfit, PictureSize, cornerRadius: 40);
        _figure.Show(skin, outfit);
        _figure.SpinsAutomatically = true;
        _figure.PedestalColour = outfit.Background.Lighter(0.7f);
        _discountBadge.Show(offer);
        _time.Object.IsActive = _originalPrice.Object.IsActive = offer is not null;
        if (offer is not null)
        {
            _time.StartCountdown(offer.EndDate, showsEndedText: true);
            _originalPrice.Show(offer.OriginalPrice.Quantity);
        }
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
        _noThanks.DisableButtons();
        _buyButton.IsInteractive = false;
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
        await _show.WaitFor(_buyButton.ShrinkAndHide(ShrinkSeconds));
        _ = _boughtCheckMark.PopIn();
        await _show.Pause(SecondsBeforeCheer);
        _ = _figure.Cheer();
        await _show.Pause(SecondsBeforeClose);
        Close();
    }
}

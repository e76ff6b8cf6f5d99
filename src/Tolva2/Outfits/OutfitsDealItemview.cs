using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Outfits;

/// <summary>Wide tile in the shop that shows the offer of the week. A click opens a popup with the outfit in 3D.</summary>
public sealed class OutfitsDealItemview : Element
{
    const float Corner = 44;
    const float PictureSize = 290;
    const float PictureY = -30;
    const float TextWidth = 460;
    const float SecondsBetweenBreaths = 8;

    /// <summary>Has a dark outline, so that it is readable on a tile of any colour.</summary>
    static readonly TextStyle CharacterNameStyle = TextStyles.OnPicture(40);

    readonly Image _back;
    readonly Image _picture;
    readonly Label _name;
    readonly Label _characterName;
    readonly CurrencyLabel _price;
    readonly OriginalPriceLabel _originalPrice;
    readonly PillLabel _time;
    readonly DiscountBadge _discountBadge;
    OutfitOfferData? _offer;
    float _nextBreathTime;

    public OutfitsDealItemview(UiKit kit)
        : base("OutfitDeal")
    {
        Add(_back = new Image("Back"));
        _back.FillParent();
        Add(_picture = kit.Icon(Icons.Gift, PictureSize).On(new(0.25f, 0.5f), y: PictureY));
        var button = new RaisedButton(
            "SeeOutfit",
            new(TextWidth, 134),
            Palette.Green,
            OnClick
        ).With(_price = kit.CurrencyLabel(60));
        _originalPrice = new OriginalPriceLabel(kit, button);
        var texts = kit.Column(
            _characterName = kit.PlainText("", CharacterNameStyle, TextWidth),
            _name = kit.PlainText("", TextStyles.Headline with { Size = 70 }, TextWidth),
            _time = kit.TimePill(),
            button
        );
        texts.Spacing = 12;
        Add(texts.On(new(0.73f, 0.5f)));
        Add(_discountBadge = new DiscountBadge(kit, 160).On(TopLeft, 80, -80));
    }

    /// <summary>Shows an offer. Null hides the tile.</summary>
    public void SetData(OutfitOfferData? offer)
    {
        _offer = offer;
        Object.IsActive = offer is not null;
        if (offer is null)
            return;
        OnResized();
        _picture.Picture = offer.SkinOutfitData.Pictures.FullBody;
        _characterName.Text = offer.SkinModel.Title;
        _name.Text = offer.SkinOutfitData.Name;
        _price.ShowPrice(offer.Price);
        _originalPrice.Show(offer.OriginalPrice.Quantity);
        _time.StartCountdown(offer.EndDate, showsEndedText: true);
        _discountBadge.Show(offer);
    }

    protected override void OnResized()
    {
        if (_offer is { SkinOutfitData: var outfit })
            _back.Picture = OutfitBackground.GetPicture(outfit, Size, Corner);
    }

    protected override void OnUpdate()
    {
        if (Clock.UnscaledTime < _nextBreathTime)
            return;
        _nextBreathTime = Clock.UnscaledTime + SecondsBetweenBreaths;
        Highlight();
    }

    /// <summary>Makes the outfit grow and float for a moment, to draw attention to it.</summary>
    void Highlight()
    {
        var seconds = Dice.Effects.Between(1.3f, 1.5f);
        var height = Dice.Effects.Between(7, 9) * (Dice.Effects.Chance(0.5f) ? 1 : -1);
        _picture.GrowTo(1.03f, seconds, Ease.InOutSine).Loops(2, LoopKind.BackAndForth);
        Tweens
            .Sequence()
            .Append(FloatTo(height, seconds / 2))
            .Append(FloatTo(-height, seconds))
            .Append(FloatTo(0, seconds / 2))
            .WithTarget(_picture);

        Tween FloatTo(float offsetY, float moveSeconds) =>
            _picture.GlideTo(new(0, PictureY + offsetY), moveSeconds).Ease(Ease.InOutSine);
    }

    void OnClick()
    {
        if (_offer is { } offer)
            ServiceController
                .Get<UIController>()
                .OpenPopup<OutfitsPopupView>()
                ?.Show(
                    new(offer.SkinModel, offer.SkinOutfitData),
                    offer,
                    "shop_deals",
                    OpenHomeScreen
                );
    }

    /// <summary>Called after a purchase, because the home screen shows the new outfit.</summary>
    static void OpenHomeScreen() => ServiceController.Get<Screens.HomeController>().Open();
}

using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Outfits;

/// <summary>Wide tile in the shop that shows the offer of the week. A click opens a popup with the outfit in 3D.</summary>
public sealed class OutfitsDealItemview : Element
{
    static readonly Vector2 TileSize = new(1000, 450);

    const float Corner = 44;
    const float PictureSize = 300;

    /// <summary>Size of the light behind the outfit, so that an outfit in the tile's colour is easy to see.</summary>
    const float LightSize = 480;

    /// <summary>Horizontal position of the outfit, as a fraction of the tile's width.</summary>
    const float PictureX = 0.27f;

    /// <summary>Largest width of the name and of what stands below it, and the free space to the right of them.</summary>
    const float MaxTextWidth = 520;
    const float TextMargin = 30;

    /// <summary>Largest part of the tile's width for the name and what stands below it.</summary>
    const float TextWidthFraction = 0.52f;

    /// <summary>How much narrower than the texts the button is.</summary>
    const float ButtonInset = 50;

    /// <summary>Widest parts of an outfit to the left and right of its middle. Some have a long tail at the right.</summary>
    const float OutfitLeft = 170;
    const float OutfitRight = 235;
    const float SecondsBetweenBreaths = 8;
    const float BreathScale = 1.03f;

    static readonly RandomRange BreathSeconds = new(1.3f, 1.5f);
    static readonly RandomRange HoverHeight = new(7, 9);

    static readonly TextStyle NameStyle = TextStyles.Headline with { Size = 70 };

    /// <summary>Has a dark outline, so that it is readable on a tile of any colour.</summary>
    static readonly TextStyle SmallStyle = TextStyles.On(Palette.Ink, 40);
    static readonly TextStyle OriginalPriceStyle = TextStyles.On(Palette.Green, 44).Muted();

    readonly Image _back;
    readonly Image _light;
    readonly Image _picture;
    readonly Label _name;
    readonly Label _characterName;
    readonly RaisedButton _button;
    readonly CurrencyLabel _price;
    readonly OriginalPriceLabel _originalPrice;
    readonly PillLabel _time;
    readonly DiscountBadge _discountBadge;
    OutfitOfferData? _offer;
    float _nextBreathTime;

    public OutfitsDealItemview(UiKit kit)
        : base("OutfitDeal")
    {
        SetSize(TileSize);
        Add(_back = new Image("Back"));
        _back.FillParent();
        Add(_light = kit.Icon(ControlPictures.LightRays, LightSize));
        Add(_picture = kit.Icon(Icons.Gift, PictureSize));
        Add(_characterName = kit.PlainText("", SmallStyle, MaxTextWidth));
        Add(_name = kit.PlainText("", NameStyle, MaxTextWidth));
        Add(_time = kit.TimePill());
        _button = new RaisedButton("SeeOutfit", new(MaxTextWidth, 134), Palette.Green, OnClick)
            .With(_price = kit.CurrencyLabel(60))
            .With(_originalPrice = new OriginalPriceLabel(kit, OriginalPriceStyle));
        Add(_button);
        Add(_discountBadge = new DiscountBadge(kit, 160).On(TopLeft, 80, -80));
    }

    /// <summary>Shows an offer. Null hides the tile.</summary>
    public void SetData(OutfitOfferData? offer)
    {
        _offer = offer;
        Object.IsActive = offer is not null;
        if (offer is null)
            return;
        var outfit = offer.SkinOutfitData;
        OnResized();
        _picture.Picture = outfit.Pictures.FullBody;
        (_characterName.Text, _name.Text) = (offer.SkinModel.Title, outfit.Name);
        _price.ShowPrice(offer.Price);
        _originalPrice.Show(offer.OriginalPrice.Quantity);
        _time.StartCountdown(offer.EndDate, showsEndedText: true);
        _discountBadge.Show(offer);
    }

    protected override void OnResized()
    {
        if (_offer is not { SkinOutfitData: var outfit })
            return;
        _back.Picture = OutfitBackground.GetPicture(outfit, Size, Corner);
        var textWidth = Math.Min(MaxTextWidth, Width * TextWidthFraction);
        var textX = -TextMargin - textWidth / 2;
        _characterName.Width = _name.Width = textWidth;
        _button.Width = textWidth - ButtonInset;
        _characterName.On(TopRight, textX, -62);
        _name.On(TopRight, textX, -128);
        _time.On(TopRight, textX, -212);
        _button.On(BottomRight, textX, 108);
        ArrangeOutfit(Width - TextMargin - textWidth);
    }

    /// <summary>Puts the outfit beside the texts, and makes it smaller if it would reach below them.</summary>
    /// <param name="availableWidth">Width of the tile to the left of the texts.</param>
    void ArrangeOutfit(float availableWidth)
    {
        var scale = Math.Min(1, availableWidth / (OutfitLeft + OutfitRight));
        var x = Math.Min(Width * PictureX, availableWidth - OutfitRight * scale);
        Tweens.Kill(_picture, complete: true);
        _picture.SetSize(new(PictureSize * scale));
        _picture.On(new(0, 0.5f), x, -36);
        _light.On(new(0, 0.5f), x);
    }

    protected override void OnUpdate()
    {
        if (Clock.UnscaledTime < _nextBreathTime)
            return;
        _nextBreathTime = Clock.UnscaledTime + SecondsBetweenBreaths;
        Highlight();
    }

    /// <summary>Makes the picture grow and float for a moment, to draw attention to it.</summary>
    void Highlight()
    {
        var (seconds, height) = (BreathSeconds.Pick(Dice.Effects), HoverHeight.Pick(Dice.Effects));
        Tweens.Kill(_picture, complete: true);
        _picture.GrowTo(BreathScale, seconds, Ease.InOutSine).Loops(2, LoopKind.BackAndForth);
        if (Dice.Effects.Chance(0.5f))
            height = -height;
        var rest = _picture.AnchoredPosition;
        Tweens
            .Sequence()
            .Append(FloatPictureTo(height, seconds / 2))
            .Append(FloatPictureTo(-height, seconds))
            .Append(FloatPictureTo(0, seconds / 2))
            .WithTarget(_picture);

        Tween FloatPictureTo(float offsetY, float moveSeconds) =>
            _picture.GlideTo(rest + new Vector2(0, offsetY), moveSeconds).Ease(Ease.InOutSine);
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

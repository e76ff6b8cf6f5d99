using System.Globalization;
using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WorldUi;

/// <summary>
/// Part of the activity log that sells the golden shield, or shows how long an active shield still lasts. It is below the list of
/// attacks, or beside it in a wide window if the list is long.
/// </summary>
public sealed class WorldGoldenShieldActivationView : Element
{
    /// <summary>Width of this panel beside the list.</summary>
    public const float WidthBesideList = 600;

    const float ShieldSize = 210;
    const float ShieldSizeBesideList = 270;
    const float MinHeightBesideList = 640;

    /// <summary>Height of a list of two attacks, which would leave the space below it empty beside this panel.</summary>
    const float MaxHeightOfShortList = 300;
    const float TextWidth = 510;
    const float ChargeSeconds = 0.7f;
    const float BlowSeconds = 0.45f;

    static readonly Vector2 PanelSize = new(804, 318);
    static readonly Colour Ground = Palette.Gold.Lighter(0.75f);

    static readonly TextStyle DescriptionStyle = TextStyles.BodyText with
    {
        Size = 34,
        Align = TextAlign.Start,
    };

    readonly CachedService<WorldGoldenShieldController> _golden = new();

    readonly StackPanel _contents;
    readonly Image _shield;
    readonly Label _descriptionLabel;
    readonly RaisedButton _buy;
    readonly CurrencyLabel _price;
    readonly PillLabel _timeLeft;

    public WorldGoldenShieldActivationView(UiKit kit)
        : base("Golden shield")
    {
        SetSize(PanelSize);
        var card = new Image("Card");
        card.Picture = ControlPictures.Panel(Ground, 40);
        Add(card);
        card.FillParent();
        _shield = kit.Icon(Icons.GoldenShield, ShieldSize);
        _descriptionLabel = kit.PlainText("", DescriptionStyle, TextWidth);
        _descriptionLabel.SetSize(new(TextWidth, 130));
        _buy = new RaisedButton("BuyGoldenShield", new(TextWidth, 104), Palette.Green, Buy).With(
            _price = kit.CurrencyLabel(52)
        );
        _timeLeft = kit.TimePill();
        var offer = kit.Layers(_buy.On(Middle), _timeLeft.On(Middle));
        offer.SetSize(_buy.Size);
        _contents = kit.Row(_shield, kit.Column(_descriptionLabel, offer)).FollowTextDirection();
        Add(_contents.On(Middle, y: ControlPictures.PanelDepth / 2));
        FitToWindow();
    }

    /// <summary>Raised when the player has bought the golden shield.</summary>
    public event Action? Bought;

    /// <summary>Height of the list of attacks, which this panel has too if it is beside the list.</summary>
    public float ListHeight
    {
        get;
        set
        {
            field = value;
            FitToWindow();
        }
    }

    /// <summary>Whether this panel is below the list even in a wide window, because the list is short.</summary>
    public bool StaysBelowList => ListHeight <= MaxHeightOfShortList;

    bool IsBesideList => PopupCard.IsWindowWide && !StaysBelowList;

    /// <summary>Updates the text, the price and the remaining time.</summary>
    /// <param name="isOffered">False hides the button to buy the shield, as long as the log still shows new attacks.</param>
    public void RefreshView(bool isOffered = true)
    {
        var isActive = _golden.Get().IsGoldenShieldActive;
        Object.IsActive = GoldenShieldPurchase.IsOpen || isActive;
        _buy.Object.IsActive = isOffered && !isActive;
        _timeLeft.Object.IsActive = isActive;
        if (isActive)
        {
            _descriptionLabel.TranslationKey = "GoldenShieldHolds";
            return;
        }
        _price.ShowPrice(GoldenShieldPurchase.Price);
        LocalizationParametersController.SetParameter(
            "GS_DURATION",
            WorldGoldenShieldController.Duration.Days.ToString(CultureInfo.InvariantCulture)
        );
        _descriptionLabel.TranslationKey = GoldenShieldPurchase.IsShieldNeededToCompleteWorld
            ? "GoldenShieldNeeded"
            : "GoldenShieldDesc_2";
    }

    public void ShowOffer()
    {
        RefreshView();
        if (_buy.Object.IsActive)
            _buy.PopIn();
    }

    /// <summary>Puts the text beside the shield, or below it if this panel is beside the list.</summary>
    void FitToWindow()
    {
        _contents.IsHorizontal = !IsBesideList;
        _shield.SetSize(new(IsBesideList ? ShieldSizeBesideList : ShieldSize));
        _descriptionLabel.Style = DescriptionStyle with
        {
            Align = IsBesideList ? TextAlign.Centre : TextAlign.Start,
        };
        SetSize(
            IsBesideList
                ? new(WidthBesideList, Math.Max(MinHeightBesideList, ListHeight))
                : PanelSize
        );
    }

    protected override void OnUpdate()
    {
        if (_contents.IsHorizontal == IsBesideList)
            FitToWindow();
        if (!_timeLeft.Object.IsActive)
            return;
        if (!_golden.Get().IsGoldenShieldActive)
            RefreshView();
        else
            _timeLeft.Label.Text = TextFormatHelper.TimeSpanToString(_golden.Get().MissingTime);
    }

    void Buy()
    {
        var cost = GoldenShieldPurchase.Price;
        if (!CurrenciesController.CanSpendCurrency(cost))
        {
            ServiceController
                .Get<NotEnoughPopUpController>()
                .Help(cost, Placement.golden_shield, () => RefreshView());
            return;
        }
        GoldenShieldPurchase.BuyAndActivate();
        RefreshView();
        Safely.Raise(Bought);
        PlayPurchaseAnimation().Forget("The animation after the purchase of the golden shield");
    }

    async Task PlayPurchaseAnimation()
    {
        Tweens.Kill(_shield, complete: true);
        _ = _shield.Swing(16, ChargeSeconds);
        await _shield.GrowTo(0.7f, ChargeSeconds);
        Feedback.Play("ConfettiBig");
        _ = _shield.GrowTo(1, BlowSeconds, Ease.OutBack);
        _shield.Shine(Icons.GoldenShield);
        ServiceController.Get<PersistentConfettiView>().Play();
    }
}

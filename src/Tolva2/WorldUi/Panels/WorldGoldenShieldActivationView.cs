using System.Globalization;
using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WorldUi;

/// <summary>Part of the activity log that sells the golden shield, or shows how long an active shield still lasts.</summary>
public sealed class WorldGoldenShieldActivationView : Element
{
    const float ShieldSize = 210;
    const float TextWidth = 510;
    const float ChargeSeconds = 0.7f;
    const float BlowSeconds = 0.45f;

    static readonly Vector2 PanelSize = new(804, 318);
    static readonly Colour Ground = Palette.Gold.Lighter(0.75f);

    readonly CachedService<WorldGoldenShieldController> _golden = new();

    readonly Image _shield;
    readonly Label _descriptionLabel;
    readonly RaisedButton _buy;
    readonly CurrencyLabel _price;
    readonly PillLabel _timeLeft;

    public WorldGoldenShieldActivationView(UiKit kit)
        : base("Golden shield")
    {
        SetSize(PanelSize);
        this.AddBackground(ControlPictures.Panel(Ground, 40));
        _shield = kit.Icon(Icons.GoldenShield, ShieldSize);
        var textStyle = TextStyles.BodyText with { Size = 34, Align = TextAlign.Start };
        _descriptionLabel = kit.PlainText("", textStyle, TextWidth);
        _descriptionLabel.SetSize(new(TextWidth, 130));
        _buy = new RaisedButton("BuyGoldenShield", new(TextWidth, 104), Palette.Green, Buy).With(
            _price = kit.CurrencyLabel(52)
        );
        _timeLeft = kit.TimePill();
        Add(
            kit.Row(_shield, kit.Column(_descriptionLabel, _buy, _timeLeft))
                .FollowTextDirection()
                .On(Middle, y: ControlPictures.PanelDepth / 2)
        );
    }

    /// <summary>Raised when the player has bought the golden shield.</summary>
    public event Action? Bought;

    /// <summary>Updates the text, the price and the remaining time.</summary>
    /// <param name="isOffered">False hides the button to buy the shield, as long as the log still shows new attacks.</param>
    public void RefreshView(bool isOffered = true)
    {
        var isActive = _golden.Get().IsGoldenShieldActive;
        Object.IsActive = GoldenShieldPurchase.IsOpen || isActive;
        _buy.Object.IsActive = isOffered && !isActive;
        _timeLeft.Object.IsActive = isActive;
        if (!isActive)
            _price.ShowPrice(GoldenShieldPurchase.Price);
        LocalizationParametersController.SetParameter(
            "GS_DURATION",
            WorldGoldenShieldController.Duration.Days.ToString(CultureInfo.InvariantCulture)
        );
        _descriptionLabel.TranslationKey = "GoldenShieldDesc_2";
    }

    public void ShowOffer()
    {
        RefreshView();
        if (_buy.Object.IsActive)
            _buy.PopIn();
    }

    protected override void OnUpdate()
    {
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

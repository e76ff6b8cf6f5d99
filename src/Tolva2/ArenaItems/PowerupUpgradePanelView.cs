using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Panel for one power-up. Shows how far it is upgraded, and the effect and price of the next upgrade.</summary>
public sealed class PowerupUpgradePanelView : Element
{
    const float PanelWidth = 1000;
    const float PanelHeight = 300;
    const float IconSize = 160;
    const float TextWidth = 438;
    const float TipHeight = 82;
    const float ButtonWidth = 290;
    const float ButtonHeight = 166;
    const float FillSeconds = 0.33f;

    static readonly TextStyle TitleStyle = TextStyles.Strong with
    {
        Size = 40,
        Align = TextAlign.Start,
    };

    static readonly TextStyle TipStyle = TextStyles.BodyText with
    {
        Size = 33,
        Align = TextAlign.Start,
    };

    readonly BonusBase _bonus;
    readonly Action<BonusBase> _upgraded;
    readonly Action _refreshAllPanels;
    readonly Image _icon;
    readonly ParticleEmitter _stars;

    readonly ProgressBar _tiers;
    readonly GainLabel _gain;
    readonly RaisedButton _pay;
    readonly CurrencyLabel _price;
    readonly RaisedButton _free;
    readonly Element _maxedOut;

    /// <param name="refreshAllPanels">Called when the player may have got coins, because they can pay other prices now.</param>
    public PowerupUpgradePanelView(
        UiKit kit,
        BonusBase bonus,
        Action<BonusBase> onUpgraded,
        Action refreshAllPanels
    )
        : base($"{bonus.PowerUpType}")
    {
        _bonus = bonus;
        _upgraded = onUpgraded;
        _refreshAllPanels = refreshAllPanels;
        _price = kit.CurrencyLabel(56);
        _pay = MakeUpgradeButton(kit, $"Upgrade{bonus.PowerUpType}", Pay, _price);
        _pay.IsCostlyToPress = true;
        _free = MakeUpgradeButton(
            kit,
            "Free",
            () => Upgrade(forBreak: true),
            kit.Row(
                kit.Text("Free", TextStyles.On(Palette.Green, 46) with { InCapitals = true }),
                RvOrSkipitIconView.MakeIcon(kit, 62)
            )
        );
        _maxedOut = kit.PillLabel("CharacterPowers/cp_ui_power_maxed", Palette.Gold);
        var buttons = kit.Column(_pay, _free, _maxedOut);
        // As wide as a button even if there is only a short word, so that the texts on all panels begin at the same place.
        buttons.ResizesToChildren = (false, true);
        buttons.Width = ButtonWidth;
        var texts = kit.Column(
            kit.Text(bonus.TitleTranslationKey, TitleStyle, TextWidth),
            kit.Text(bonus.TipTranslationKey, TipStyle, TextWidth, TipHeight),
            _tiers = kit.ProgressBar("Tiers", bonus.Color, TextWidth, height: 34)
                .FollowTextDirection(),
            _gain = new GainLabel(kit, fontSize: 40, TextWidth)
        );
        texts.Spacing = 10;
        Add(
            kit.HorizontalPanel(PanelWidth, _icon = kit.Icon(bonus.Icon, IconSize), texts, buttons)
        );
        SetSize(new(PanelWidth, PanelHeight));
        _stars = MakeStarParticles();
    }

    float UpgradeProgress => _bonus.CurrentUpgradeTier / (_bonus.Upgrades.Count - 1f);

    string Effect => _bonus.DescribeEffectAfterUpgrades(furtherUpgrades: 0);

    static PowerupController Controller => ServiceController.Get<PowerupController>();

    public void Refresh()
    {
        var isMaxedOut = _bonus.IsMaxedOut;
        var price = isMaxedOut ? null : _bonus.NextUpgradePrice;
        var canPay = price is { } amount && CurrenciesController.CanSpendCurrency(amount);
        var isFree = !canPay && price is { } high && CanWaitInsteadOfPaying(high);
        _maxedOut.Object.IsActive = isMaxedOut;
        _free.Object.IsActive = isFree;
        _pay.Object.IsActive = !isMaxedOut && !isFree;
        _price.ShowPrice(price ?? default);
        _tiers.SetFillFraction(UpgradeProgress);
        _gain.Show(
            Effect,
            isMaxedOut ? "" : _bonus.DescribeEffectAfterUpgrades(furtherUpgrades: 1)
        );
    }

    /// <summary>Makes a button that says "Upgrade", and shows below that what the upgrade costs.</summary>
    static RaisedButton MakeUpgradeButton(UiKit kit, string name, Action onClick, Element price)
    {
        var button = kit.Button("Upgrade", Palette.Green, onClick, ButtonWidth, ButtonHeight);
        button.Object.Name = name;
        var label = button.ContentPanel.Object.GetInChildren<Label>(includeInactive: true)!;
        label.Style = label.Style with { Size = 42 };
        button.ContentPanel.IsHorizontal = false;
        button.ContentPanel.Spacing = -2;
        return button.With(price);
    }

    void Pay()
    {
        if (_bonus.NextUpgradePrice is { } price && !CurrenciesController.CanSpendCurrency(price))
            ServiceController
                .Get<NotEnoughPopUpController>()
                .Help(price, Placement.powerup_upgrade, _refreshAllPanels);
        else
            Upgrade(forBreak: false);
    }

    void Upgrade(bool forBreak)
    {
        var fractionBefore = _tiers.FillFraction;
        Controller.RequestUpgradePowerup(_bonus, forBreak, forBreak ? _free : _pay, isUpgraded =>
        {
            if (!isUpgraded)
                return;
            _upgraded(_bonus);
            AnimateUpgrade(fractionBefore);
        });
    }

    /// <summary>Returns the particle emitter for an upgrade. Its stars are drawn on top of the other panels.</summary>
    ParticleEmitter MakeStarParticles()
    {
        var sky = new Element("Stars") { Order = 1 };
        _icon.Add(sky.On(ElementLayout.Middle));
        return sky.Object.Add(HudParticleEffects.Upgrade());
    }

    void AnimateUpgrade(float fractionBefore)
    {
        Feedback.Play(HapticGroups.Unlock);
        Tweens.Kill(_icon, complete: true);
        _icon.PunchScale(0.4f, 0.5f).On(TimeSource.Unscaled);
        _stars.Play();
        _tiers.SetFillFraction(fractionBefore);
        _ = _tiers.FillTo(UpgradeProgress, FillSeconds);
    }

    /// <summary>Whether the player can wait a few seconds instead of paying. This is possible only for low prices.</summary>
    static bool CanWaitInsteadOfPaying(CurrencyAmount price) =>
        price.Quantity < FeatureManager.Configuration.PowerUps.Config.CanSkipCostWithRvThreshold
        && ServiceController.Get<ZandorHalvexWrapper>().IsRVOrSkipItsAvailable;
}

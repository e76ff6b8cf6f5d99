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
    const float PanelHeight = 288;
    const float IconSize = 170;

    /// <summary>Sizes of a narrow and tall panel, on which the icon is above the texts and the button below them.</summary>
    static readonly Vector2 UprightSize = new(500, 850);
    const float UprightIconSize = 300;
    const float UprightButtonHeight = 150;
    const float UprightSpacing = 20;

    const float TextWidth = 420;
    const float ButtonWidth = 290;
    const float ButtonHeight = 150;
    const float TipHeight = 82;
    const float TierBarHeight = 28;
    const float FillSeconds = 0.33f;

    const float MaxedOutFontSize = 92;
    const float CornerRadius = 40;

    /// <summary>Size of the light rays behind the icon of a fully upgraded power-up, compared with the icon.</summary>
    const float RaysScale = 1.35f;

    /// <summary>Colour of the card of a fully upgraded power-up.</summary>
    static readonly Colour MaxedOutColour = "#FFD65C";

    static readonly TextStyle TitleStyle = TextStyles.Strong with
    {
        Size = 50,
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
    readonly Label _gain;
    readonly RaisedButton _pay;
    readonly CurrencyLabel _price;
    readonly RaisedButton _free;
    readonly Element _maxedOut;
    readonly Image _goldenCard;
    readonly Image _rays;

    /// <param name="isUpright">Whether the panel is narrow and tall, for a row of panels in a wide window.</param>
    /// <param name="refreshAllPanels">Called when the player may have got coins, because they can pay other prices now.</param>
    public PowerupUpgradePanelView(
        UiKit kit,
        BonusBase bonus,
        Action<BonusBase> onUpgraded,
        Action refreshAllPanels,
        bool isUpright
    )
        : base($"{bonus.PowerUpType}")
    {
        (_bonus, _upgraded, _refreshAllPanels) = (bonus, onUpgraded, refreshAllPanels);
        _tiers = kit.ProgressBar("Tiers", bonus.Color, TextWidth, TierBarHeight)
            .FollowTextDirection();
        _gain = kit.PlainText("", TipStyle with { Size = 38 }, TextWidth);
        _price = kit.CurrencyLabel(50);
        _pay = MakeUpgradeButton(kit, () => Upgrade(forBreak: false), _price);
        _pay.Object.Name = $"Upgrade{bonus.PowerUpType}";
        _pay.IsCostlyToPress = true;
        _pay.LockedClick += ShowMissingCurrencyPopup;
        var wait = kit.Row(
            kit.Text("Free", TextStyles.On(Palette.Green, 46) with { InCapitals = true }),
            RvOrSkipitIconView.MakeIcon(kit, 62)
        );
        wait.Spacing = 10;
        _free = MakeUpgradeButton(kit, () => Upgrade(forBreak: true), wait);
        _free.Object.Name = "Free";
        _maxedOut = kit.Text(
            "CharacterPowers/cp_ui_power_maxed",
            TextStyles.On(Palette.Amber, MaxedOutFontSize) with
            {
                InCapitals = true,
            },
            ButtonWidth,
            ButtonHeight
        );
        var buttons = kit.Column(_pay, _free, _maxedOut);
        // As wide as a button even if there is only a short word, so that the texts on all panels begin at the same place.
        buttons.ResizesToChildren = (false, true);
        buttons.Width = ButtonWidth;
        var texts = ArrangeTexts(kit, isUpright ? TextAlign.Centre : TextAlign.Start);
        _icon = kit.Icon(bonus.Icon, isUpright ? UprightIconSize : IconSize);
        _rays = kit.Icon(ControlPictures.LightRays, _icon.Width * RaysScale);
        var iconPlace = new Element("Icon");
        iconPlace.SetSize(_icon.Size);
        iconPlace.Add(_rays.On(ElementLayout.Middle));
        iconPlace.Add(_icon.On(ElementLayout.Middle));
        var panel = kit.HorizontalPanel(PanelWidth, iconPlace, texts, buttons);
        _goldenCard = panel.AddBackground(ControlPictures.Panel(MaxedOutColour, CornerRadius));
        _goldenCard.Object.SiblingIndex = 1; // in front of the white card
        _stars = MakeStarParticles();
        SetSize(new(PanelWidth, PanelHeight));
        if (isUpright)
        {
            SetSize(UprightSize);
            (panel.IsHorizontal, panel.ResizesToChildren) = (false, (false, false));
            panel.Spacing = texts.Spacing = UprightSpacing;
            panel.SetSize(UprightSize);
            buttons.ResizesToChildren = (false, false);
            buttons.Height = UprightButtonHeight;
        }
        Add(panel);
    }

    float UpgradeProgress => _bonus.CurrentUpgradeTier / (_bonus.Upgrades.Count - 1f);

    static PowerupController Controller => ServiceController.Get<PowerupController>();

    public void Refresh()
    {
        var isMaxedOut = _bonus.IsMaxedOut;
        var price = isMaxedOut ? null : _bonus.NextUpgradePrice;
        var canPay = price is { } amount && CurrenciesController.CanSpendCurrency(amount);
        var isFree = !canPay && price is { } high && CanWaitInsteadOfPaying(high);
        foreach (var element in (Element[])[_maxedOut, _goldenCard, _rays])
            element.Object.IsActive = isMaxedOut;
        _free.Object.IsActive = isFree;
        _pay.Object.IsActive = !isMaxedOut && !isFree;
        _pay.IsLocked = !canPay;
        _price.ShowPrice(price ?? default);
        _tiers.SetFillFraction(UpgradeProgress);
        _gain.Text = isMaxedOut
            ? _bonus.DescribeEffectAfterUpgrades(furtherUpgrades: 0)
            : FormatBeforeAndAfter(
                _bonus.DescribeEffectAfterUpgrades(furtherUpgrades: 0),
                _bonus.DescribeEffectAfterUpgrades(furtherUpgrades: 1)
            );
    }

    /// <summary>Returns a text such as "10s → 11s". In right-to-left languages, the arrow points left.</summary>
    static string FormatBeforeAndAfter(string before, string after) =>
        !Fonts.IsRightToLeft ? $"{before} → {after}"
        : before.Any(char.IsLetter) ? $"{before} ← {after}"
        : $"{after} ← {before}";

    /// <summary>Makes a button that says "Upgrade", and shows below that what the upgrade costs.</summary>
    static RaisedButton MakeUpgradeButton(UiKit kit, Action onClick, Element price)
    {
        var button = kit.Button("Upgrade", Palette.Green, onClick, ButtonWidth, ButtonHeight);
        var label = button.ContentPanel.Object.GetInChildren<Label>(includeInactive: true)!;
        label.Style = label.Style with { Size = 36 };
        (button.ContentPanel.IsHorizontal, button.ContentPanel.Spacing) = (false, -2);
        return button.With(price);
    }

    StackPanel ArrangeTexts(UiKit kit, TextAlign align)
    {
        var words = kit.Column(
            kit.Text(_bonus.TitleTranslationKey, TitleStyle with { Align = align }, TextWidth),
            kit.Text(
                _bonus.Tip.TranslationKey,
                TipStyle with
                {
                    Align = align,
                },
                TextWidth,
                TipHeight
            ),
            _tiers,
            _gain
        );
        words.Spacing = 4;
        _gain.Style = _gain.Style with { Align = align };
        return words;
    }

    void Upgrade(bool forBreak) =>
        Controller.RequestUpgradePowerup(_bonus, forBreak, _icon, isUpgraded =>
        {
            if (!isUpgraded)
                return;
            var before = _tiers.FillFraction;
            _upgraded(_bonus);
            AnimateUpgrade(before);
        });

    /// <summary>Returns the particle emitter for an upgrade. Its stars are drawn on top of the other panels.</summary>
    ParticleEmitter MakeStarParticles()
    {
        var sky = new Element("Stars");
        sky.Order = 1;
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

    void ShowMissingCurrencyPopup()
    {
        if (_bonus.NextUpgradePrice is { } price)
            ServiceController
                .Get<NotEnoughPopUpController>()
                .Help(price, Placement.powerup_upgrade, _refreshAllPanels);
    }

    /// <summary>Whether the player can wait a few seconds instead of paying. This is possible only for low prices.</summary>
    static bool CanWaitInsteadOfPaying(CurrencyAmount price) =>
        price.Quantity < FeatureManager.Configuration.PowerUps.Config.CanSkipCostWithRvThreshold
        && ServiceController.Get<ZandorHalvexWrapper>().IsRVOrSkipItsAvailable;
}

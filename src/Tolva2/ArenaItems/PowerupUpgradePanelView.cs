using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>One power-up: how far it is upgraded, what the next upgrade brings, and what that costs.</summary>
public sealed class PowerupUpgradePanelView : Element
{
    const float PanelWidth = 1000;
    const float IconSize = 170;
    const float TextWidth = 420;
    const float ButtonWidth = 290;

    BonusBase _bonus = null!;
    Action<BonusBase> _upgraded = null!;
    Image _icon = null!;
    Bar _tiers = null!;
    Label _gain = null!;
    PressButton _pay = null!;
    Amount _price = null!;
    PressButton _free = null!;
    Image _maxedOut = null!;

    /// <summary>Letters that are read from the right turn the line around; figures alone do not.</summary>
    char Arrow =>
        Fonts.ReadsFromRight && _bonus.PowerUpType != PowerUpType.BonusTerritory ? '←' : '→';

    static PowerupController Controller => ServiceController.Get<PowerupController>()!;

    public static PowerupUpgradePanelView Make(Kit kit, BonusBase bonus, Action<BonusBase> upgraded)
    {
        var view = New<PowerupUpgradePanelView>($"{bonus.PowerUpType}");
        (view._bonus, view._upgraded) = (bonus, upgraded);
        var panel = kit.Panel(
            PanelWidth,
            view._icon = kit.Icon(bonus.Icon, IconSize),
            kit.Column(
                kit.Text(
                    bonus.TitleTerm,
                    Lettering.Strong with
                    {
                        Size = 52,
                        Align = TextAlign.Left,
                    },
                    TextWidth
                ),
                view._tiers = kit.Bar("Tiers", bonus.Color, TextWidth, 44),
                view._gain = kit.Plain(
                    "",
                    Lettering.Reading with
                    {
                        Align = TextAlign.Left,
                    },
                    TextWidth
                )
            ),
            kit.Column(view.MakeButtons(kit))
        );
        view.SetSize(new(PanelWidth, 280));
        view.Add(panel);
        return view;
    }

    public void Refresh()
    {
        var isMaxedOut = _bonus.IsMaxedOut;
        var price = isMaxedOut ? null : _bonus.NextUpgradePrice;
        var canPay = price is { } amount && CurrenciesController.CanSpendCurrency(amount);
        var isFree = !canPay && price is { } high && IsFreeForBreak(high);
        _maxedOut.Object.IsActive = isMaxedOut;
        _free.Object.IsActive = isFree;
        _pay.Object.IsActive = !isMaxedOut && !isFree;
        _pay.IsLocked = !canPay;
        _price.Show(price ?? default);
        _tiers.SetShare(_bonus.CurrentUpgradeTier / (_bonus.Upgrades.Length - 1f));
        _gain.Text = isMaxedOut
            ? Describe(_bonus, 0)
            : $"{Describe(_bonus, 0)} {Arrow} {Describe(_bonus, 1)}";
    }

    Element[] MakeButtons(Kit kit)
    {
        _price = kit.Amount(50);
        _pay = PressButton
            .Make<PressButton>(
                $"Upgrade{_bonus.PowerUpType}",
                new(ButtonWidth, 142),
                Palette.Go,
                () => Upgrade(forBreak: false)
            )
            .With(_price);
        _pay.LockedClick += HelpToPay;
        _free = kit.Button("Free", Palette.Gain, () => Upgrade(forBreak: true), ButtonWidth)
            .With(RvOrSkipitIconView.Make(kit, 70));
        _maxedOut = kit.Icon(Icons.Check, 110);
        return [_pay, _free, _maxedOut];
    }

    void Upgrade(bool forBreak) => Controller.RequestUpgradePowerup(_bonus, forBreak, isUpgraded =>
        {
            if (!isUpgraded)
                return;
            Feedback.Play(HapticGroups.Unlock);
            Tweens.Kill(_icon, complete: true);
            _icon.Punch(0.4f, 0.5f).On(Pace.Unscaled);
            _upgraded(_bonus);
        });

    void HelpToPay()
    {
        if (_bonus.NextUpgradePrice is { } price)
            ServiceController
                .Get<NotEnoughPopUpController>()!
                .Help(price, Placement.powerup_upgrade, Refresh);
    }

    /// <summary>Cheap upgrades can be had for a break by those who lack the coins.</summary>
    static bool IsFreeForBreak(CurrencyAmount price) =>
        price.Quantity < FeatureManager.Configuration.PowerUps.Config.CanSkipCostWithRvThreshold
        && ServiceController.TryGet<ZandorHalvexWrapper>() is { IsRVOrSkipItsAvailable: true };

    /// <summary>What the power-up is like with so many upgrades more.</summary>
    static string Describe(BonusBase bonus, int more) =>
        bonus.PowerUpType == PowerUpType.BonusTerritory
            ? string.Create(Texts.Numbers, $"×{1 + bonus.GetUpgrade(more).BonusTerritory:0.##}")
            : string.Create(Texts.Numbers, $"{bonus.GetDuration(more):0}")
                + LocalizationManager.GetTranslation("Abbreviation_seconds");
}

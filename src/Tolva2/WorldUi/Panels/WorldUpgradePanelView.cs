using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WorldUi;

/// <summary>Panel for one country of the player. It shows what the country earns, and sells upgrades for it.</summary>
public sealed class WorldUpgradePanelView : Element
{
    const float SwipeSeconds = 0.15f;

    static readonly Vector2 PanelSize = new(800, 380);

    readonly CachedService<WorldEconomyController> _economy = new();

    WorldV3CountryUpgradeModel _country = null!;
    readonly Element _page;
    readonly Image _flag;
    readonly Label _title;
    readonly Steps _pips;
    readonly Label _yield;
    readonly RaisedButton _upgrade;
    readonly CurrencyLabel _cost;

    public WorldUpgradePanelView(UiKit kit)
        : base("Country panel")
    {
        SetSize(PanelSize);
        IsPointerTarget = true;
        this.AddBackground(ControlPictures.Panel(Colour.White, 40));
        _flag = new Image("Flag");
        _flag.SetSize(new(120, 80));
        _cost = kit.CurrencyLabel(46);
        _upgrade = kit.Button("Upgrade", Palette.Green, Upgrade, 520, 120).With(_cost);
        Add(
            _page = kit.Column(
                    kit.Row(
                        _flag,
                        _title = kit.PlainText("", TextStyles.Strong with { Size = 46 }, 380)
                    ),
                    _pips = kit.Steps(
                        WorldV3CountryUpgradeModel.MaxUpgradeLevel + 1,
                        Palette.Green
                    ),
                    _yield = kit.PlainText("", TextStyles.Strong with { Size = 36 }, 560),
                    _upgrade
                )
                .On(Middle, y: 4)
        );
        _yield.ParsesMarkup = true;
        Add(Arrow(kit, "Previous", Icons.Back, -1).On(new(0, 0.5f), 20));
        Add(Arrow(kit, "Next", Icons.Next, 1).On(new(1, 0.5f), -20));
        Add(
            kit.IconButton("Close", Icons.Cross, Palette.Danger, () => Safely.Raise(CloseClick), 84)
                .On(TopRight, -40, -10)
        );

        Element Arrow(UiKit kit, string name, Picture picture, int direction) =>
            kit.IconButton(
                name,
                picture,
                Palette.PlayerBlue,
                () => Safely.Raise(NavigateClick, direction),
                84
            );
    }

    /// <summary>Raised with -1 or 1 when the player wants to see the previous or the next country.</summary>
    public event Action<int>? NavigateClick;

    public event Action? CloseClick;

    /// <summary>Shows the upgrades of a country.</summary>
    /// <param name="slideDirection">
    /// 1 slides the content in from the right, -1 from the left. 0 lets the whole panel pop up.
    /// </param>
    public void Show(WorldV3CountryUpgradeModel country, int slideDirection = 0)
    {
        _country = country;
        Refresh(isUpgraded: false);
        if (slideDirection == 0)
        {
            this.PopIn();
            return;
        }
        Tweens.Kill(_page);
        _page.AnchoredPosition = new(slideDirection * PanelSize.X / 4, 4);
        _page.GlideTo(new(0, 4), SwipeSeconds);
        _page.Alpha = 0;
        _page.FadeTo(1, SwipeSeconds);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        CurrenciesController.OnCurrencyChanged += OnWalletChanged;
    }

    protected override void OnDisabled()
    {
        CurrenciesController.OnCurrencyChanged -= OnWalletChanged;
        base.OnDisabled();
    }

    void OnWalletChanged(CurrencyChange change) => Refresh(isUpgraded: false);

    void Refresh(bool isUpgraded)
    {
        var economy = _economy.Get();
        _flag.Picture = _country.Country!.Flag;
        _title.Text = _country.Country.LocalizedName;
        // The first pip stands for the country itself, the others for its upgrades.
        _pips.Show(_country.UpgradeLevel + 1, isUpgraded);
        _upgrade.Object.IsActive = !_country.IsCompleted;
        var yield = $"+{economy.GetYieldFor(_country).Quantity}";
        if (!_country.IsCompleted)
        {
            _cost.ShowPrice(economy.GetCostFor(_country));
            yield +=
                $" > <color={Palette.Green.ToHex()}>+{economy.GetYieldFor(_country, extraLevels: 1).Quantity}</color>";
        }
        _yield.ShowTranslation("PerHour", yield);
    }

    void Upgrade()
    {
        if (_economy.Get().TryUpgradeCountry(_country))
        {
            Feedback.Play("Tap");
            Refresh(isUpgraded: true);
        }
        else
            ServiceController
                .Get<NotEnoughPopUpController>()
                .Help(_economy.Get().GetCostFor(_country), Placement.country_upgrade, () =>
                    Refresh(isUpgraded: false)
                );
    }
}

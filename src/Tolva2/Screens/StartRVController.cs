using Tolva2.ArenaItems;
using Tolva2.Breaks;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>
/// Buttons on the home screen that offer an advantage for the next match: more land at the start, or a power-up. The player pays
/// by waiting a few seconds or with a ticket.
/// </summary>
public sealed class StartRVController : Element
{
    const float ButtonHeight = 132;
    const float IconSize = 84;

    /// <summary>Narrow enough for three buttons in a row between the buttons at the sides of the screen.</summary>
    const float PowerupWidth = 180;

    /// <summary>Space for two lines, because the text is long in most languages.</summary>
    static readonly Vector2 StartBiggerTextSize = new(380, 104);

    static readonly TextStyle StartBiggerStyle = TextStyles.On(Palette.Green, 39) with
    {
        InCapitals = true,
        Wraps = true,
    };

    readonly Element _startBigger;
    readonly Element _startPowerup;

    public StartRVController(UiKit kit)
        : base("Start Offer")
    {
        SetSize(new(900, ButtonHeight));
        Add(_startBigger = MakeStartBiggerButton(kit));
        Add(_startPowerup = MakePowerUpButtons(kit));
        Hide();
    }

    public event Action? UseStartBigger;

    public event Action<PowerUpType>? UseStartPowerup;

    static bool IsOfferAvailable =>
        FeatureManager.Configuration.EnableStartPowerups.IsEnabled
        && ServiceController.Get<ZandorHalvexWrapper>().IsRVOrSkipItsAvailable;

    /// <summary>Shows the buttons for this kind of advantage, or nothing if the player cannot claim one now.</summary>
    public void Enable(HomeModel.RvTypes type)
    {
        Hide();
        if (type != HomeModel.RvTypes.None && IsOfferAvailable)
            (type == HomeModel.RvTypes.StartPowerup ? _startPowerup : _startBigger).PopIn();
    }

    void Hide() => _startBigger.Object.IsActive = _startPowerup.Object.IsActive = false;

    Element MakeStartBiggerButton(UiKit kit) =>
        new RaisedButton(
            "StartSize",
            new(CountryProgressBarView.FullWidth, ButtonHeight),
            Palette.Green,
            OnStartBiggerClicked
        )
            .With(
                kit.Text(
                    "StartSize",
                    StartBiggerStyle,
                    StartBiggerTextSize.X,
                    StartBiggerTextSize.Y
                )
            )
            .With(RvOrSkipitIconView.MakeIcon(kit, IconSize));

    Element MakePowerUpButtons(UiKit kit) =>
        kit.Row([.. PowerUps.UsableInMatch.Select(bonus => MakePowerUpButton(kit, bonus))]);

    Element MakePowerUpButton(UiKit kit, BonusBase powerUp) =>
        new RaisedButton(
            $"StartWith{powerUp.PowerUpType}",
            new(PowerupWidth, ButtonHeight),
            Palette.Green,
            () => Safely.Raise(UseStartPowerup, powerUp.PowerUpType)
        )
            .With(kit.Icon(powerUp.Icon, IconSize))
            .With(RvOrSkipitIconView.MakeIcon(kit, IconSize * 0.75f));

    void OnStartBiggerClicked() => Safely.Raise(UseStartBigger);
}

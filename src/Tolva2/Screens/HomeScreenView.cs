using Tolva2.Calendar;
using Tolva2.Economy;
using Tolva2.LevelEnd;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>The main menu: the country that is being filled, and the button that starts a match.</summary>
public sealed partial class HomeScreenView : UIScreenView
{
    const float PlayPopSeconds = 0.4f;
    const float EventMargin = 40;
    const float EventTop = 430;
    const float EventFoot = 310;

    public event Action? PlayClick;

    public HomeModel? HomeModel { get; private set; }

    public CountryView CountryView { get; internal set; } = null!;

    /// <summary>Where the country is seen.</summary>
    public Element CountryPlace { get; private set; } = null!;

    /// <summary>Keeps the pointer from the screen while something else must come first.</summary>
    internal Element Blocker { get; set; } = null!;

    internal CountryProgressBarView ProgressBar { get; set; } = null!;

    internal StartRVController StartOffer { get; set; } = null!;

    internal PressButton PlayButton { get; set; } = null!;

    Element SidePlace { get; set; } = null!;

    /// <summary>Events and offers stand at the side of the window.</summary>
    WindowFrame EventFrame { get; set; } = null!;

    protected override bool BlocksInput => false;

    protected override Element FirstChoice => PlayButton;

    public override void PreOpen()
    {
        SetBlockerEnabled(false);
        StartOffer.Enable(HomeModel?.RvType ?? HomeModel.RvTypes.None);
    }

    public void SetModel(HomeModel model)
    {
        HomeModel = model;
        CountryView.IndicatorView.IsEnabled = false;
        if (model.CountryModel is { } country)
            CountryView.SetCountry(country, showFlag: false);
        else
            CountryView.SetCircle();
        CountryView.SetSkin(model.SkinModel);
        CountryView.SetProgress(model.Fill, instantly: true);
        ProgressBar.SetEnabled(true, instant: true);
        ProgressBar.SetCountryData(model.CountryModel, model.Fill);
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        PlayButton.PopIn(PlayPopSeconds);
    }

    /// <summary>Popups show the balances without a way into the shop, or hide them.</summary>
    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.TryGet<HeaderView>()?.Show();
    }

    /// <summary>There is nothing behind the home screen but the way out of the game, which is in the settings.</summary>
    public override void GoBack() => EventBus.FireSettingsClick();

    /// <summary>Takes the buttons below the gear, where the country leaves room.</summary>
    public void AddEventButtons(EventButtonsGroupController buttons)
    {
        EventFrame.Add(buttons.At(Placing.TopRight, -EventMargin, -EventTop));
        buttons.SetSize(
            new(HomeVerticalButtonView.FullWidth, Camera.Canvas.Y - EventTop - EventFoot)
        );
        buttons.Object.IsActive = true;
    }

    /// <summary>Takes a button that shows how far the player has come, opposite those of the events.</summary>
    public void AddSideButton(Element button) => SidePlace.Add(button);

    public void SetBlockerEnabled(bool isEnabled) => Blocker.Object.IsActive = isEnabled;

    internal void OnPlayButtonClicked() => Safely.Raise(PlayClick, nameof(PlayClick));
}

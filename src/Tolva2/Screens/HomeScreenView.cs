using Tolva2.Calendar;
using Tolva2.EconomyUi;
using Tolva2.Journey;
using Tolva2.LevelEnd;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Screens;

/// <summary>The main menu: the country that is being filled, and the button that starts a match.</summary>
public sealed class HomeScreenView : UIScreenView
{
    const float PlayPopSeconds = 0.4f;
    const float EventMargin = 40;
    const float EventTop = 430;
    const float EventFoot = 310;
    const float BelowCountry = -815;

    static readonly Vector2 CountrySize = new(830, 720);

    /// <summary>In a tall window, buttons hang at both sides of the country.</summary>
    static readonly Insets SideButtons = new(105, 0, 57, 0);

    /// <summary>Keeps the pointer from the screen while something else must come first.</summary>
    Element _blocker = null!;

    RaisedButton _playButton = null!;
    Element _sidePlace = null!;
    SplitView _sides = null!;

    /// <summary>Events and offers stand at the side of the window.</summary>
    WindowEdgeFrame _eventFrame = null!;

    public event Action? PlayClick;

    public HomeModel? HomeModel { get; private set; }

    public CountryView CountryView { get; private set; } = null!;

    /// <summary>Where the country is seen.</summary>
    public Element CountryPlace { get; private set; } = null!;

    internal CountryProgressBarView ProgressBar { get; private set; } = null!;

    internal StartRVController StartOffer { get; private set; } = null!;

    /// <summary>So far down, a banner has room between the country and the buttons; in a wide window, there is some at the top.</summary>
    public float RoomForBanner => _sides.IsSideBySide ? 0 : BelowCountry;

    public override bool IsHome => true;

    protected override bool BlocksInputDuringTransition => false;

    protected override Element DefaultFocus => _playButton;

    protected internal override Element Build(Kit kit)
    {
        _blocker = New<Element>("Blocker");
        _blocker.FillParent();
        _blocker.IsPointerTarget = true;
        _blocker.Object.IsActive = false;
        _playButton = kit.Button("Play", Palette.Amber, OnPlayButtonClicked, 500, 184);
        _playButton.Object.Add(new ShineComponent());
        _sides = kit.SplitView(
            CountryPlace = MakeCountry(kit),
            pictureY: 205,
            ProgressBar = CountryProgressBarView.Make(kit).At(Top, y: -170),
            _sidePlace = kit.Column().At(TopLeft, EventMargin, -EventTop),
            _playButton.At(Bottom, y: 405),
            StartOffer = StartRVController.Make(kit).At(Bottom, y: 620)
        );
        _sides.StackedPictureMargin = SideButtons;
        _sides.ReservedRightWidth =
            (EventMargin + HomeVerticalButtonView.FullWidth) * WindowEdgeFrame.MaxScaleInMenu;
        return kit.Layers(
            JourneyController.IsEnabled ? New<Element>("Planet") : SeaBackground.Make(),
            _sides,
            _eventFrame = WindowEdgeFrame.MakeForMenu(topBarHeight: 240),
            _blocker
        );
    }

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
            CountryView.ShowWholeWorld();
        CountryView.SetSkin(model.SkinModel);
        CountryView.SetProgress(model.Fill, instantly: true);
        ProgressBar.SetEnabled(true, instant: true);
        ProgressBar.SetCountryData(model.CountryModel, model.Fill, model.SkinModel.ZoneColor);
    }

    /// <summary>The player has put on something else.</summary>
    public void SetSkin(SkinModel skin)
    {
        CountryView.SetSkin(skin);
        ProgressBar.SetColor(skin.ZoneColor);
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        _playButton.PopIn(PlayPopSeconds);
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
        _eventFrame.Add(buttons.At(TopRight, -EventMargin, -EventTop));
        buttons.SetSize(
            new(HomeVerticalButtonView.FullWidth, Camera.CanvasSize.Y - EventTop - EventFoot)
        );
        buttons.Object.IsActive = true;
    }

    /// <summary>Takes a button that shows how far the player has come, opposite those of the events.</summary>
    public void AddSideButton(Element button) => _sidePlace.Add(button);

    public void SetBlockerEnabled(bool isEnabled) => _blocker.Object.IsActive = isEnabled;

    void OnPlayButtonClicked() => Safely.Raise(PlayClick);

    /// <summary>In the journey it lies behind the screen, on a planet and with the character on it, and only its place is here.</summary>
    Element MakeCountry(Kit kit)
    {
        CountryView = CountryView.Make(kit, CountrySize);
        CountryView.SetEnabled(!JourneyController.IsEnabled);
        var place = kit.Layers(CountryView);
        place.SetSize(CountrySize);
        CountryView.FillParent();
        if (FeatureManager.Configuration.CharacterPowers.IsEnabled)
            MakeCharacterDoor(JourneyController.IsEnabled ? place : CountryView.SkinDisplayView);
        return place;
    }

    /// <summary>Leads to the page of whoever is played.</summary>
    static void MakeCharacterDoor(Element place)
    {
        var character = New<Button>("Character");
        character.Click += EventBus.FireCharacterClick;
        place.Add(character);
        character.FillParent();
    }
}

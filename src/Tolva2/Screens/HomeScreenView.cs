using Tolva2.Calendar;
using Tolva2.CountryUi;
using Tolva2.EconomyUi;
using Tolva2.Journey;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Screens;

/// <summary>The home screen. It shows the country that the player is conquering, and the button that starts a match.</summary>
public sealed class HomeScreenView : UIScreenView
{
    const float PlayPopSeconds = 0.4f;
    const float SideButtonsTop = 430;

    /// <summary>Distance between the buttons at the sides and the edge of the window.</summary>
    const float SideButtonsDistance = 40;

    /// <summary>Free space between the buttons at the left edge. Their icons rise into it.</summary>
    const float SideButtonSpacing = 48;

    /// <summary>Smallest space between several columns of buttons and the Play button.</summary>
    const float SideButtonsMinGap = 56;

    /// <summary>Free space below the events, for the nav bar.</summary>
    const float EventButtonsBottom = 310;

    /// <summary>Vertical position of banners in a tall window, where they appear between the country and the buttons.</summary>
    public const float BannerOffsetY = -815;

    /// <summary>Height of the texts and buttons beside the country in a wide window, so that they form one group.</summary>
    const float MaxDetailsHeight = 1180;

    static readonly Vector2 CountrySize = new(830, 720);

    /// <summary>Space for the buttons on both sides of the country in a tall window.</summary>
    static readonly Insets SideButtonsMargin = new(175, 0, 105, 0);

    /// <summary>Invisible element that catches all clicks while the player is claiming an advantage for the next match.</summary>
    readonly Element _blocker;

    readonly RaisedButton _playButton;
    readonly StackPanel _sideButtonColumn;
    readonly SplitView _splitView;

    /// <summary>Holds the buttons at the left edge of the window, and those for events and offers at the right edge.</summary>
    readonly WindowEdgeFrame _edgeFrame;

    public HomeScreenView()
    {
        var kit = new UiKit();
        _blocker = new Element("Blocker");
        _blocker.FillParent();
        _blocker.IsPointerTarget = true;
        _blocker.Object.IsActive = false;
        _playButton = kit.Button(
            "Play",
            Palette.Amber,
            OnPlayButtonClicked,
            CountryProgressBarView.FullWidth,
            200
        );
        _playButton.Object.Add(new ShineComponent());
        CountryView = new CountryView(kit, CountrySize);
        _splitView = kit.SplitView(
            CountryContainer = MakeCountryContainer(kit),
            pictureY: 205,
            CountryProgressBar = new CountryProgressBarView(kit).At(Top, y: -170),
            _playButton.At(Bottom, y: 405),
            MatchStartOffer = new StartRVController(kit).At(Bottom, y: 634)
        );
        _splitView.IsAboveNavBar = true;
        _splitView.DetailsWidth = CountryProgressBarView.FullWidth;
        _splitView.PictureMarginWhenStacked = SideButtonsMargin;
        _splitView.ReservedWidth = GetReservedWidth(ProgressBarButton.ButtonWidth);
        _splitView.LimitDetailsHeight(MaxDetailsHeight);
        _sideButtonColumn = kit.Column().At(TopLeft, SideButtonsDistance, -SideButtonsTop);
        _sideButtonColumn.Spacing = SideButtonSpacing;
        SetContent(
            kit.Layers(
                JourneyController.IsEnabled ? new Element("Planet") : new SeaBackground(),
                _splitView,
                _edgeFrame = WindowEdgeFrame.MakeForMenu(topBarHeight: 240, _sideButtonColumn),
                _blocker
            )
        );
    }

    public event Action? PlayClick;

    public HomeModel? HomeModel { get; private set; }

    public CountryView CountryView { get; }

    /// <summary>The area in which the country appears.</summary>
    public Element CountryContainer { get; }

    internal CountryProgressBarView CountryProgressBar { get; }

    internal StartRVController MatchStartOffer { get; }

    public override bool IsHomeScreen => true;

    protected override bool BlocksInputDuringTransition => false;

    protected override Element DefaultFocus => _playButton;

    public override void PreOpen()
    {
        SetBlockerEnabled(false);
        MatchStartOffer.Enable(HomeModel?.RvType ?? HomeModel.RvTypes.None);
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
        CountryProgressBar.SetEnabled(true, instant: true);
        CountryProgressBar.SetCountryData(
            model.CountryModel,
            model.Fill,
            model.SkinModel.ZoneColor
        );
    }

    public void SetSkin(SkinModel skin)
    {
        CountryView.SetSkin(skin);
        CountryProgressBar.SetColor(skin.ZoneColor);
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        _playButton.PopIn(PlayPopSeconds);
    }

    /// <summary>Shows the header with the balances again, because popups change or hide it.</summary>
    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.Get<HeaderView>().Show();
    }

    /// <summary>Opens the settings, where the player can quit the game. No other screen lies behind the home screen.</summary>
    public override void GoBack() => EventBus.FireSettingsClick();

    /// <summary>Places the buttons for events and offers below the settings button, at the right edge of the window.</summary>
    public void AddEventButtons(EventButtonsGroupController buttons)
    {
        _edgeFrame.Add(buttons);
        // The height follows that of the frame.
        buttons.Pivot = TopRight;
        buttons.Anchors = (BottomRight, TopRight);
        buttons.AnchoredPosition = new(-SideButtonsDistance, -SideButtonsTop);
        buttons.SetSize(
            new(
                HomeVerticalButtonView.FullWidth,
                _edgeFrame.Height - SideButtonsTop - EventButtonsBottom
            )
        );
        buttons.ColumnsChanged += () =>
            _splitView.ReservedWidth = GetReservedWidth(
                Math.Max(ProgressBarButton.ButtonWidth, buttons.ColumnsWidth + SideButtonsMinGap)
            );
        buttons.Object.IsActive = true;
    }

    /// <summary>Returns the width that buttons at one side of a wide window need, with their distance to the edge.</summary>
    static float GetReservedWidth(float buttonsWidth) =>
        (SideButtonsDistance + buttonsWidth) * WindowEdgeFrame.MaxScaleInMenu;

    /// <summary>Adds a button at the left edge, for example the one that opens the season road.</summary>
    public void AddSideButton(Element button) => _sideButtonColumn.Add(button);

    public void SetBlockerEnabled(bool isEnabled) => _blocker.Object.IsActive = isEnabled;

    void OnPlayButtonClicked() => Safely.Raise(PlayClick);

    /// <summary>
    /// Makes the area for the country. In the journey mode it stays empty, because the country is part of a planet that is drawn
    /// behind the screen.
    /// </summary>
    Element MakeCountryContainer(UiKit kit)
    {
        CountryView.SetEnabled(!JourneyController.IsEnabled);
        var place = kit.Layers(CountryView);
        place.SetSize(CountrySize);
        CountryView.FillParent();
        if (FeatureManager.Configuration.CharacterPowers.IsEnabled)
            AddCharacterButton(JourneyController.IsEnabled ? place : CountryView.SkinDisplayView);
        return place;
    }

    /// <summary>Makes the character on the home screen clickable. A click opens the screen of the current hero.</summary>
    static void AddCharacterButton(Element parent)
    {
        var character = new Button("Character");
        character.Click += EventBus.FireHomeScreenCharacterClick;
        parent.Add(character);
        character.FillParent();
    }
}

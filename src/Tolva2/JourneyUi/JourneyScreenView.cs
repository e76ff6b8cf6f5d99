using Tolva2.EconomyUi;
using Tolva2.Journey;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>Screen over the journey's globe, with the player's progress and, in the world league, the leaderboard.</summary>
public sealed class JourneyScreenView : UIScreenView
{
    const float BelowHeader = -156;
    const float CornerMargin = 40;

    /// <summary>Space at the edges of the window in which the map shows no markers, because of the header and the tabs.</summary>
    internal static readonly Insets MarkerMargin = new(
        24,
        310,
        24,
        NavBarController.BarHeight + 70
    );

    readonly CachedService<JourneyMapView> _map = new();
    readonly CachedService<NavBarController> _navBar = new();
    readonly CachedService<HeaderView> _header = new();

    readonly Button _tapArea;
    readonly Element _continue;

    public JourneyScreenView()
    {
        var kit = new UiKit();
        var frame = new FullWidthElement("Frame");
        frame.Add(
            LeaderboardButtonView = new WorldLeagueLeaderboardButtonView(kit).At(
                BottomRight,
                -CornerMargin,
                NavBarController.BarHeight + CornerMargin
            )
        );
        LeaderboardButtonView.Click += OpenLeaderboard;
        _tapArea = new Button("Anywhere");
        _tapArea.SetSize(Camera.CanvasSize);
        _tapArea.Click += () => Safely.Raise(TapToContinue);
        frame.Add(
            CountryProgressView = new JourneyCountryProgressView(kit).At(Top, y: BelowHeader)
        );
        frame.Add(CountriesCompletedView = new JourneyCountriesCompletedView(kit).On(Middle));
        frame.Add(_continue = kit.Headline("TapToContinue").On(Bottom, y: 240));
        SetContent(kit.Layers(frame, _tapArea));
    }

    /// <summary>Raised with true when the leaderboard opens, and with false when it closes.</summary>
    public event Action<bool>? LeaderboardOpenedClosed;

    /// <summary>Raised when the player clicks anywhere during an animation, to skip it or to continue.</summary>
    public event Action? TapToContinue;

    /// <summary>Attacks on the player's countries that the player has not seen yet, the newest first.</summary>
    public IReadOnlyList<JourneyCaptureModel> Attacks { get; set; } = [];

    /// <summary>The rows of the leaderboard. The player with the most countries comes first.</summary>
    public IReadOnlyList<JourneyLeaderboardPlayerModel> Players { get; set; } = [];

    public JourneyCountryProgressView CountryProgressView { get; }

    public JourneyCountriesCompletedView CountriesCompletedView { get; }

    public WorldLeagueLeaderboardButtonView LeaderboardButtonView { get; }

    protected override bool BlocksInputDuringTransition => false;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        ServiceController.Get<LevelProgressController>().Hide(instantly: true);
        ServiceController.Get<LightController>().SetLight(LightIds.World);
        base.Open(useTransition, transitionParams);
        _map.Get().SetEnabled(true);
        ShowForBrowsing();
        UpdateView();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        var light = ServiceController.Get<LightController>();
        if (light.CurrentLightId == LightIds.World)
            light.SetLight(LightIds.Home);
        _header.Get().Release();
        base.Close(useTransition, transitionParams);
        _map.Get().SetEnabled(false);
    }

    /// <summary>Refreshes the leaderboard and its button with <see cref="Players"/> and <see cref="Attacks"/>.</summary>
    public void UpdateView()
    {
        CountriesCompletedView.Object.IsActive = false;
        LeaderboardButtonView.SetBadgeCount(Attacks.Count);
        LeaderboardButtonView.SetPosition(Players.ToList().FindIndex(player => player.IsPlayer));
        if (UIController.CurrentPopup is WorldLeagueLeaderboardPopupView board)
            board.SetData(Players, Attacks);
    }

    /// <summary>Hides the header, tabs and buttons while the map plays an animation. A click anywhere then skips it.</summary>
    public void ShowOnlyMap()
    {
        _navBar.Get().Hide(clean: true);
        _header.Get().Hide();
        CountryProgressView.SetEnabled(false, instantly: true);
        LeaderboardButtonView.SetEnabled(false, instantly: true);
        _tapArea.Object.IsActive = true;
    }

    /// <summary>Shows the header and tabs again, and lets the player use the map.</summary>
    public void ShowForBrowsing()
    {
        Alpha = 1;
        _navBar.Get().Show();
        _header.Get().Show();
        _tapArea.Object.IsActive = false;
        SetContinueEnabled(false);
    }

    /// <summary>Shows or hides the text "Click anywhere to continue".</summary>
    public void SetContinueEnabled(bool isEnabled)
    {
        if (isEnabled)
            _continue.PopIn();
        else
            _continue.Object.IsActive = false;
    }

    protected override void OnOpened()
    {
        base.OnOpened();
        ServiceController.Get<MainCameraController>().Disable();
    }

    /// <summary>Opens the leaderboard. When it closes, the player has seen all attacks, so they are removed.</summary>
    void OpenLeaderboard()
    {
        if (UIController.OpenPopup<WorldLeagueLeaderboardPopupView>() is not { } board)
            return;
        board.SetData(Players, Attacks);
        LeaderboardButtonView.SetEnabled(false, instantly: false);
        Safely.Raise(LeaderboardOpenedClosed, true);
        board.Closing += () =>
        {
            Attacks = [];
            LeaderboardButtonView.SetBadgeCount(0);
            LeaderboardButtonView.SetEnabled(true, instantly: false);
            Safely.Raise(LeaderboardOpenedClosed, false);
        };
    }
}

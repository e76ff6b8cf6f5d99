using Tolva2.EconomyUi;
using Tolva2.Journey;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>What lies over the globe: how far the player has come, and in the league how the others do.</summary>
public sealed class JourneyScreenView : UIScreenView
{
    const float BelowHeader = -156;
    const float CornerMargin = 40;

    /// <summary>What clings to the edge of the window keeps free of the counters and the tabs.</summary>
    internal static readonly Insets Free = new(24, 310, 24, NavBarController.BarHeight + 70);

    readonly CachedService<JourneyMapView> _map = new();
    readonly CachedService<NavBarController> _navBar = new();
    readonly CachedService<HeaderView> _header = new();

    Button _tapArea = null!;
    Element _continue = null!;

    /// <summary>The league's board is open (true), or closes.</summary>
    public event Action<bool>? LeaderboardOpenedClosed;

    /// <summary>The player has seen enough of a conquest, or what follows it.</summary>
    public event Action? TapToContinue;

    /// <summary>What enemies took and the player has not seen yet, the newest first.</summary>
    public IReadOnlyList<JourneyCaptureModel> Attacks { get; set; } = [];

    /// <summary>The first has the most countries.</summary>
    public IReadOnlyList<JourneyLeaderboardPlayerModel> Players { get; set; } = [];

    public JourneyCountryProgressView CountryProgressView { get; private set; } = null!;

    public JourneyCountriesCompletedView CountriesCompletedView { get; private set; } = null!;

    public WorldLeagueLeaderboardButtonView LeaderboardButtonView { get; private set; } = null!;

    protected override bool BlocksInputDuringTransition => false;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        ServiceController.TryGet<LevelProgressController>()?.Hide(instantly: true);
        ServiceController.TryGet<LightController>()?.SetLight(LightIds.World);
        _navBar.TryGet()?.SetGlowColor(Colour.Clear, instant: false);
        base.Open(useTransition, transitionParams);
        _map.Get().SetEnabled(true);
        ShowForBrowsing();
        UpdateView();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        if (ServiceController.TryGet<LightController>() is { CurrentLightId: LightIds.World } light)
            light.SetLight(LightIds.Home);
        base.Close(useTransition, transitionParams);
        _map.TryGet()?.SetEnabled(false);
    }

    /// <summary>Shows the lists anew, while the screen is open.</summary>
    public void UpdateView()
    {
        CountriesCompletedView.Object.IsActive = false;
        LeaderboardButtonView.SetBadgeCount(Attacks.Count);
        LeaderboardButtonView.SetPosition(Players.ToList().FindIndex(player => player.IsPlayer));
        if (UIController.CurrentPopup is WorldLeagueLeaderboardPopupView board)
            board.SetData(Players, Attacks);
    }

    /// <summary>Something is shown on the globe: nothing stands in its way, and a tap anywhere hurries it.</summary>
    public void ShowOnlyMap()
    {
        _navBar.TryGet()?.Hide(clean: true);
        _header.TryGet()?.Hide();
        CountryProgressView.SetEnabled(false, instantly: true);
        LeaderboardButtonView.SetEnabled(false, instantly: true);
        _tapArea.Object.IsActive = true;
    }

    /// <summary>The player looks around.</summary>
    public void ShowForBrowsing()
    {
        Alpha = 1;
        _navBar.TryGet()?.Show();
        _header.TryGet()?.Show();
        _tapArea.Object.IsActive = false;
        SetContinueEnabled(false);
    }

    /// <summary>Says that a tap leads on.</summary>
    public void SetContinueEnabled(bool isEnabled)
    {
        if (isEnabled)
            _continue.PopIn();
        else
            _continue.Object.IsActive = false;
    }

    protected internal override Element Build(UiKit kit)
    {
        var frame = New<FullWidthElement>("Frame");
        frame.Add(
            LeaderboardButtonView = WorldLeagueLeaderboardButtonView
                .Make(kit)
                .At(BottomRight, -CornerMargin, NavBarController.BarHeight + CornerMargin)
        );
        LeaderboardButtonView.Click += OpenLeaderboard;
        _tapArea = New<Button>("Anywhere");
        _tapArea.SetSize(Camera.CanvasSize);
        _tapArea.Click += () => Safely.Raise(TapToContinue);
        frame.Add(
            CountryProgressView = JourneyCountryProgressView.Make(kit).At(Top, y: BelowHeader)
        );
        frame.Add(CountriesCompletedView = JourneyCountriesCompletedView.Make(kit).On(Middle));
        frame.Add(_continue = kit.Headline("TapToContinue").On(Bottom, y: 240));
        return kit.Layers(frame, _tapArea);
    }

    protected override void OnOpened()
    {
        base.OnOpened();
        ServiceController.TryGet<MainCameraController>()?.Disable();
    }

    /// <summary>Whoever has seen the board has seen who attacked.</summary>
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

using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.Placing;

namespace Tolva2.WorldUi;

/// <summary>What lies over the map: the question where to go, the way to the next continent, and the player's shields.</summary>
public sealed class WorldScreenView : UIScreenView
{
    const float FadeSeconds = 0.2f;

    /// <summary>The card of the continent leaves room for the nav bar when there is one.</summary>
    const float CardHeight = 110;
    const float CornerMargin = 40;

    readonly CachedService<NavBarController> _navBar = new();
    readonly CachedService<HeaderView> _header = new();
    readonly CachedService<WorldSimulationController> _simulation = new();

    Element _question = null!;
    Element _card = null!;
    Button _anywhere = null!;

    /// <summary>The player wants to see no more of a show.</summary>
    public event Action? SkipClick;

    public event Action? BackClick;

    public WorldContinentHudView ContinentHudView { get; internal set; } = null!;

    public Counter Shields { get; private set; } = null!;

    protected override bool BlocksInput => false;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        ServiceController.TryGet<LevelProgressController>()?.Hide(instantly: true);
        ServiceController.TryGet<LightController>()?.SetLight(LightIds.World);
        _navBar.TryGet()?.SetGlowColor(Colour.Clear, instant: false);
        _simulation.Get().ShieldReplenish += ShowShields;
        base.Open(useTransition, transitionParams);
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        _simulation.TryGet()?.ShieldReplenish -= ShowShields;
        if (ServiceController.TryGet<LightController>() is { CurrentLightId: LightIds.World } light)
            light.SetLight(LightIds.Home);
        base.Close(useTransition, transitionParams);
    }

    public override void GoBack() => Safely.Raise(BackClick, nameof(BackClick));

    /// <summary>Something is shown on the map: nothing stands in its way, and a tap anywhere leads past it.</summary>
    public void ShowOnlyMap()
    {
        Arrange(isMenu: false);
        _header.TryGet()?.Hide();
        Shields.PopOut();
        _anywhere.Object.IsActive = true;
    }

    /// <param name="asks">Whether there is something to choose.</param>
    public void ShowForChoice(bool asks)
    {
        Arrange(isMenu: false);
        ShowWallet();
        if (asks)
            _question.PopIn();
    }

    public void HideQuestion() => _question.PopOut();

    public void ShowForLook()
    {
        Arrange(isMenu: true);
        ShowWallet();
    }

    /// <summary>Clouds come.</summary>
    public void FadeOut() => this.FadeTo(0, FadeSeconds);

    protected internal override Element Build(Kit kit)
    {
        var frame = New<WindowFrame>("Frame");
        frame.Add(Shields = kit.Counter("Shields", Icons.Shield, 210).At(TopRight, -40, -58));
        _card = kit.Layers(ContinentHudView = WorldContinentHudView.Make(kit).At(Bottom));
        _card.Stretch();
        _question = kit.Headline("WhereNext").On(Top, y: -230);
        _anywhere = New<Button>("Anywhere");
        _anywhere.SetSize(Camera.Canvas);
        _anywhere.Click += () => Safely.Raise(SkipClick, nameof(SkipClick));
        return kit.Layers(frame, _question, _card, _anywhere);
    }

    protected override void OnOpened()
    {
        base.OnOpened();
        ServiceController.TryGet<MainCameraController>()?.Disable();
    }

    protected override void OnUpdate() => _simulation.Get().TryReplenishShields();

    void Arrange(bool isMenu)
    {
        Alpha = 1;
        _question.Object.IsActive = _anywhere.Object.IsActive = false;
        _card.AnchoredPosition = PlaceCard(isMenu);
        if (isMenu)
            _navBar.TryGet()?.Show();
        else
            _navBar.TryGet()?.Hide(clean: true);
    }

    /// <summary>In the corner of a wide window it hides nothing; otherwise it stands above the nav bar.</summary>
    Vector2 PlaceCard(bool isMenu)
    {
        var room = (WindowFrame.WindowWidth - ContinentHudView.Width) / 2 - CornerMargin;
        return room > Camera.Canvas.X / 2
            ? new(-room, CornerMargin)
            : new(0, CardHeight + (isMenu ? NavBarController.BarHeight : 0));
    }

    void ShowWallet()
    {
        _header.TryGet()?.Show();
        Tweens.Kill(Shields);
        Shields.Object.IsActive = true;
        Shields.Object.LocalScale = Vector3.One;
        ShowShields();
    }

    void ShowShields() =>
        Shields.Label.Text =
            $"{_simulation.Get().LocalPlayer.Shields} / {WorldV3PlayerModel.MaxShields}";
}

using Tolva2.Cloud;
using Tolva2.Match;
using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Shop;
using Tolva2.Ui;

namespace Tolva2.Standard;

/// <summary>
/// Example of an interface element, with its members in the usual order: fields, constructor, events, properties, methods. It
/// greets a player and has a button that opens the shop. Testers can show it from the debug menu.
/// </summary>
[UnusedInGame(
    nameof(ButtonClicked),
    nameof(PositionChanged),
    Reason = "the class is an example to copy for new code"
)]
public sealed class TolvaCodingStandard : Element
{
    const float MoveSeconds = 0.5f;
    const float SecondsToDarken = 2;

    readonly CachedService<ITimeController> _clock = new();
    readonly CachedService<ZoneManager> _zones = new();
    readonly CachedService<SimpleManagerService> _manager = new();

    readonly Label _title;
    readonly Image _ground;

    public TolvaCodingStandard(UiKit kit, SimpleDataStructure data)
        : base(data.Name)
    {
        Counter = data.Value;
        Add(_ground = kit.Icon(BackgroundPicture, 300));
        Add(_title = kit.PlainText("", TextStyles.Headline, 700).On(ElementLayout.Middle, y: 200));
        Add(kit.Button("Shop", Palette.Amber, OnButtonClicked).On(ElementLayout.Middle, y: -230));
        Initialize();
    }

    public event Action? ButtonClicked;

    /// <summary>Raised with the new position when the element starts to move there.</summary>
    public event Action<Vector2>? PositionChanged;

    public int Counter { get; private set; }

    public string TitleText => _title.Text;

    /// <summary>Whether the greeting is shown. False if there is no <see cref="ProfileController"/> to get a name from.</summary>
    public bool IsInitialized { get; private set; }

    public void SetPosition(Vector2 position)
    {
        _ = this.GlideTo(position, MoveSeconds);
        Safely.Raise(PositionChanged, position);
    }

    /// <summary>Subscribes to an event here, because <see cref="OnDestroyed"/> runs only if this method was called.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        if (IsInitialized)
            _manager.Get().ValueChanged += OnValueChanged;
    }

    protected override void OnUpdate()
    {
        if (_clock.Get().LocalNow.Second % 2 == 0)
            Counter++;
        // The picture gets darker for 2 seconds, and then brighter for 2 seconds.
        var light = MathF.Abs(Clock.UnscaledTime % (2 * SecondsToDarken) / SecondsToDarken - 1);
        _ground.Tint = new(light, light, light);
    }

    protected override void OnDestroyed()
    {
        if (_manager.TryGet() is { } manager)
            manager.ValueChanged -= OnValueChanged;
        base.OnDestroyed();
    }

    /// <summary>Shows the greeting. If it has no name to greet, logs an error, and the game continues.</summary>
    void Initialize()
    {
        if (ServiceController.TryGet<ProfileController>() is not { } profiles)
        {
            Log.Error($"{Name} knows nobody to greet");
            return;
        }
        _title.Text = $"Hello {profiles.GetRandomName()}";
        IsInitialized = true;
    }

    void OnValueChanged() => _ = this.PunchScale(0.1f, 0.3f).On(TimeSource.Unscaled);

    void OnButtonClicked()
    {
        var opponents = _zones.Get().Players.Count(player => !player.IsLocalPlayer);
        TrackingHelper.TrackCustom(
            "sample_clicked",
            new Dictionary<string, object> { ["Value"] = opponents }
        );
        Safely.Raise(ButtonClicked);
        ServiceController.Get<ShopNavigationController>().Open(Currency.GE);
    }

    static Picture BackgroundPicture =>
        Picture.GetOrMake("Sample ground", 100, 100, drawing =>
            drawing.Fill(Shape.Circle(50, 50, 50), Colour.White)
        );
}

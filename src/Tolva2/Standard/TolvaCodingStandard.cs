using Tolva2.Cloud;
using Tolva2.Match;
using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Shop;
using Tolva2.Ui;

namespace Tolva2.Standard;

/// <summary>
/// How we write a thing on the screen: what it is, what it knows, what others see of it, and what happens, in this order. This one
/// greets somebody and leads to the shop; testers find it in their menu.
/// </summary>
[UnusedInGame(nameof(ButtonClicked), nameof(PositionChanged), Reason = "it is there to be copied")]
public sealed class TolvaCodingStandard : Element
{
    const float MoveSeconds = 0.5f;
    const float SecondsToDarken = 2;

    readonly CachedService<ITimeController> _clock = new();
    readonly CachedService<ZoneManager> _zones = new();
    readonly CachedService<SimpleManagerService> _manager = new();

    Label _title = null!;
    Image _ground = null!;

    public event Action? ButtonClicked;

    /// <summary>With the new place.</summary>
    public event Action<Vector2>? PositionChanged;

    public int Counter { get; private set; }

    public string TitleText => _title.Text;

    /// <summary>Somebody was there to be greeted.</summary>
    public bool IsInitialized { get; private set; }

    public static TolvaCodingStandard Make(UiKit kit, SimpleDataStructure data)
    {
        var sample = New<TolvaCodingStandard>(data.Name);
        sample.Counter = data.Value;
        sample.Add(sample._ground = kit.Icon(BackgroundPicture, 300));
        sample.Add(
            sample._title = kit.PlainText("", TextStyles.Headline, 700)
                .On(ElementLayout.Middle, y: 200)
        );
        sample.Add(
            kit.Button("Shop", Palette.Amber, sample.OnButtonClicked)
                .On(ElementLayout.Middle, y: -230)
        );
        sample.Initialize();
        return sample;
    }

    public void SetPosition(Vector2 position)
    {
        _ = this.GlideTo(position, MoveSeconds);
        Safely.Raise(PositionChanged, position);
    }

    protected override void OnUpdate()
    {
        if (_clock.TryGet()?.LocalNow.Second % 2 == 0)
            Counter++;
        // There and back again.
        var light = MathF.Abs(Clock.UnscaledTime % (2 * SecondsToDarken) / SecondsToDarken - 1);
        _ground.Tint = new(light, light, light);
    }

    protected override void OnDestroyed()
    {
        if (_manager.TryGet() is { } manager)
            manager.ValueChanged -= OnValueChanged;
        base.OnDestroyed();
    }

    /// <summary>What goes wrong is said once, with what it concerns, and the game goes on.</summary>
    void Initialize()
    {
        if (ServiceController.TryGet<ProfileController>() is not { } profiles)
        {
            Log.Error($"{Name} knows nobody to greet");
            return;
        }
        _title.Text = $"Hello {profiles.GetRandomName()}";
        _manager.Get().ValueChanged += OnValueChanged;
        IsInitialized = true;
    }

    void OnValueChanged() => _ = this.PunchScale(0.1f, 0.3f).On(TimeSource.Unscaled);

    void OnButtonClicked()
    {
        var opponents = _zones.TryGet()?.Players.Count(player => !player.IsLocalPlayer) ?? 0;
        TrackingHelper.TrackCustom(
            "sample_clicked",
            new Dictionary<string, object> { ["Value"] = opponents }
        );
        Safely.Raise(ButtonClicked);
        ServiceController.TryGet<ShopNavigationController>()?.Open(Currency.GE);
    }

    static Picture BackgroundPicture =>
        Picture.GetOrMake("Sample ground", 100, 100, drawing =>
            drawing.Fill(Shape.Circle(50, 50, 50), Colour.White)
        );
}

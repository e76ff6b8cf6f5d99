using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>HUD counter for the player's coins, including those earned in the current match.</summary>
public sealed class GameplayCurrencyView : Activable
{
    const float CountSeconds = 0.5f;

    /// <summary>Smallest gain for which coins fly to the counter.</summary>
    const int MinFlyingGain = 3;
    const int MaxFlyingCoins = 8;

    /// <summary>
    /// How far beside the player's character the coins appear, in canvas units. They must not cover it or its name tag.
    /// </summary>
    const float FlightStartDistance = 350;

    readonly CachedService<GameplayController> _match = new();

    readonly CachedService<MainCameraController> _camera = new();

    readonly Counter _counter;

    public GameplayCurrencyView(UiKit kit)
        : base("Currency")
    {
        _counter = kit.Counter("Coins", Icons.Coin).OnMatchPlate();
        SetSize(_counter.Size);
        Add(_counter);
    }

    public override void Activate()
    {
        var coins = CurrenciesController.GetCurrency(Currency.CO);
        MakeRoomFor(coins);
        _counter.Show(coins);
        _match.Get().OnGameplayCurrencyChanged += OnChanged;
    }

    public override void Deactivate() => _match.Get().OnGameplayCurrencyChanged -= OnChanged;

    protected override void OnCreated()
    {
        base.OnCreated();
        Localization.Changed += FormatNumber;
    }

    protected override void OnDestroyed()
    {
        Localization.Changed -= FormatNumber;
        base.OnDestroyed();
    }

    void FormatNumber() => _counter.Show(_counter.Value);

    void OnChanged(long earned, long total)
    {
        if (total == _counter.Value)
            return;
        if (total > _counter.Value)
            _counter.Pulse();
        if (total - _counter.Value >= MinFlyingGain)
            FlyCoins((int)Math.Min(total - _counter.Value, MaxFlyingCoins));
        MakeRoomFor(total);
        _counter.CountTo(total, CountSeconds);
    }

    void MakeRoomFor(long coins)
    {
        _counter.FitInMatch(coins);
        SetSize(_counter.Size);
    }

    void FlyCoins(int count)
    {
        if (_match.Get().MainPlayer is not { Object.IsActive: true } player)
            return;
        var from = _camera.Get().Camera.WorldToCanvas(player.Position);
        var side = MathF.Sign(_counter.Icon.CanvasCentre.X - from.X);
        var start = UserInterface.CanvasToWorld(from + new Vector2(side * FlightStartDistance, 0));
        FlyingPictures.SendBurst(Icons.Coin, count, start, _counter.Icon, _ => _counter.Pulse());
    }
}

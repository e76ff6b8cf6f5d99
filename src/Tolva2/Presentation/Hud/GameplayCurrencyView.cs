using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>HUD counter for the player's coins, including those earned in the current match.</summary>
public sealed class GameplayCurrencyView : Activable
{
    const float CountSeconds = 0.5f;

    readonly CachedService<GameplayController> _match = new();

    readonly Counter _counter;

    public GameplayCurrencyView(UiKit kit)
        : base("Currency")
    {
        _counter = kit.Counter("Coins", Icons.Coin, width: 200);
        SetSize(_counter.Size);
        Add(_counter);
    }

    public override void Activate()
    {
        var coins = CurrenciesController.GetCurrency(Currency.CO);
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
        _counter.CountTo(total, CountSeconds);
    }
}

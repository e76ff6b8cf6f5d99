using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>Shows how many prizes of each kind the player has collected in the bonus game.</summary>
public sealed class BonusGamePrizeCounterView : StackPanel
{
    const float CounterWidth = 210;
    const float CounterGlideSeconds = 0.25f;

    readonly CachedService<BonusGameController> _bonusGame = new();
    readonly Dictionary<BonusGamePrizeType, Counter> _counters = [];

    readonly UiKit _kit;

    public BonusGamePrizeCounterView(UiKit kit)
        : base("Picked Up") =>
        (Spacing, LayoutAnimationSeconds, _kit) = (16, CounterGlideSeconds, kit);

    public void Clear()
    {
        foreach (var counter in _counters.Values)
            counter.Object.Destroy();
        _counters.Clear();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _bonusGame.Get().OnPrizeCollected += CollectPrize;
    }

    protected override void OnDisabled()
    {
        if (_bonusGame.TryGet() is { } bonusGame)
            bonusGame.OnPrizeCollected -= CollectPrize;
        base.OnDisabled();
    }

    void CollectPrize(BonusGameSpawnee prize, int amount)
    {
        if (_counters.TryGetValue(prize.Type, out var counter))
            counter.Pulse();
        else
        {
            counter = _kit.Counter($"{prize.Type}", prize.Icon, CounterWidth);
            Add(_counters[prize.Type] = counter);
            counter.PopIn();
        }
        counter.Show(counter.Value + amount);
    }
}

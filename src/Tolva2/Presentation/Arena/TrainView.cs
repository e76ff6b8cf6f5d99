using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>Shows the victims behind their killer. Each new one is greeted by all, from the first to the last.</summary>
public sealed class TrainView : Component
{
    const float BurstDelay = 0.15f;
    const float GreetingDelay = 0.25f;
    const float SecondsBetweenWagons = 0.15f;

    EnemyTrain _train = null!;

    protected override void OnCreated()
    {
        _train = Get<EnemyTrain>()!;
        _train.Added += Add;
    }

    void Add(EnemyTrainData victim)
    {
        var wagon = victim.Wagon!.Add(new WagonView { Victim = victim });
        Call.After(BurstDelay, wagon.Burst, owner: wagon);
        Call.After(GreetingDelay, Greet, owner: this);
    }

    void Greet()
    {
        for (var i = 0; i < _train.Enemies.Count; i++)
            _train.Enemies[i].Wagon.OrNull()?.Get<WagonView>()?.Greet(i * SecondsBetweenWagons);
    }
}

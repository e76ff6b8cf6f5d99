using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>Shows the killed opponents that follow a character as a train. When one is added, all bounce in turn.</summary>
public sealed class EnemyTrainView : Component
{
    const float JoinEffectDelay = 0.15f;
    const float BounceDelay = 0.25f;
    const float SecondsBetweenWagons = 0.15f;

    EnemyTrain _train = null!;

    protected override void OnCreated()
    {
        _train = Get<EnemyTrain>()!;
        _train.Added += Add;
    }

    void Add(EnemyTrainData victim)
    {
        var wagon = victim.Wagon!.Add(new TrainWagonView { Victim = victim });
        DelayedCall.After(JoinEffectDelay, wagon.PlayJoinEffect, owner: wagon);
        DelayedCall.After(BounceDelay, BounceWagons, owner: this);
    }

    void BounceWagons()
    {
        for (var i = 0; i < _train.Enemies.Count; i++)
            _train
                .Enemies[i]
                .Wagon.AliveOrNull()
                ?.Get<TrainWagonView>()
                ?.PlayBounce(i * SecondsBetweenWagons);
    }
}

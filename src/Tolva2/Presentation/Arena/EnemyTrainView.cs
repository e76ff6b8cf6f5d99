using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>Shows the killed opponents that follow a character as a train. When one is added, all bounce in turn.</summary>
public sealed class EnemyTrainView(EnemyTrain train) : Component
{
    const float JoinEffectDelay = 0.15f;
    const float BounceDelay = 0.25f;
    const float SecondsBetweenWagons = 0.15f;

    protected override void OnCreated() => train.Added += Add;

    void Add(EnemyTrainData victim)
    {
        var wagon = victim.Wagon!.Add(new TrainWagonView { Victim = victim });
        DelayedCall.After(JoinEffectDelay, wagon.PlayJoinEffect, owner: wagon);
        DelayedCall.After(BounceDelay, BounceWagons, owner: this);
    }

    void BounceWagons()
    {
        for (var i = 0; i < train.Enemies.Count; i++)
            train
                .Enemies[i]
                .Wagon.AliveOrNull()
                ?.Get<TrainWagonView>()
                ?.PlayBounce(i * SecondsBetweenWagons);
    }
}

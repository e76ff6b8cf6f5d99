namespace Tolva2.Match;

/// <summary>Prefabs for characters, without anything visible. MatchView adds that later.</summary>
static class PlayerTemplates
{
    public static readonly Template Player = MakePlayerTemplate(
        () => new Player(),
        () => new NormalModeAIController(),
        () => new GameplayTrain()
    );

    public static Template MakePlayerTemplate(
        Func<PlayerBase> makePlayer,
        Func<AIController> makeSteeringAI,
        Func<EnemyTrain> makeTrain
    ) =>
        new(() =>
        {
            var thing = new SceneObject("Player")
            {
                Tag = MatchTags.Player,
                Layer = MatchPhysicsLayers.Character,
            };
            thing.Add(new CircleCollider());
            thing.Add(new PhysicsBody());
            thing.Add(makePlayer());
            thing.Add(makeSteeringAI());
            thing.Add(makeTrain());
            return thing;
        });
}

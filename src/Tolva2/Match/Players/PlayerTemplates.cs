namespace Tolva2.Match;

/// <summary>Prefabs for characters, without anything visible. MatchView adds that later.</summary>
static class PlayerTemplates
{
    public static readonly Template Player = MakePlayerTemplate(
        () => new Player(),
        player => new NormalModeAIController(player),
        () => new GameplayTrain()
    );

    public static Template MakePlayerTemplate(
        Func<PlayerBase> makePlayer,
        Func<PlayerBase, AIController> makeSteeringAI,
        Func<EnemyTrain> makeTrain
    ) =>
        new(() =>
        {
            var thing = new SceneObject("Player")
            {
                Tag = MatchTags.Player,
                Layer = MatchPhysicsLayers.Character,
            };
            var player = makePlayer();
            thing.Add(player.BodyCollider);
            thing.Add(player.Body);
            thing.Add(player);
            thing.Add(makeSteeringAI(player));
            thing.Add(makeTrain());
            return thing;
        });
}

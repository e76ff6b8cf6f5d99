namespace Tolva2.Match;

/// <summary>What a character is made of. What it looks like is added by those who show the match.</summary>
static class PlayerTemplates
{
    public static readonly Template Player = DrivenBy(() => new ClassicAIController());

    public static Template DrivenBy(Func<AIController> makeDriver) =>
        new(() =>
        {
            var thing = new SceneObject("Player") { Tag = "Player", Layer = MatchLayers.Character };
            thing.Add(new CircleCollider());
            thing.Add(new Body());
            thing.Add(new Player());
            thing.Add(makeDriver());
            thing.Add(new GameplayTrain());
            return thing;
        });
}

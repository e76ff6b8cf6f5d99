using Tolva2.Geometry;

namespace Tolva2.Match;

/// <summary>What a character and its land are made of. What they look like is added by those who show the match.</summary>
static class PlayerTemplates
{
    public static readonly Template Player = new(() =>
    {
        var thing = new SceneObject("Player") { Tag = "Player", Layer = MatchLayers.Character };
        thing.Add(new CircleCollider());
        thing.Add(new Body());
        thing.Add(new Player());
        thing.Add(new AIController());
        thing.Add(new GameplayTrain());
        return thing;
    });

    public static readonly Template Zone = new(() =>
    {
        var thing = new SceneObject("Zone") { Tag = "Zone", Layer = MatchLayers.Zone };
        thing.Add(new OutlineCollider());
        thing.Add(new Zone());
        return thing;
    });
}

namespace Tolva2.World;

/// <summary>One object for each player of the world, by its id.</summary>
public sealed class WorldPlayerReferenceModel
{
    readonly Dictionary<int, WorldV3PlayerModel> _players = [];

    /// <summary>The player who was first given under this id.</summary>
    public WorldV3PlayerModel AddOrGetPlayer(WorldV3PlayerModel player)
    {
        _players.TryAdd(player.Id, player);
        return _players[player.Id];
    }
}

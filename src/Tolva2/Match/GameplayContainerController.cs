namespace Tolva2.Match;

/// <summary>Keeps what a match creates under named parents, so that it can be found and destroyed together.</summary>
public sealed class GameplayContainerController : Component, IService
{
    public enum ContainerEnum
    {
        Gameplay = 0,
        Players = 1,
        Player = 2,
        Level = 3,
        PooledItems = 4,
        Train = 5,
    }

    readonly Dictionary<(ContainerEnum, int), SceneObject> _containers = [];

    /// <summary>The parent for this kind of thing, created when it is first asked for.</summary>
    public SceneObject GetContainer(ContainerEnum kind, int id = 0)
    {
        if (_containers.TryGetValue((kind, id), out var known))
            return known;
        if (kind == ContainerEnum.Gameplay)
            return _containers[(kind, id)] = Object;
        var parent = kind == ContainerEnum.Player ? ContainerEnum.Players : ContainerEnum.Gameplay;
        var name = id == 0 ? $"{kind} Container" : $"{kind}_{id} Container";
        return _containers[(kind, id)] = new(name, GetContainer(parent));
    }

    public bool DestroyContainer(ContainerEnum kind, int id = 0)
    {
        if (!_containers.Remove((kind, id), out var container))
            return false;
        container.Destroy();
        return true;
    }
}

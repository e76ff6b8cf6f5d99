namespace Tolva2.Match;

/// <summary>Groups the objects of a match under parent objects, so that they can be found and destroyed together.</summary>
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

    /// <summary>Returns the parent for objects of this kind and ID. Creates it at the first call.</summary>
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

namespace Tolva2.Match;

/// <summary>Keeps what belongs together in a match under one object, to find and to destroy it.</summary>
[StandIn("the match")]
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

    public bool DestroyContainer(ContainerEnum containerEnum, int id) => false;

    public void OnServiceInitialize() { }
}

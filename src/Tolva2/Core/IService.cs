namespace Tolva2.Core;

/// <summary>Something that lives longer than a screen and is found through <see cref="ServiceController"/>.</summary>
public interface IService
{
    /// <summary>Called once, when all services of the same controller are registered.</summary>
    void OnServiceInitialize();
}

/// <summary>Stands in for the service of another type and chooses it anew at each question.</summary>
public interface IServiceProvider : IService
{
    /// <summary>The type under which the provided service is found.</summary>
    Type BindingType { get; }

    /// <summary>When true, the provider itself initialises what it provides.</summary>
    bool IsLazy { get; }

    IService? Get();
}

public abstract class AbstractServiceProvider : IServiceProvider
{
    public abstract Type BindingType { get; }

    public virtual bool IsLazy => true;

    public abstract IService? Get();

    public virtual void OnServiceInitialize() { }
}

public enum ServiceControllerIds
{
    ProjectPreloader = 0,
    ProjectMain = 1,
    SceneMain_Legacy = 2,
    SceneTeamBattle = 3,
    SceneSuperGoal = 4,
    SceneMain = 5,
    SceneUI = 6,
    SceneGameplay = 7,
    SceneBattleRoyale = 8,
    SceneWorld = 9,
    SceneJourney = 10,
    Bootstrap = 11,
}

public enum ServiceLayers
{
    /// <summary>Lives for the whole run.</summary>
    Project = 0,

    /// <summary>Lives with its scene.</summary>
    Scene = 1,
}

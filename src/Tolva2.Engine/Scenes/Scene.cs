namespace Tolva2.Engine;

/// <summary>A set of root objects that come and go together.</summary>
public sealed class Scene(string name)
{
    internal readonly List<SceneObject> RootList = [];

    public string Name => name;

    public IReadOnlyList<SceneObject> RootObjects => RootList;

    public override string ToString() => name;
}

/// <summary>A scene on its way. It is ready without being there; activation puts its objects into the game.</summary>
public sealed class SceneLoad : Awaitable
{
    readonly long _readyFrame = Clock.FrameNumber + 1;
    readonly Action<SceneLoad> _activate;

    internal SceneLoad(Action<SceneLoad> activate) => _activate = activate;

    /// <summary>From 0 to 1; 0.9 means that only the activation is missing.</summary>
    public float Progress =>
        Scene is not null ? 1
        : IsReady ? 0.9f
        : 0;

    public bool IsReady => Clock.FrameNumber >= _readyFrame;

    public Scene? Scene { get; internal set; }

    public override bool IsOver => IsReady;

    /// <summary>Puts the objects of the scene into the game; their created hooks run inside the call.</summary>
    public async Task<Scene> Activate()
    {
        if (!IsReady)
            await this;
        if (Scene is null)
            _activate(this);
        return Scene!;
    }
}

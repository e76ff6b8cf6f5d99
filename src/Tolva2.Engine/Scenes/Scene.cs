namespace Tolva2.Engine;

/// <summary>A group of root objects that are loaded and unloaded together.</summary>
public sealed class Scene(string name)
{
    internal readonly List<SceneObject> RootList = [];

    public string Name => name;

    public IReadOnlyList<SceneObject> RootObjects => RootList;

    public override string ToString() => name;
}

/// <summary>
/// A scene that is being loaded. Await this to wait until it is ready. Its objects do not exist before <see cref="Activate"/> is
/// called.
/// </summary>
public sealed class SceneLoad : Awaitable
{
    readonly long _readyFrame = Clock.FrameNumber + 1;
    readonly Action<SceneLoad> _activate;

    internal SceneLoad(Action<SceneLoad> activate) => _activate = activate;

    public bool IsReady => Clock.FrameNumber >= _readyFrame;

    public Scene? Scene { get; internal set; }

    public override bool IsOver => IsReady;

    /// <summary>Creates the objects of the scene, after waiting until it is ready. Returns the scene.</summary>
    public async Task<Scene> Activate()
    {
        if (!IsReady)
            await this;
        if (Scene is null)
            _activate(this);
        return Scene!;
    }
}

namespace Tolva2.Engine;

/// <summary>The scenes that the game knows by name, and those that are there.</summary>
public static class Scenes
{
    static readonly Dictionary<string, Action> Builders = [];
    static readonly List<Scene> LoadedList = [];

    static Scene _persistentScene = new("Surviving");
    static Scene? _active;

    public static IReadOnlyList<Scene> LoadedScenes => LoadedList;

    /// <summary>The scene that receives new root objects.</summary>
    public static Scene Active
    {
        get => _active ??= Create("Untitled");
        set => _active = value;
    }

    /// <summary>Objects that outlive every scene.</summary>
    public static IReadOnlyList<SceneObject> PersistentObjects => _persistentScene.RootObjects;

    /// <summary>Teaches the game how a scene is put together.</summary>
    public static void Register(string name, Action build) => Builders[name] = build;

    public static bool IsRegistered(string name) => Builders.ContainsKey(name);

    public static Scene? Find(string name) => LoadedList.Find(scene => scene.Name == name);

    public static Scene Create(string name)
    {
        var scene = new Scene(name);
        LoadedList.Add(scene);
        return scene;
    }

    /// <summary>Begins to load a scene beside those that are there; it waits to be activated.</summary>
    public static SceneLoad Load(string name)
    {
        if (!IsRegistered(name))
            throw new ArgumentException($"There is no scene '{name}'", nameof(name));
        return new(load => load.Scene = Build(name));
    }

    /// <summary>Loads a scene and puts it in the place of all others. Surviving objects stay.</summary>
    public static async Task<Scene> SwitchTo(string name)
    {
        var load = Load(name);
        await load;
        foreach (var scene in LoadedList.ToArray())
            Remove(scene);
        return Active = await load.Activate();
    }

    /// <summary>Destroys everything in the scene and answers when it was taken down.</summary>
    public static async Task Unload(Scene scene)
    {
        Remove(scene);
        await Wait.NextFrame;
    }

    /// <summary>Lets a root object outlive the loads of scenes.</summary>
    public static void MakePersistent(SceneObject root)
    {
        root.SetParent(null);
        Move(root, _persistentScene);
    }

    public static void Move(SceneObject root, Scene to)
    {
        root.Scene?.RootList.Remove(root);
        root.Scene = to;
        to.RootList.Add(root);
    }

    /// <summary>Every component of this kind in the game, scene by scene in tree order.</summary>
    public static List<T> FindComponents<T>(bool includeInactive = false)
        where T : class
    {
        var found = new List<T>();
        foreach (var root in GetAllRootObjects())
            root.GetAll(found, includeInactive);
        return found;
    }

    public static T? FindComponent<T>(bool includeInactive = false)
        where T : class
    {
        foreach (var root in GetAllRootObjects())
            if (root.GetInChildren<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    /// <summary>The roots of every scene, then the surviving ones.</summary>
    public static IEnumerable<SceneObject> GetAllRootObjects()
    {
        foreach (var scene in LoadedList)
        foreach (var root in scene.RootList)
            yield return root;
        foreach (var root in _persistentScene.RootList)
            yield return root;
    }

    internal static void AddToActiveScene(SceneObject root)
    {
        root.Scene = Active;
        root.Scene.RootList.Add(root);
    }

    internal static void DestroyEverything()
    {
        foreach (var root in GetAllRootObjects().ToArray())
            root.Destroy();
        Lifecycle.CleanUpDestroyedObjects();
    }

    internal static void Reset()
    {
        Builders.Clear();
        LoadedList.Clear();
        _persistentScene = new("Surviving");
        _active = null;
    }

    static Scene Build(string name)
    {
        var before = _active;
        var scene = _active = Create(name);
        Lifecycle.HoldActivation();
        try
        {
            Builders[name]();
        }
        finally
        {
            _active = before ?? scene;
            Lifecycle.Release();
        }
        return scene;
    }

    static void Remove(Scene scene)
    {
        if (!LoadedList.Remove(scene))
            return;
        foreach (var root in scene.RootList.ToArray())
            root.Destroy();
        if (_active == scene)
            _active = LoadedList.FirstOrDefault();
    }
}

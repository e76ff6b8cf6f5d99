namespace Tolva2.Engine;

/// <summary>Loads and unloads scenes, and finds objects in all loaded ones.</summary>
public static class Scenes
{
    static readonly Dictionary<string, Action> Builders = [];
    static readonly List<Scene> LoadedList = [];

    static Scene _persistentScene = new("Surviving");
    static Scene? _active;

    public static IReadOnlyList<Scene> LoadedScenes => LoadedList;

    /// <summary>The scene to which new root objects are added.</summary>
    public static Scene Active
    {
        get => _active ??= Create("Untitled");
        set => _active = value;
    }

    /// <summary>Root objects that belong to no scene, so that they stay when scenes are unloaded.</summary>
    public static IReadOnlyList<SceneObject> PersistentObjects => _persistentScene.RootObjects;

    /// <summary>Adds a scene that can be loaded by its name. The callback creates the scene's objects.</summary>
    public static void Register(string name, Action build) => Builders[name] = build;

    public static bool IsRegistered(string name) => Builders.ContainsKey(name);

    public static Scene? Find(string name) => LoadedList.Find(scene => scene.Name == name);

    public static Scene Create(string name)
    {
        var scene = new Scene(name);
        LoadedList.Add(scene);
        return scene;
    }

    /// <summary>Starts to load another scene. Its objects are created by <see cref="SceneLoad.Activate"/>.</summary>
    public static SceneLoad Load(string name)
    {
        if (!IsRegistered(name))
            throw new ArgumentException($"There is no scene '{name}'", nameof(name));
        return new(load => load.Scene = Build(name));
    }

    /// <summary>Loads a scene and unloads all others. <see cref="PersistentObjects"/> stay.</summary>
    public static async Task<Scene> SwitchTo(string name)
    {
        var load = Load(name);
        await load;
        foreach (var scene in LoadedList.ToArray())
            Remove(scene);
        return Active = await load.Activate();
    }

    /// <summary>Destroys all objects of the scene. The task ends in the next frame, when they are gone.</summary>
    public static async Task Unload(Scene scene)
    {
        Remove(scene);
        await Wait.NextFrame;
    }

    /// <summary>Makes an object independent of its scene, so that it stays when scenes are unloaded.</summary>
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

    /// <summary>Returns all components of a type, in all scenes and below the <see cref="PersistentObjects"/>.</summary>
    public static List<T> FindComponents<T>(bool includeInactive = false)
        where T : class
    {
        var found = new List<T>();
        foreach (var root in GetAllRootObjects())
            root.GetAll(found, includeInactive);
        return found;
    }

    public static T? FindComponent<T>()
        where T : class
    {
        foreach (var root in GetAllRootObjects())
            if (root.GetInChildren<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Returns the root objects of all scenes, then the <see cref="PersistentObjects"/>.</summary>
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
            Lifecycle.ReleaseActivation();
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

namespace Tolva2.Core;

/// <summary>Writes the preferences to disk at most once per frame, after all other code has run.</summary>
public static class PreferencesSaver
{
    static bool _isDirty;

    public static void Save() => _isDirty = true;

    public static void TrySave()
    {
        if (!_isDirty)
            return;
        _isDirty = false;
        Preferences.Save();
    }

    /// <summary>Makes the game call <see cref="TrySave"/> at the end of each frame. Further calls change nothing.</summary>
    public static void RegisterForUpdate()
    {
        GameLoop.RemoveAfterFrameAction(TrySave);
        GameLoop.AddAfterFrameAction(TrySave);
    }
}

namespace Tolva2.Core;

/// <summary>Has the preferences written at most once a frame, after everything else.</summary>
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

    /// <summary>Installs the step at the end of each frame; once.</summary>
    public static void RegisterForUpdate()
    {
        GameLoop.RemoveAfterFrameAction(TrySave);
        GameLoop.AddAfterFrameAction(TrySave);
    }
}

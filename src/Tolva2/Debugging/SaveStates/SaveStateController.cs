namespace Tolva2.Debugging;

/// <summary>
/// Lets testers switch to sample progress and back to their own. Their own progress is saved before anything changes, and kept
/// until it is completely restored.
/// </summary>
public sealed class SaveStateController : IService, IDebuggable
{
    const string CurrentKey = "SaveState_Current";
    const string ProgressBackupKey = "SaveState_NoneState";

    readonly OrderedDictionary<string, ISaveStateDelegate> _delegates = new()
    {
        [nameof(AnalyticsSaveStateController)] = new AnalyticsSaveStateController(),
    };

    /// <summary>Whether the game must be restarted to load all of the new progress.</summary>
    bool _needsRestart;

    public static SaveStateIds CurrentSaveState
    {
        get =>
            Enum.TryParse<SaveStateIds>(
                TolvaStorage.GetString(CurrentKey),
                ignoreCase: true,
                out var id
            ) && Enum.IsDefined(id)
                ? id
                : SaveStateIds.None;
        private set => TolvaStorage.SetString(CurrentKey, $"{value}");
    }

    public void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "Save State");

    /// <summary>Adds a part of the game whose progress can be replaced. An earlier one with the same id is removed.</summary>
    public void AddDelegate(string id, ISaveStateDelegate participant) =>
        _delegates[id] = participant;

    /// <summary>
    /// Switches the whole game to other progress. Returns false if that fails or the progress is already in use.
    /// </summary>
    public bool ApplySaveState(SaveStateIds id)
    {
        var before = CurrentSaveState;
        if (id == before || (before == SaveStateIds.None && !TryBackUpProgress()))
            return false;
        if (id == SaveStateIds.None)
        {
            if (!TryRestoreProgress())
                return false;
        }
        else
            foreach (var (name, participant) in _delegates)
                Safely.Run(() => participant.ApplySaveState(id), $"The progress {id} of {name}");
        CurrentSaveState = id;
        _needsRestart = true;
        Preferences.SaveAndWait();
        return true;
    }

    /// <summary>Makes the current progress the tester's own. Their former progress is lost.</summary>
    public bool KeepCurrentProgress() => TryBackUpProgress() && ApplySaveState(SaveStateIds.None);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.EnumField(
            "Active Save State: ",
            CurrentSaveState,
            id => ApplySaveState(id),
            () => CurrentSaveState,
            isMultiline: true
        );
        group.StoplightField(
            "savestate stoplight",
            () => _needsRestart ? StoplightState.YellowLight : StoplightState.GreenLight,
            () => ("No changes made", "Restart Device", "")
        );
        group.ButtonField(
            "Apply to None",
            () => KeepCurrentProgress(),
            isEnabled: () => CurrentSaveState != SaveStateIds.None
        );
    }

    bool TryBackUpProgress()
    {
        try
        {
            var progress = _delegates
                .Values.SelectMany(participant => participant.BuildCurrentSaveState())
                .ToDictionary();
            TolvaStorage.SetString(ProgressBackupKey, Json.Serialize(progress));
        }
        catch (Exception e)
        {
            Log.Error("The player's own progress cannot be kept, so it stays", e);
            return false;
        }
        if (Preferences.SaveAndWait())
            return true;
        Log.Error("The disk does not take the player's own progress, so that stays");
        return false;
    }

    bool TryRestoreProgress()
    {
        var text = TolvaStorage.GetString(ProgressBackupKey);
        if (!Json.TryParse<Dictionary<string, object>>(text, out var progress))
        {
            Log.Error($"The player's own progress cannot be read: {text}");
            return false;
        }
        foreach (var (name, participant) in _delegates)
            try
            {
                participant.ResetToValue(progress);
            }
            catch (Exception e)
            {
                Log.Error($"The own progress of {name} cannot be brought back", e);
                return false;
            }
        TolvaStorage.SetString(ProgressBackupKey, "");
        return true;
    }
}

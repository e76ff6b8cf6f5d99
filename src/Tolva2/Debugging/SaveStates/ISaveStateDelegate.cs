namespace Tolva2.Debugging;

/// <summary>Sample progress to which testers can switch, from a new player to one who has reached everything.</summary>
public enum SaveStateIds
{
    /// <summary>The tester's own progress.</summary>
    None = 0,
    FreshInstall = 1,
    Onboarded = 2,
    MediumProgression = 3,
    AdvancedProgression = 4,
    CompletedProgression = 5,
    CompletedWithGoldenShield = 6,
}

/// <summary>A part of the game whose progress testers can replace.</summary>
public interface ISaveStateDelegate
{
    /// <summary>Replaces the current progress with sample progress.</summary>
    void ApplySaveState(SaveStateIds id);

    /// <summary>Returns the current progress as keys and values. No other part of the game may use the same keys.</summary>
    IEnumerable<KeyValuePair<string, object>> BuildCurrentSaveState();

    /// <summary>
    /// Restores the progress that <see cref="BuildCurrentSaveState"/> returned. Numbers may have another type now, because the
    /// values were saved as JSON.
    /// </summary>
    void ResetToValue(IReadOnlyDictionary<string, object> state);
}

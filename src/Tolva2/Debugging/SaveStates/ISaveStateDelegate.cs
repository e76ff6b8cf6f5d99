namespace Tolva2.Debugging;

/// <summary>How far a player has come.</summary>
public enum SaveStateIds
{
    /// <summary>What the player reached himself.</summary>
    None = 0,
    FreshInstall = 1,
    Onboarded = 2,
    MediumProgression = 3,
    AdvancedProgression = 4,
    CompletedProgression = 5,
    CompletedWithGoldenShield = 6,
}

/// <summary>A part of the game that holds some of the player's progress.</summary>
public interface ISaveStateDelegate
{
    /// <summary>Puts the progress that is usual for such a player in the place of the present one.</summary>
    void ApplySaveState(SaveStateIds id);

    /// <summary>The present progress, under names that nobody else uses.</summary>
    IEnumerable<KeyValuePair<string, object>> BuildCurrentSaveState();

    /// <summary>Goes back to what was built once. Numbers may come back as other types of numbers.</summary>
    void ResetToValue(IReadOnlyDictionary<string, object> state);
}

using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Sdk;

namespace Tolva2.Missions;

/// <summary>
/// The player's progress in one mission. Some missions must be completed within a period such as one match (see
/// <see cref="MissionScopes"/>). Their progress is lost if the period ends before the mission is completed.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class MissionProgress
{
    /// <summary>Factor by which seconds and percentages are multiplied, so that fractions can be counted as integers.</summary>
    internal const int Precision = 10_000;

    [JsonProperty("_c")]
    int _current;

    [JsonProperty("_t")]
    int _target;

    [JsonProperty("_bP")]
    int _bufferedProgress;

    public MissionModel Mission { get; protected set; } = null!;

    public int TargetActual
    {
        get => _target;
        protected set => _target = value;
    }

    /// <summary>The progress that the player can no longer lose.</summary>
    public int CurrentActual => ToUnitsUpToTarget(_current);

    public int CurrentActualWithBufferedProgress => ToUnitsUpToTarget(_current + _bufferedProgress);

    public float ProgressActual => (float)CurrentActual / _target;

    public float ProgressActualWithBufferedProgress =>
        (float)CurrentActualWithBufferedProgress / _target;

    public bool IsCompleted => CurrentActualWithBufferedProgress >= _target;

    /// <summary>The progress that the player sees. A mission that must be completed within a period shows only 0 or 1.</summary>
    public int CurrentVisual =>
        KeepsPartialProgress ? CurrentActual
        : IsCompleted ? 1
        : 0;

    public int TargetVisual => KeepsPartialProgress ? _target : 1;

    public float ProgressVisual => (float)CurrentVisual / TargetVisual;

    /// <summary>Returns the task in the player's language, for example "Knock out 7 rivals".</summary>
    public virtual string GetDescription()
    {
        LocalizationParametersController.SetParameter(
            Mission.DescriptionParameterKey,
            _target.ToString("N0", Localization.NumberFormat)
        );
        return LocalizationManager.GetTranslation($"WeeklyMissions/{Mission.DescriptionKey}");
    }

    bool KeepsPartialProgress => Mission.Scope == MissionScopes.Default;

    /// <summary>Returns whether the mission counts progress that was made with this character, or for it.</summary>
    /// <param name="character">
    /// The character that the player uses, or to which a card belongs. Null for a skin that is no hero.
    /// </param>
    protected internal virtual bool CountsProgressOf(CharacterModel? character) => true;

    /// <summary>Adds progress, which can still be lost. Returns whether this has completed the mission.</summary>
    internal bool AddBufferedProgress(int progress)
    {
        if (IsCompleted)
            return false;
        _bufferedProgress += progress;
        if (!KeepsPartialProgress && !IsCompleted)
            return false;
        _current += _bufferedProgress;
        _bufferedProgress = 0;
        OnProgressCommitted();
        return IsCompleted;
    }

    /// <summary>Discards progress that can still be lost, if the given period has ended. A match also ends its loops.</summary>
    internal void ClearScopeBuffer(MissionScopes scope)
    {
        if (
            Mission.Scope == scope
            || (scope == MissionScopes.Game && Mission.Scope == MissionScopes.Loop)
        )
            _bufferedProgress = 0;
    }

    internal void SetCompleted()
    {
        Resume(_target);
        OnProgressCommitted();
    }

    /// <summary>Called when the player has made progress that cannot be lost, so that subclasses can save it.</summary>
    protected virtual void OnProgressCommitted() { }

    /// <summary>Restores saved progress, given in whole units.</summary>
    protected void Resume(int units) =>
        (_current, _bufferedProgress) = (Mission.RepresentsFloat ? units * Precision : units, 0);

    /// <summary>Converts progress with the factor <see cref="Precision"/> to whole units, rounded by default.</summary>
    protected virtual int FixedPointToUnits(int fixedPointValue) =>
        Maths.Round(fixedPointValue / (float)Precision);

    int ToUnitsUpToTarget(int progress) =>
        Math.Min(_target, Mission.RepresentsFloat ? FixedPointToUnits(progress) : progress);
}

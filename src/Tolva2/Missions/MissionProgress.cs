using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Sdk;

namespace Tolva2.Missions;

/// <summary>
/// How far the player has come with a mission. Within a scope, progress is only lent: it stays when the mission is done, and is
/// void when the scope ends first.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class MissionProgress
{
    /// <summary>Parts of a unit in which fractions are counted.</summary>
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

    /// <summary>What cannot be lost any more.</summary>
    public int CurrentActual => ToUnitsUpToTarget(_current);

    public int CurrentActualWithBufferedProgress => ToUnitsUpToTarget(_current + _bufferedProgress);

    public float ProgressActual => (float)CurrentActual / _target;

    public float ProgressActualWithBufferedProgress =>
        (float)CurrentActualWithBufferedProgress / _target;

    public bool IsCompleted => CurrentActualWithBufferedProgress >= _target;

    /// <summary>What must be done in one go is shown as one thing that is done or not.</summary>
    public int CurrentVisual =>
        KeepsPartialProgress ? CurrentActual
        : IsCompleted ? 1
        : 0;

    public int TargetVisual => KeepsPartialProgress ? _target : 1;

    public float ProgressVisual => (float)CurrentVisual / TargetVisual;

    /// <summary>Such as "Knock out 7 rivals".</summary>
    public virtual string GetDescription()
    {
        LocalizationParametersController.SetParameter(
            Mission.DescriptionParameterKey,
            _target.ToString("N0", Localization.NumberFormat)
        );
        return LocalizationManager.GetTranslation($"WeeklyMissions/{Mission.DescriptionKey}");
    }

    bool KeepsPartialProgress => Mission.Scope == MissionScopes.Default;

    /// <summary>Whether a deed counts for this mission.</summary>
    /// <param name="character">Who did it, or whom it was done for; none where the player wears a classic skin.</param>
    protected internal virtual bool CountsProgressOf(CharacterModel? character) => true;

    /// <summary>Answers whether this has completed the mission.</summary>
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

    /// <summary>With a match, its loops end too.</summary>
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

    /// <summary>What was counted cannot be lost any more, also by whoever stores it.</summary>
    protected virtual void OnProgressCommitted() { }

    /// <summary>Goes on from a whole number that was kept.</summary>
    protected void Resume(int units) =>
        (_current, _bufferedProgress) = (Mission.RepresentsFloat ? units * Precision : units, 0);

    /// <summary>How many units so many parts make: the nearest number, unless only whole ones count.</summary>
    protected virtual int FixedPointToUnits(int fixedPointValue) =>
        Maths.Round(fixedPointValue / (float)Precision);

    int ToUnitsUpToTarget(int progress) =>
        Math.Min(_target, Mission.RepresentsFloat ? FixedPointToUnits(progress) : progress);
}

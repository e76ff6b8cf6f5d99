namespace Tolva2.Match;

/// <summary>
/// How fast a character runs and turns. Whatever changes that for a while adds a pair of factors, keeps its id and takes it
/// away again; all factors are multiplied.
/// </summary>
public sealed class PlayerSpeedModel(
    float baseLinearSpeed,
    float baseAngularSpeed,
    float baseSpeedMultiplier = 1
)
{
    /// <summary>What a holder keeps while it has no multiplier.</summary>
    public const int None = -1;

    // Ids belong to one multiplier of one character for the whole run.
    static int _nextId;

    readonly Dictionary<int, Multiplier> _multipliers = [];

    public float BaseLinearSpeed { get; set; } = baseLinearSpeed;

    public float BaseAngularSpeed { get; set; } = baseAngularSpeed;

    public float BaseLinearSpeedMultiplier { get; set; } = baseSpeedMultiplier;

    public float AdditiveLinearSpeed { get; set; }

    static float MaxSpeed => FeatureManager.Configuration.Gameplay.Config.MaximumPlayerSpeed;

    public float GetLinearSpeed()
    {
        var speed = BaseLinearSpeed * BaseLinearSpeedMultiplier + AdditiveLinearSpeed;
        foreach (var multiplier in _multipliers.Values)
            speed *= multiplier.Linear;
        return Math.Clamp(speed, 0, MaxSpeed);
    }

    public float GetAngularSpeed()
    {
        var speed = BaseAngularSpeed;
        foreach (var multiplier in _multipliers.Values)
            speed *= multiplier.Angular;
        return Math.Clamp(speed, 0, MaxSpeed);
    }

    public bool HasMultiplier(int id) => _multipliers.ContainsKey(id);

    public int AddMultiplier(
        float linear,
        float angular,
        float smoothDuration = 0,
        Ease easing = Ease.InOutQuad
    )
    {
        var multiplier = new Multiplier();
        _multipliers[_nextId] = multiplier;
        multiplier.TweenFactorsTo(linear, angular, smoothDuration, easing);
        return _nextId++;
    }

    public void UpdateMultiplier(
        int id,
        float linear,
        float angular,
        float smoothDuration = 0,
        Ease easing = Ease.InOutQuad
    )
    {
        if (!_multipliers.TryGetValue(id, out var multiplier))
        {
            Log.Error($"Invalid id for updating multiplier, id:{id}");
            return;
        }
        multiplier.Change?.Kill();
        if (smoothDuration == 0)
            (multiplier.Linear, multiplier.Angular) = (linear, angular);
        else
            multiplier.TweenFactorsTo(linear, angular, smoothDuration, easing);
    }

    /// <summary>Takes the factors back; a change that is cut short is undone in the time that it had.</summary>
    public void RemoveMultiplier(int id, float smoothDuration = 0, Ease easing = Ease.InOutQuad)
    {
        if (!_multipliers.TryGetValue(id, out var multiplier))
        {
            Log.Error($"Invalid id for removing multiplier, id:{id}");
            return;
        }
        if (smoothDuration != 0 && multiplier.Change is { IsOver: false } running)
            smoothDuration = running.Elapsed;
        multiplier.Change?.Kill();
        if (smoothDuration == 0)
            _multipliers.Remove(id);
        else
            multiplier
                .TweenFactorsTo(1, 1, smoothDuration, easing)
                .OnComplete(() => _multipliers.Remove(id));
    }

    public void Clear()
    {
        foreach (var multiplier in _multipliers.Values)
            multiplier.Change?.Kill();
        _multipliers.Clear();
    }

    sealed class Multiplier
    {
        public float Linear = 1;
        public float Angular = 1;
        public Tween? Change;

        public Tween TweenFactorsTo(float linear, float angular, float seconds, Ease easing) =>
            Change = Tweens
                .To(
                    () => new(Linear, Angular),
                    value => (Linear, Angular) = (value.X, value.Y),
                    new Vector2(linear, angular),
                    seconds
                )
                .Ease(easing);
    }
}

namespace Tolva2.Match;

/// <summary>How fast a character runs and turns. Effects add multipliers and remove them later by their IDs.</summary>
public sealed class PlayerSpeedModel(
    float baseLinearSpeed,
    float baseAngularSpeed,
    float baseSpeedMultiplier = 1
)
{
    /// <summary>ID that means "no multiplier".</summary>
    public const int None = -1;

    // Shared by all characters, so that an ID is never valid for two of them.
    static int _nextId;

    readonly Dictionary<int, Multiplier> _multipliers = [];

    public float BaseLinearSpeed { get; } = baseLinearSpeed;

    public float BaseAngularSpeed { get; } = baseAngularSpeed;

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
        {
            multiplier.Linear = linear;
            multiplier.Angular = angular;
        }
        else
            multiplier.TweenFactorsTo(linear, angular, smoothDuration, easing);
    }

    /// <summary>
    /// Removes a multiplier, gradually if <paramref name="smoothDuration"/> is above 0. If the multiplier is still being eased
    /// in, easing it out takes only as long as that has taken so far.
    /// </summary>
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

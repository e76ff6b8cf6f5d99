namespace Tolva2.Audio;

/// <summary>Lets the pad tremble, as long as the player wants that.</summary>
public sealed class HapticController : IService
{
    const float VibrationStrength = 0.15f;

    readonly Dictionary<HapticGroups, Shake> _shakes = DataFiles.Load<
        Dictionary<HapticGroups, Shake>
    >("haptics.json");
    readonly Dictionary<HapticGroups, double> _nextTimes = [];
    readonly HashSet<HapticGroups> _continuousGroups = [];

    bool _isEnabled;

    public void OnServiceInitialize() => SetEnabled(SettingsDataModel.Instance.IsVibrationActive);

    public void SetEnabled(bool isEnabled)
    {
        _isEnabled = isEnabled;
        if (!isEnabled)
            StopAll();
    }

    public void Play(HapticGroups hapticGroup)
    {
        if (!_isEnabled || !_shakes.TryGetValue(hapticGroup, out var shake))
            return;
        if (Clock.RealTime < _nextTimes.GetValueOrDefault(hapticGroup))
            return;
        _nextTimes[hapticGroup] = Clock.RealTime + shake.Interval;
        if (shake.Seconds > 0)
            Rumble.Pulse(shake.Strength, shake.Seconds);
        else if (_continuousGroups.Add(hapticGroup))
            UpdateContinuousRumble();
    }

    /// <summary>Trembles softly for so many seconds.</summary>
    public void PlayDuration(float duration)
    {
        if (_isEnabled)
            Rumble.Pulse(new(0, VibrationStrength), duration);
    }

    /// <summary>Ends what lasts until it is stopped.</summary>
    public void Stop(HapticGroups hapticGroup)
    {
        if (_continuousGroups.Remove(hapticGroup))
            UpdateContinuousRumble();
    }

    public void StopAll()
    {
        _continuousGroups.Clear();
        Rumble.Stop();
    }

    void UpdateContinuousRumble() =>
        Rumble.SetContinuousStrength(
            _continuousGroups.Aggregate(Vector2.Zero, (sum, group) => sum + _shakes[group].Strength)
        );

    /// <summary>Without a length it lasts until it is stopped.</summary>
    sealed record Shake(float Deep, float Light, float Seconds, float Interval)
    {
        public Vector2 Strength => new(Deep, Light);
    }
}

namespace Tolva2.Audio;

/// <summary>Makes the gamepad vibrate, unless the player has turned that off.</summary>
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

    /// <summary>Vibrates softly for a number of seconds.</summary>
    public void PlayDuration(float duration)
    {
        if (_isEnabled)
            Rumble.Pulse(new(0, VibrationStrength), duration);
    }

    /// <summary>Stops a vibration that has no fixed length, such as the one on another character's land.</summary>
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

    /// <summary>
    /// A vibration from data/haptics.json, with the strengths of the deep and the light motor, and the seconds until it can start
    /// again. With a length of 0 seconds, it lasts until it is stopped.
    /// </summary>
    sealed record Shake(float Deep, float Light, float Seconds, float Interval)
    {
        public Vector2 Strength => new(Deep, Light);
    }
}

namespace Tolva2.JourneyUi;

/// <summary>The globe on which the journey is seen.</summary>
[StandIn("the journey")]
public sealed class JourneyMapView : Component, IService
{
    /// <summary>Every few seconds, while the map shows what is true now.</summary>
    public event Action? UpdateTicked;

    public void SetEnabled(bool isEnabled) => Object.IsActive = isEnabled;

    /// <summary>Whether the hand can turn the globe.</summary>
    public void SetInputEnabled(bool isEnabled) { }

    public void UpdateView(JourneyMapUpdateModel update) => UpdateTicked?.Invoke();

    /// <summary>The character on the map cheers.</summary>
    public void Cheer() { }

    /// <summary>The conquest, what it brought, and the way to the next country.</summary>
    public Task PlayCompletionSequence(JourneyCompletionSequenceModel sequence) =>
        Task.CompletedTask;

    public Task PlayWorldLeagueIntroSequence(JourneyCompletionSequenceModel sequence) =>
        Task.CompletedTask;

    public Task PlayTransitionToNextSequence(JourneyCompletionSequenceModel sequence) =>
        Task.CompletedTask;
}

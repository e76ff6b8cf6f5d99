using Tolva2.Ui;

namespace Tolva2.JourneyUi;

/// <summary>Celebrates so many countries, or the whole world.</summary>
[StandIn("the journey")]
public sealed class JourneyCountriesCompletedView : Element
{
    public static JourneyCountriesCompletedView Make(Kit kit) =>
        New<JourneyCountriesCompletedView>("Countries Completed");

    /// <summary>Ends with the celebration. Whoever asked for it hides the view.</summary>
    public Task Play(JourneyCompletionSequenceModel sequence) => Task.CompletedTask;
}

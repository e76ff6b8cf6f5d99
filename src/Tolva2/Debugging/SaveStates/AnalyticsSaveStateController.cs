using Tolva2.Sdk;

namespace Tolva2.Debugging;

/// <summary>
/// Changes the number of played matches when a tester switches to another progress. Many features unlock after a certain number
/// of matches.
/// </summary>
public sealed class AnalyticsSaveStateController : ISaveStateDelegate
{
    const string MatchesKey = "matchPlayed";

    public void ApplySaveState(SaveStateIds id) =>
        AnalyticsHelper.SetGameCount(
            id switch
            {
                SaveStateIds.Onboarded => 8,
                SaveStateIds.MediumProgression => 21,
                SaveStateIds.AdvancedProgression => 214,
                SaveStateIds.CompletedProgression => 358,
                SaveStateIds.CompletedWithGoldenShield => 370,
                _ => 0,
            }
        );

    public IEnumerable<KeyValuePair<string, object>> BuildCurrentSaveState() =>
        [new(MatchesKey, AnalyticsHelper.GetGameCount())];

    public void ResetToValue(IReadOnlyDictionary<string, object> state)
    {
        if (state.TryGetValue(MatchesKey, out var count))
            AnalyticsHelper.SetGameCount(Convert.ToInt32(count));
    }
}

using Tolva2.Sdk;

namespace Tolva2.Stage;

/// <summary>
/// Does nothing but press Enter, or A on the gamepad, twice a second. The run fails if this gets stuck between two matches, or if
/// it buys anything, because that would be an accident.
/// </summary>
sealed class ButtonMasher(bool usesGamepad)
{
    const float Pause = 0.5f;

    /// <summary>Longest time between two matches, including everything that is shown and claimed there.</summary>
    const float MaxSecondsBetweenMatches = 240;

    readonly KeyNavigator _keyNavigator = new(usesGamepad);
    readonly SortedSet<string> _purchases = [];

    public async Task Play(int matches)
    {
        Autopilot.SetEnabled(isOn: true);
        var played = 0;
        void Count(GameMode mode) => played++;
        EventBus.GameFinishedAllModes += Count;
        ZandorHalvex.EventTracked += RecordPurchase;
        var since = Clock.UnscaledTime;
        while (played < matches || !MonkeyTester.IsOnHomeScreen)
        {
            var press = _keyNavigator.PressConfirm();
            await Wait.Seconds(Pause, TimeSource.Unscaled);
            await press;
            if (!MenuFocus.IsEnabled)
                since = Clock.UnscaledTime;
            if (Clock.UnscaledTime > since + MaxSecondsBetweenMatches)
                throw new StageException(
                    $"No match begins. Stuck on {MonkeyTester.GetOpenViewNames()}, with the focus on {MenuFocus.FocusedElement}"
                );
        }
        EventBus.GameFinishedAllModes -= Count;
        ZandorHalvex.EventTracked -= RecordPurchase;
        if (_purchases.Count > 0)
            throw new StageException(string.Join("\n", _purchases));
    }

    void RecordPurchase(AnalyticsEvent analyticsEvent)
    {
        if (
            analyticsEvent.Properties is ItemTransactionParameters payment
            && (payment.Transaction != "In" || payment.Item == nameof(Currency.RV))
        )
            _purchases.Add(
                $"{MonkeyTester.GetOpenViewNames()}: bought {payment.Placement} for {payment.Units} {payment.Item}, with the focus on {MenuFocus.FocusedElement}"
            );
    }
}

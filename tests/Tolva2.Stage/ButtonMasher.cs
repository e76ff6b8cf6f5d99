using Tolva2.Sdk;

namespace Tolva2.Stage;

/// <summary>
/// Presses Enter, or A, every half second, whatever comes, and nothing else. It must get on all the same, and whatever it pays for was
/// bought by accident.
/// </summary>
sealed class ButtonMasher(bool usesGamepad)
{
    const float Pause = 0.5f;

    /// <summary>From one match to the next, with all that is shown and given in between.</summary>
    const float MaxSecondsBetweenMatches = 240;

    readonly KeyNavigator _keyNavigator = new(usesGamepad);
    readonly SortedSet<string> _purchases = [];

    public async Task Play(int matches)
    {
        Autopilot.Set(isOn: true);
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
                    $"No match follows on {MonkeyTester.GetOpenViewNames()}, with {MenuFocus.FocusedElement} chosen"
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
                $"{MonkeyTester.GetOpenViewNames()}: {payment.Placement} for {payment.Units} {payment.Item}, with {MenuFocus.FocusedElement} chosen"
            );
    }
}

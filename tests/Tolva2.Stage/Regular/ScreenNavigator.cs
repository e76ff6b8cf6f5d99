using Tolva2.ArenaItems;
using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Taps away whatever stands between the player and what is wanted, and takes it along if it pays.</summary>
static class ScreenNavigator
{
    /// <summary>Nothing that can be answered takes longer.</summary>
    const float MaxWaitSeconds = 900;

    /// <summary>From one tap to the next.</summary>
    public const float Pause = 0.5f;

    /// <summary>Pressed for a short break wherever it is offered.</summary>
    static readonly string[] BreakButtons =
    [
        "StartWithFever",
        "StartSize",
        "PourPaint",
        "Multiply",
        "MoreKeys",
        "Free",
    ];

    /// <summary>Pressed otherwise: the first of them that can be reached.</summary>
    static readonly string[] DefaultButtons =
    [
        "CopyInvitation",
        "NoThanks",
        "Collect",
        "OpenChest",
        "NextSkin",
        "Close",
        .. Enumerable.Range(1, 9).Select(number => $"Chest{number}"),
        "Anywhere",
        "LetsGo",
        "CollectAll",
        "PlayWithPowers",
        "Play",
        "Home",
    ];

    /// <summary>Who has little land begins anew instead.</summary>
    const int MinPercentForRevive = 10;

    public static bool TakesRewardedBreaks { get; set; }

    public static bool CanTakeRewardedBreak => TakesRewardedBreaks || ZandorHalvexWrapper.HasTicket;

    static bool CanPayForRevive =>
        Match is { IsWaitingForRevive: true, MainPlayer.ZonePercent: > MinPercentForRevive } match
        && CurrenciesController.CanSpendCurrency(
            RevivePopupController.GetCost(match.TotalReviveCount + 1)
        );

    static GameplayController? Match => ServiceController.TryGet<GameplayController>();

    static UIController? Ui => ServiceController.TryGet<UIController>();

    public static bool IsOnHomeScreen =>
        Ui is { CurrentPopup: null, CurrentScreen: HomeScreenView };

    /// <summary>Answers all that greets at home, but does not run into the next match from there.</summary>
    public static async Task ReturnToHomeScreen()
    {
        do
        {
            await TapButtonsUntil(
                () => IsOnHomeScreen,
                [.. DefaultButtons.Where(name => name != "Play")]
            );
            // The screen slides in, and what greets there needs a moment to come.
            await Wait.Seconds(Pause, TimeSource.Unscaled);
        } while (!IsOnHomeScreen);
    }

    public static Task ClosePopups() => TapButtonsUntil(() => Ui is { CurrentPopup: null });

    public static Task TapButtonsUntil(Func<bool> condition) =>
        TapButtonsUntil(condition, DefaultButtons);

    /// <summary>Answers whatever stands open until then.</summary>
    static async Task TapButtonsUntil(Func<bool> condition, string[] buttonNames)
    {
        var end = Clock.UnscaledTime + MaxWaitSeconds;
        while (!condition())
        {
            if (Clock.UnscaledTime > end)
                throw new StageException($"{Ui?.CurrentScreen} stands for {MaxWaitSeconds} s");
            if (CountryChooser.ChoosableCountries is [var country, ..])
                await CountryChooser.PressCountry(country);
            else if (Ui is { CurrentPopup: not null } or { CurrentScreen: not GameScreenView })
                await PressFirstClickableButton([
                    .. CanPayForRevive ? (string[])["ReviveForGems"] : [],
                    .. CanTakeRewardedBreak ? BreakButtons : [],
                    .. buttonNames,
                ]);
            await Wait.Seconds(Pause, TimeSource.Unscaled);
        }
    }

    /// <summary>Presses the first of these that can be reached, if there is any.</summary>
    public static async Task PressFirstClickableButton(params string[] buttonNames)
    {
        var reachable = SimulatedPointer.GetClickableButtons();
        foreach (var name in buttonNames)
            if (reachable.Find(button => button.Name == name && !button.IsLocked) is { } button)
            {
                await SimulatedPointer.PressAt(button.CanvasCentre);
                return;
            }
    }
}

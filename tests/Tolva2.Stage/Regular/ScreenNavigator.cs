using Tolva2.ArenaItems;
using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Clicks through popups and screens until the player is where they want to be, and takes useful offers.</summary>
static class ScreenNavigator
{
    /// <summary>Longest time that clicking through screens may take. A whole match can be a part of it.</summary>
    const float MaxWaitSeconds = 900;

    /// <summary>Seconds between two clicks.</summary>
    public const float Pause = 0.5f;

    /// <summary>Buttons that give an advantage in return for waiting a few seconds, or for a ticket.</summary>
    static readonly string[] BreakButtons =
    [
        "StartWithFever",
        "StartSize",
        "PourPaint",
        "Multiply",
        "MoreKeys",
        "Free",
        "BuyOffer",
    ];

    /// <summary>Buttons that close a popup or lead on. The first of them that can be clicked is pressed.</summary>
    static readonly string[] DefaultButtons =
    [
        "CopyInvitation",
        "NoThanks",
        "Collect",
        "ExchangeShells",
        "OpenChest",
        "NextSkin",
        "Close",
        .. Enumerable.Range(1, 9).Select(number => $"Chest{number}"),
        "Anywhere",
        "LetsGo",
        "ToHome",
        "CollectAll",
        "PlayWithPowers",
        "Play",
        "Home",
    ];

    /// <summary>With less land than this, the player starts a new match instead of paying to revive.</summary>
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

    /// <summary>Returns to the home screen and closes all popups there, without starting the next match.</summary>
    public static async Task ReturnToHomeScreen()
    {
        do
        {
            await TapButtonsUntil(
                () => IsOnHomeScreen,
                [.. DefaultButtons.Where(name => name != "Play")]
            );
            // The first popup may open a moment after the home screen.
            await Wait.Seconds(Pause, TimeSource.Unscaled);
        } while (!IsOnHomeScreen);
    }

    public static Task ClosePopups() => TapButtonsUntil(() => Ui is { CurrentPopup: null });

    public static Task TapButtonsUntil(Func<bool> condition) =>
        TapButtonsUntil(condition, DefaultButtons);

    /// <summary>Clicks the first of these buttons that is available, again and again, until the condition is true.</summary>
    static async Task TapButtonsUntil(Func<bool> condition, string[] buttonNames)
    {
        var end = Clock.UnscaledTime + MaxWaitSeconds;
        while (!condition())
        {
            if (Clock.UnscaledTime > end)
                throw new StageException($"Stuck on {Ui?.CurrentScreen} for {MaxWaitSeconds} s");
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

    /// <summary>Clicks the first of these buttons that is available. Does nothing if there is none.</summary>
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

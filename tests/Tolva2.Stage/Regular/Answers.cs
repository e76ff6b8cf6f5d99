using Tolva2.ArenaItems;
using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Taps away whatever stands between the player and what is wanted, and takes it along if it pays.</summary>
static class Answers
{
    /// <summary>Nothing that can be answered takes longer.</summary>
    const float LongestMatch = 900;

    /// <summary>From one tap to the next.</summary>
    public const float Pause = 0.5f;

    /// <summary>Pressed for a short break wherever it is offered.</summary>
    static readonly string[] Breaks =
    [
        "StartWithFever",
        "StartSize",
        "PourPaint",
        "Multiply",
        "MoreKeys",
        "Free",
    ];

    /// <summary>Pressed otherwise: the first of them that can be reached.</summary>
    static readonly string[] Usual =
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
    const int PercentWorthALife = 10;

    public static bool TakesBreaks { get; set; }

    public static bool MayTakeBreak => TakesBreaks || ZandorHalvexWrapper.HasTicket;

    static bool CanPayLife =>
        Match is { IsWaitingForRevive: true, MainPlayer.ZonePercent: > PercentWorthALife } match
        && CurrenciesController.CanSpendCurrency(
            RevivePopupController.GetCost(match.TotalReviveCount + 1)
        );

    static GameplayController? Match => ServiceController.TryGet<GameplayController>();

    static UIController? Ui => ServiceController.TryGet<UIController>();

    public static bool IsAtHome => Ui is { CurrentPopup: null, CurrentScreen: HomeScreenView };

    /// <summary>Answers all that greets at home, but does not run into the next match from there.</summary>
    public static async Task ComeHome()
    {
        do
        {
            await AnswerUntil(() => IsAtHome, [.. Usual.Where(name => name != "Play")]);
            // The screen slides in, and what greets there needs a moment to come.
            await Wait.Seconds(Pause, TimeSource.Unscaled);
        } while (!IsAtHome);
    }

    public static Task AnswerPopups() => AnswerUntil(() => Ui is { CurrentPopup: null });

    public static Task AnswerUntil(Func<bool> isSo) => AnswerUntil(isSo, Usual);

    /// <summary>Answers whatever stands open until then.</summary>
    static async Task AnswerUntil(Func<bool> isSo, string[] answers)
    {
        var end = Clock.UnscaledTime + LongestMatch;
        while (!isSo())
        {
            if (Clock.UnscaledTime > end)
                throw new StageException($"{Ui?.CurrentScreen} stands for {LongestMatch} s");
            if (Traveller.Choices is [var country, ..])
                await Traveller.Press(country);
            else if (Ui is { CurrentPopup: not null } or { CurrentScreen: not GameScreenView })
                await Press([
                    .. CanPayLife ? (string[])["ReviveForGems"] : [],
                    .. MayTakeBreak ? Breaks : [],
                    .. answers,
                ]);
            await Wait.Seconds(Pause, TimeSource.Unscaled);
        }
    }

    /// <summary>Presses the first of these that can be reached, if there is any.</summary>
    public static async Task Press(params string[] names)
    {
        var reachable = Pointer.Reachable();
        foreach (var name in names)
            if (reachable.Find(button => button.Name == name && !button.IsLocked) is { } button)
            {
                await Pointer.Press(button.CanvasCentre);
                return;
            }
    }
}

using Tolva2.Calendar;
using Tolva2.Debugging;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Skins;

namespace Tolva2.Events;

/// <summary>
/// Controls an event in which the player races against five made-up opponents for the most kills over some days. The first three
/// win a prize, which the player receives as soon as their rank is final. The race ends when they have seen the result.
/// </summary>
public sealed class KillToWinController : HomeScreenEventController
{
    const string ActiveKey = "KILL_TO_WIN_ACTIVE";
    const string InstanceKey = "KILL_TO_WIN_CURRENT_INSTANCE";
    const string LastEndedKey = "KILL_TO_WIN_LAST_ENDED";
    const string OpenedKey = "KILL_TO_WIN_ALREADY_OPENED";
    const string WonSkinKey = "KILL_TO_WIN_SKIN";
    const int PrizeCount = 3;

    bool _openRequested;

    /// <summary>The player's kills when they last opened the race's screen. Later kills are animated there.</summary>
    int _killsSeen;

    /// <summary>Prize that the player owns but has not seen yet, or null. After a restart, only its chests and skin are shown.</summary>
    GrantedPrizes? _prize;

    /// <summary>Whether a race is running, or has ended but the player has not seen the result.</summary>
    public static bool HasRaceToShow
    {
        get => TolvaStorage.GetInt(ActiveKey) == 1;
        private set => TolvaStorage.SetInt(ActiveKey, value ? 1 : 0);
    }

    /// <summary>
    /// The skin that the player won when they last got a prize, or null if it was no skin. It is saved, because the player may quit
    /// before they have seen the result.
    /// </summary>
    public static SkinModel? WonSkin =>
        TolvaStorage.GetString(WonSkinKey) is var id and not ""
            ? ServiceController.Get<SkinController>().GetSkinById(id)
            : null;

    /// <summary>Whether kills in a match count for the race.</summary>
    public bool IsActive =>
        HasRaceToShow && !IsPlayerRankFinal && EventsController.IsEventActive(EventId.KillToWin);

    /// <summary>
    /// Whether more kills cannot change the player's rank: the player or three opponents have reached the goal, or the time is
    /// over.
    /// </summary>
    public static bool IsPlayerRankFinal =>
        KillRace.Player.FinalRank is not null
        || KillRace.Racers.Count(racer => racer.FinalRank is not null) >= PrizeCount
        || TolvaStorage.GetInt(LastEndedKey) == TolvaStorage.GetInt(InstanceKey);

    protected override EventConfig Config => Rules;

    protected override bool ShouldOpenAutomatically =>
        HasRaceToShow && (IsPlayerRankFinal || _openRequested);

    protected override string Title => "Event: Kill To Win";

    static KillToWinConfig Rules => FeatureManager.Configuration.KillToWin.Config;

    public override void OnServiceInitialize()
    {
        base.OnServiceInitialize();
        _killsSeen = KillRace.Player.KillCount;
        EventBus.LocalPlayerKilledOtherPlayer += OnKill;
    }

    public override void Dispose()
    {
        EventBus.LocalPlayerKilledOtherPlayer -= OnKill;
        base.Dispose();
    }

    public override void DrawDebuggerMenu(FieldGroup group)
    {
        group.ButtonField("Add 1 Kill", RegisterKill);
        group.ButtonField("Add 10 Kills", () =>
        {
            for (var i = 0; i < 10; i++)
                RegisterKill();
        });
        group.ButtonField("Chance for 1st place", () => Set(92, 72, 61, 52, 31, 16));
        group.ButtonField("Chance for 2nd place", () => Set(91, 100, 61, 52, 31, 16));
        group.ButtonField("Chance for 3rd place", () => Set(91, 100, 99, 52, 31, 16));
        group.ButtonField("Let opponents win", () => Set(20, 100, 90, 81, 31, 16));
    }

    /// <summary>Ends a race that is still running. Returns false until the player has seen its result.</summary>
    public override bool TryStartEvent()
    {
        if (HasRaceToShow && !IsPlayerRankFinal)
            EndRace();
        return !HasRaceToShow;
    }

    public override void OnEventStarted(int instanceId)
    {
        // The event was interrupted, and the player has already had a race in it. Only testers get another one.
        if (
            TolvaStorage.GetInt(InstanceKey) == instanceId
            && !EventsDebugController.IsCalendarOverriddenByTester
        )
            return;
        TolvaStorage.DeleteKey(LastEndedKey);
        TolvaStorage.SetInt(InstanceKey, instanceId);
        TolvaStorage.SetInt(OpenedKey, 0);
        KillRace.StartRace();
        HasRaceToShow = true;
        _openRequested = false;
        _killsSeen = 0;
        Refresh();
    }

    public override void OnEventExpired(int instanceId)
    {
        if (TolvaStorage.GetInt(LastEndedKey) == instanceId || !HasRaceToShow)
            return;
        EndRace();
        // If the player is looking at the race, show the result. Without any kills, there is no result to show.
        if (HasRaceToShow && Ui.CurrentScreen is KillToWinScreenView)
            ShowRaceScreen();
        // If the clock was wrong and is corrected, the same event starts again. The player then gets a new race.
        TolvaStorage.DeleteKey(InstanceKey);
    }

    public override void Open()
    {
        if (HasRaceToShow && Ui.CurrentScreen is not KillToWinScreenView)
            ShowRaceScreen();
    }

    void ShowRaceScreen()
    {
        var (seen, isDecided, prize) = (_killsSeen, IsPlayerRankFinal, _prize);
        _killsSeen = KillRace.Player.KillCount;
        _openRequested = false;
        _prize = null;
        var end = EndDate;
        if (isDecided)
            FinishEvent();
        Ui.OpenScreenSync<KillToWinScreenView>()?.Show(end, seen, isDecided, prize);
    }

    /// <summary>Returns the prize for a rank from 0 to 2, where 0 is the winner.</summary>
    public static CurrencyAmount GetPrize(int rank) =>
        GrantedPrizes.ResolvePrize(
            rank switch
            {
                0 => Rules.FirstTap,
                1 => Rules.SecondTap,
                _ => Rules.ThirdTap,
            }
        );

    /// <summary>Called when the player kills a character. Kills in team battles do not count.</summary>
    void OnKill(PlayerBase killer)
    {
        if (killer is Player)
            RegisterKill();
    }

    void RegisterKill()
    {
        if (!IsActive)
            return;
        var hasArrived = KillRace.AddKillsAndCheckFinish();
        if (KillRace.Player.FinalRank is { } place)
            GrantPrize(place);
        // The race's screen also opens by itself after the first kill, to introduce the event.
        _openRequested |= hasArrived || TolvaStorage.GetInt(OpenedKey) == 0;
        TolvaStorage.SetInt(OpenedKey, 1);
    }

    /// <summary>Ends the race because its time is over. The player's current rank becomes final.</summary>
    void EndRace()
    {
        TolvaStorage.SetInt(LastEndedKey, TolvaStorage.GetInt(InstanceKey));
        var player = KillRace.Player;
        if (player.KillCount == 0)
            FinishEvent();
        else if (player.FinalRank is null)
        {
            player.FinalRank = KillRace.GetRank(player);
            GrantPrize(player.FinalRank.Value);
        }
    }

    void GrantPrize(int rank)
    {
        if (rank < PrizeCount)
        {
            _prize = GrantedPrizes.Grant([GetPrize(rank)], Placement.killtowin_event);
            TolvaStorage.SetString(WonSkinKey, _prize.Skin?.Id ?? "");
        }
        TolvaStorage.Save();
    }

    void FinishEvent()
    {
        TolvaStorage.SetInt(LastEndedKey, TolvaStorage.GetInt(InstanceKey));
        HasRaceToShow = false;
        Button.Disable();
    }

    protected override void Refresh()
    {
        if (!HasRaceToShow)
            return;
        Button.Initialize(EndDate);
        Button.ShowRank(KillRace.GetRank(KillRace.Player));
    }

    /// <summary>Sets the kills of all racers for testers, and adds one more kill of the player.</summary>
    /// <param name="goalPercents">Number of kills for each racer in percent of the goal. The first one is for the player.</param>
    void Set(params ReadOnlySpan<int> goalPercents)
    {
        foreach (var racer in KillRace.Racers)
        {
            racer.KillCount = goalPercents[racer.PlayerId] * Rules.Kills / 100;
            racer.FinalRank = racer.KillCount < Rules.Kills ? default(int?) : 0;
        }
        RegisterKill();
    }
}

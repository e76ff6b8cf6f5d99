using Tolva2.Calendar;
using Tolva2.Debugging;
using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.Events;

/// <summary>
/// A race against five others for the most kills, over all matches of some days. The first three win a prize, which is paid when
/// the place is certain; the race is over once the player has seen that.
/// </summary>
public sealed class KillToWinController : HomeScreenEventController
{
    const string ActiveKey = "KILL_TO_WIN_ACTIVE";
    const string InstanceKey = "KILL_TO_WIN_CURRENT_INSTANCE";
    const string LastEndedKey = "KILL_TO_WIN_LAST_ENDED";
    const string OpenedKey = "KILL_TO_WIN_ALREADY_OPENED";
    const int PrizeCount = 3;

    bool _openRequested;

    /// <summary>The kills that the player has seen on the screen.</summary>
    int _killsSeen;

    /// <summary>Paid, and not shown yet. After a new start the chests open by themselves.</summary>
    GrantedPrizes? _prize;

    /// <summary>The player has not seen the end of it.</summary>
    public static bool HasRaceToShow
    {
        get => TolvaStorage.GetInt(ActiveKey) == 1;
        private set => TolvaStorage.SetInt(ActiveKey, value ? 1 : 0);
    }

    /// <summary>Kills count.</summary>
    public bool IsActive =>
        HasRaceToShow && !IsPlayerRankFinal && EventsController.IsEventActive(EventId.KillToWin);

    /// <summary>No kill changes the player's place any more.</summary>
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

    /// <summary>A result that the player has not seen is not overwritten.</summary>
    public override bool TryStartEvent()
    {
        if (HasRaceToShow && !IsPlayerRankFinal)
            EndRace();
        return !HasRaceToShow;
    }

    public override void OnEventStarted(int instanceId)
    {
        // What was off for a while goes on; testers want to begin anew.
        if (
            TolvaStorage.GetInt(InstanceKey) == instanceId
            && !EventsDebugController.IsCalendarOverridden
        )
            return;
        TolvaStorage.DeleteKey(LastEndedKey);
        TolvaStorage.SetInt(InstanceKey, instanceId);
        TolvaStorage.SetInt(OpenedKey, 0);
        KillRace.StartRace();
        (HasRaceToShow, _openRequested, _killsSeen) = (true, false, 0);
        Refresh();
    }

    public override void OnEventExpired(int instanceId)
    {
        if (TolvaStorage.GetInt(LastEndedKey) == instanceId || !HasRaceToShow)
            return;
        EndRace();
        // Who looks at it sees how it ends. Without any kill, no place would bring what stands there.
        if (HasRaceToShow && Ui.CurrentScreen is KillToWinScreenView)
            ShowRaceScreen();
        // Where only the clock was wrong, the same days come again, with a race of their own.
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
        (_killsSeen, _openRequested, _prize) = (KillRace.Player.KillCount, false, null);
        var end = EndDate;
        if (isDecided)
            FinishEvent();
        Ui.OpenScreenSync<KillToWinScreenView>()?.Show(end, seen, isDecided, prize);
    }

    /// <summary>What a place brings.</summary>
    public static CurrencyAmount GetPrize(int rank) =>
        GrantedPrizes.ResolvePrize(
            rank switch
            {
                0 => Rules.FirstTap,
                1 => Rules.SecondTap,
                _ => Rules.ThirdTap,
            }
        );

    /// <summary>Teams fight for something else.</summary>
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
        // The first kill leads the player to the race.
        _openRequested |= hasArrived || TolvaStorage.GetInt(OpenedKey) == 0;
        TolvaStorage.SetInt(OpenedKey, 1);
    }

    /// <summary>The time is over: the places are those of this moment.</summary>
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
            _prize = GrantedPrizes.Grant([GetPrize(rank)], Placement.killtowin_event);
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
        Button.SetBadgeRank(KillRace.GetRank(KillRace.Player));
    }

    /// <param name="goalPercents">In percent of the goal.</param>
    void Set(params ReadOnlySpan<int> goalPercents)
    {
        foreach (var racer in KillRace.Racers)
        {
            var entry = racer;
            entry.KillCount = goalPercents[racer.PlayerId] * Rules.Kills / 100;
            entry.FinalRank = entry.KillCount < Rules.Kills ? default(int?) : 0;
        }
        RegisterKill();
    }
}

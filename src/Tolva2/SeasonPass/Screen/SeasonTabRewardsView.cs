using Tolva2.Chests;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>The road with all its rewards, climbed from below; at its end stands the machine.</summary>
public sealed class SeasonTabRewardsView : Element
{
    const float ScrollSeconds = 0.15f;
    const float ScrollToNextSeconds = 0.4f;

    /// <summary>Before the last reward is out of sight.</summary>
    const float SecondsBeforeEnd = 1.5f;

    readonly CachedService<SeasonPassManager> _pass = new();
    readonly CachedService<ChestsController> _chests = new();

    SeasonPassScreenHeader _header = null!;
    Action _claimEndedSeason = null!;
    RecyclingList _list = null!;
    RowKind _milestones = null!;
    RowKind _machine = null!;

    int LastMilestone => _pass.Get().Road.LastMilestone;

    /// <param name="header">Shows what the machine has left over.</param>
    /// <param name="claimEndedSeason">Once the season is over, whatever is pressed takes all.</param>
    public static SeasonTabRewardsView Make(
        UiKit kit,
        SeasonPassScreenHeader header,
        Vector2 size,
        Action claimEndedSeason
    )
    {
        var tab = New<SeasonTabRewardsView>("Rewards");
        (tab._header, tab._claimEndedSeason) = (header, claimEndedSeason);
        tab.SetSize(size);
        tab.Add(tab._list = New<RecyclingList>("Road"));
        tab._list.FillParent();
        tab._list.Padding = new(0, 16, 0, 30);
        tab._milestones = RowKind.Create(
            () => SeasonPassMilestoneView.Make(kit, tab.OnRewardClick),
            (view, row) => view.SetData(tab.GetMilestoneAtRow(row))
        );
        tab._machine = RowKind.Create(
            () => StarsMachineView.Make(kit, size.X, tab.OnStarsMachineClick),
            (view, _) => view.SetData()
        );
        return tab;
    }

    /// <summary>Begins with the next milestone, and what was reached lies below it; at the end of the road the machine stands above.</summary>
    public void OpenPage()
    {
        _list.SetRows(
            LastMilestone + 2,
            row => row == 0 ? _machine : _milestones,
            row => row == 0 ? StarsMachineView.RowHeight : SeasonPassMilestoneView.RowHeight
        );
        _ = _list.ScrollToRow(
            GetRowIndex(_pass.Get().NextMilestone),
            viewFraction: 0,
            rowFraction: 0
        );
    }

    /// <summary>Takes everything that was reached, one reward after the other, and whatever the machine makes of the rest.</summary>
    public async Task ClaimAllRewards(Show show)
    {
        for (var milestone = 0; milestone <= LastMilestone; milestone++)
            if (IsAnythingClaimable(milestone))
            {
                await show.WaitFor(
                    _list.ScrollToRow(GetRowIndex(milestone), seconds: ScrollSeconds)
                );
                await Claim(show, milestone, premium: false);
                await Claim(show, milestone, premium: true);
            }
        if (_pass.Get().GetStarsRoadCumulatedGain() > 0)
        {
            await show.WaitFor(_list.ScrollToRow(0, seconds: ScrollSeconds));
            ClaimStarsMachineReward();
        }
        await show.Pause(SecondsBeforeEnd);
    }

    /// <summary>Missions may have led on since this page was seen.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (_list is not null)
            OpenPage();
    }

    /// <summary>The machine is the first row, and the last milestone follows.</summary>
    int GetRowIndex(int milestone) => Math.Max(0, LastMilestone + 1 - milestone);

    int FindNextRewardRow()
    {
        for (var milestone = 0; milestone < _pass.Get().NextMilestone; milestone++)
            if (IsAnythingClaimable(milestone))
                return GetRowIndex(milestone);
        return GetRowIndex(_pass.Get().NextMilestone);
    }

    int GetMilestoneAtRow(int rowIndex) => LastMilestone + 1 - rowIndex;

    bool IsAnythingClaimable(int milestone)
    {
        var pass = _pass.Get();
        return milestone <= LastMilestone
            && milestone < pass.NextMilestone
            && !(
                pass.IsMilestoneClaimed(milestone, false)
                && pass.IsMilestoneClaimed(milestone, true)
            );
    }

    /// <summary>Each chest is opened before anything else is taken.</summary>
    async Task Claim(Show show, int milestone, bool premium)
    {
        var isChest = _pass.Get().GetReward(milestone, premium).CurrencyReward.IsChest();
        if (!Claim(milestone, premium) || !isChest)
            return;
        await show.Pause(SeasonPrizes.ChestOpeningDelay + ScrollSeconds);
        await Wait.Until(() => !_chests.Get().IsOpen).CancelIfDestroyed(this);
    }

    bool Claim(int milestone, bool premium)
    {
        var row = _list.GetVisibleRow(GetRowIndex(milestone)) as SeasonPassMilestoneView;
        if (
            !_pass
                .Get()
                .ClaimReward(milestone, premium, row?.GetRewardTile(premium) ?? (Element)this)
        )
            return false;
        row?.AnimateClaim(premium);
        return true;
    }

    void OnRewardClick(int milestone, bool premium)
    {
        if (_pass.Get().PendingSeasonEnding)
            _claimEndedSeason();
        else if (milestone >= _pass.Get().NextMilestone)
            ShowNotEnoughShellsToast();
        else if (Claim(milestone, premium))
            FocusNextReward(milestone);
    }

    /// <summary>Keys go on with what can be taken next, as the eye does.</summary>
    void FocusNextReward(int milestone)
    {
        var isDone = !IsAnythingClaimable(milestone);
        var row = isDone ? FindNextRewardRow() : GetRowIndex(milestone);
        if (isDone)
            _ = _list.ScrollToRow(row, seconds: ScrollToNextSeconds);
        if (_list.GetVisibleRow(row) is SeasonPassMilestoneView next)
            MenuFocus.SetDefaultFocus(next.FirstUnclaimedTile);
    }

    void OnStarsMachineClick()
    {
        if (_pass.Get().PendingSeasonEnding)
            _claimEndedSeason();
        else if (_pass.Get().GetStarsRoadCumulatedGain() > 0)
            ClaimStarsMachineReward();
        else if (_pass.Get().IsRoadComplete)
            ShowNotEnoughShellsToast();
    }

    void ClaimStarsMachineReward()
    {
        var (machine, gain) = (
            _list.GetVisibleRow(0) as StarsMachineView,
            _pass.Get().GetStarsRoadCumulatedGain()
        );
        _pass.Get().ClaimStarsRewards(machine?.Source ?? this);
        machine?.AnimateExperienceGain(gain);
        _header.Follow(_pass.Get());
    }

    static void ShowNotEnoughShellsToast() =>
        ServiceController
            .TryGet<ToastController>()
            ?.ShowLocalizedToast("SeasonPass/not_enough_resource", "Collect more shells");
}

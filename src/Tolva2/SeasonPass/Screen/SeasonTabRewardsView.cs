using Tolva2.Chests;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>Page with the season road and all its rewards. The road leads upwards, to a machine for further shells.</summary>
public sealed class SeasonTabRewardsView : Element
{
    const float ScrollSeconds = 0.15f;
    const float ScrollToNextSeconds = 0.4f;

    /// <summary>How long the last reward stays visible before the screen closes.</summary>
    const float SecondsBeforeEnd = 1.5f;

    readonly CachedService<SeasonPassManager> _pass = new();
    readonly CachedService<ChestsController> _chests = new();

    readonly SeasonPassScreenHeader _header;
    readonly Action _claimEndedSeason;
    readonly RecyclingList _list;
    readonly RowKind _milestones;
    readonly RowKind _machine;

    /// <summary>Makes an empty page. Call <see cref="OpenPage"/> to show the road.</summary>
    /// <param name="header">The header, whose progress bar shows the shells that the machine leaves over.</param>
    /// <param name="claimEndedSeason">
    /// Collects all rewards. Called when the player clicks any of them after the season has ended.
    /// </param>
    public SeasonTabRewardsView(
        UiKit kit,
        SeasonPassScreenHeader header,
        float width,
        Action claimEndedSeason
    )
        : base("Rewards")
    {
        (_header, _claimEndedSeason) = (header, claimEndedSeason);
        Add(_list = new RecyclingList("Road") { Padding = new(0, 16, 0, 0) });
        _milestones = RowKind.Create(
            () => new SeasonPassMilestoneView(kit, OnRewardClick),
            (view, row) => view.SetData(GetMilestoneAtRow(row))
        );
        _machine = RowKind.Create(
            () => new StarsMachineView(kit, width, OnStarsMachineClick),
            (view, _) => view.SetData()
        );
        _list.FillParent();
    }

    int LastMilestone => _pass.Get().Road.LastMilestone;

    /// <summary>
    /// Fills the list and scrolls the next milestone to the top, with the reached ones below it. After the last milestone, the
    /// machine is at the top.
    /// </summary>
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
            rowFraction: -_list.Padding.Top / SeasonPassMilestoneView.RowHeight
        );
    }

    /// <summary>Claims all reached rewards one after the other, and then exchanges the remaining shells for experience.</summary>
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

    /// <summary>Updates the road when the player opens this page, because missions may have brought more shells.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        OpenPage();
    }

    /// <summary>Returns the row of a milestone. Row 0 is the machine, row 1 the last milestone.</summary>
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

    /// <summary>Claims a reward. If it is a chest, waits until the player has opened and closed the chest.</summary>
    async Task Claim(Show show, int milestone, bool premium)
    {
        var isChest = _pass.Get().GetReward(milestone, premium).CurrencyReward.IsChest();
        if (!Claim(milestone, premium) || !isChest)
            return;
        await show.Pause(SeasonPrizeGranter.ChestOpeningDelay + ScrollSeconds);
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

    /// <summary>Gives the focus to the next reward that the player can claim, and scrolls to it if necessary.</summary>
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
            .Get<ToastController>()
            .ShowLocalizedToast("SeasonPass/not_enough_resource", "Collect more shells");
}

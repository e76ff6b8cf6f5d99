using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>
/// The chest room: a screen with nine chests and three keys. The player can get three more keys in return for waiting a few
/// seconds. Each prize is given to the player on the click on a chest, before any animation.
/// </summary>
public sealed partial class ChestroomScreenView : UIScreenView
{
    const int ChestCount = 9;

    const float SecondsBetweenChests = 0.05f;
    const float FirstKeyDelay = 0.5f;
    const float SecondsBetweenKeys = 0.05f;

    /// <summary>Seconds between the last key and the offer of more keys, so that the player can look at the prizes.</summary>
    const float SecondsBeforeOffer = 2.4f;

    /// <summary>Seconds between the opening of the last chest and the end of the visit.</summary>
    const float SecondsBeforeExit = 4;

    /// <summary>How long a prize stays on its chest before it flies to the balances at the top.</summary>
    const float PrizeShownSeconds = 0.5f;

    const float SecondsBetweenNudges = 2.5f;

    readonly CachedService<ZandorHalvexWrapper> _breaks = new();
    readonly ChestroomChestView[] _chests = new ChestroomChestView[ChestCount];
    readonly ChestroomKeyView[] _keys = new ChestroomKeyView[ChestroomController.KeysNeededToOpen];
    readonly Show _show;

    /// <summary>The prizes that are left. The player gets the first one next, whichever chest they open.</summary>
    Queue<Reward> _prizes = [];
    Reward _bestReward = null!;

    readonly RewardView _bestPrizeView;
    readonly Element _keyRow;
    readonly RaisedButton _moreKeysButton;
    readonly NoThanksView _noThanks;
    int _keysLeft;
    int _openingChests;

    /// <summary>Number of chests among the prizes that are not closed yet. The player cannot leave before it is 0.</summary>
    int _unopenedPrizeChests;
    float _secondsSinceNudge;

    protected override Element DefaultFocus => _chests[ChestCount / 2];

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        var isFirstRoom = ChestroomController.ChestRoomsOpenedCount++ == 0;
        var prizes = ChestroomPrizes.Draw(ChestCount, isFirstRoom);
        (_bestReward, _prizes) = (prizes.Best, new(prizes.All));
        _keysLeft = _keys.Length;
        base.Open(useTransition, transitionParams);
        _bestPrizeView.Show(_bestReward);
        _bestPrizeView.SetState(RewardState.Closed, closedColour: Palette.Gold);
        _bestPrizeView.PopIn();
        _moreKeysButton.Object.IsActive = _noThanks.Object.IsActive = false;
        for (var i = 0; i < ChestCount; i++)
            _chests[i].PopIn().Delay(i * SecondsBetweenChests);
        for (var i = 0; i < _keys.Length; i++)
            _keys[i].DropNewKey(FirstKeyDelay + i * SecondsBetweenKeys);
    }

    /// <summary>Shows the player's balances again after the popup of a chest, which hides them.</summary>
    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.Get<HeaderView>().Show(showPlus: false);
    }

    /// <summary>
    /// Declines the offer of more keys on Escape. Without an offer, Escape only skips animations, because the player still has
    /// keys to use.
    /// </summary>
    public override void GoBack()
    {
        if (_keysLeft == 0 && _moreKeysButton.Object.IsActive)
            _noThanks.PerformClick();
        else
            _show.TrySkip();
    }

    /// <summary>Wiggles a random closed chest every few seconds, as long as the player has keys.</summary>
    protected override void OnUpdate()
    {
        _secondsSinceNudge += Clock.UnscaledDelta;
        if (_secondsSinceNudge < SecondsBetweenNudges)
            return;
        _secondsSinceNudge = 0;
        var shut = Array.FindAll(_chests, chest => !chest.IsUnlocked);
        if (_openingChests == 0 && _keysLeft > 0 && shut is not [])
            Dice.Effects.Pick(shut).WiggleChest();
    }

    void OnChestClick(ChestroomChestView chest)
    {
        if (_keysLeft == 0 || chest.IsUnlocked)
            return;
        var prize = _prizes.Dequeue();
        GrantPrize(prize, chest);
        Unlock(chest, _keys[--_keysLeft], prize)
            .Forget("The animation of a chest in the chest room");
        RefreshClickableChests();
        if (_prizes.Count == 0)
            _show.Play(LeaveAfterDelay);
        else if (_keysLeft == 0)
            _show.Play(OfferMoreKeys);
    }

    /// <summary>Disables chests that are open already, and all chests if no key is left.</summary>
    void RefreshClickableChests()
    {
        foreach (var chest in _chests)
            chest.IsInteractive = _keysLeft > 0 && !chest.IsUnlocked;
    }

    /// <summary>Gives the player the prize and takes the key at once, in case the game ends during the animation.</summary>
    void GrantPrize(Reward prize, ChestroomChestView chest)
    {
        ChestroomController.UnusedChestroomKeys = Math.Max(
            0,
            ChestroomController.UnusedChestroomKeys - 1
        );
        ServiceController
            .Get<MissionProgressController>()
            .RegisterProgress(MissionMetrics.ChestOpens, 1);
        if (prize.Skin is { } skin)
        {
            ServiceController
                .Get<SkinController>()
                .UnlockSkinById(skin.Id, "chestroom", setAsCurrent: true);
            return;
        }
        if (prize.Amount.IsChest())
            _unopenedPrizeChests++;
        CurrenciesController.AddCurrency(
            prize.Amount,
            Placement.chest_room,
            hudOptions: CurrencyHudOptions.BurstParticles(
                chest.Object,
                ChestroomChestView.OpeningSeconds + PrizeShownSeconds
            ),
            onChestClosed: () => _unopenedPrizeChests--
        );
    }

    async Task Unlock(ChestroomChestView chest, ChestroomKeyView key, Reward prize)
    {
        _openingChests++;
        await chest.Unlock(key, prize);
        if (ReferenceEquals(prize, _bestReward))
            CelebrateBestPrize();
        _openingChests--;
    }

    void CelebrateBestPrize()
    {
        _bestPrizeView.SetState(RewardState.Claimed, animate: true);
        ServiceController.Get<PersistentConfettiView>().Play();
    }

    async Task OfferMoreKeys()
    {
        await _show.Pause(SecondsBeforeOffer);
        await _show.WaitFor(_keyRow.ShrinkAndHide());
        _moreKeysButton.IsInteractive = true;
        _ = _moreKeysButton.PopIn();
        _noThanks.Object.IsActive = true;
        TrackingHelper.TrackShowRVButton(Placement.chest_room);
    }

    async Task LeaveAfterDelay()
    {
        await _show.Pause(SecondsBeforeExit);
        LeaveRoom();
    }

    /// <summary>
    /// Gives the player more keys in return for waiting a few seconds or for a ticket. The button is disabled at once, because a
    /// double click would cost two tickets.
    /// </summary>
    void AcceptMoreKeysOffer()
    {
        _moreKeysButton.IsInteractive = false;
        _noThanks.DisableButtons();
        _breaks
            .Get()
            .ShowRVOrConsumeSkipIts(
                isEarned =>
                {
                    _moreKeysButton.IsInteractive = !isEarned;
                    if (isEarned)
                        GrantMoreKeys();
                    else
                        _noThanks.EnableButtons();
                },
                Placement.chest_room,
                _moreKeysButton
            );
    }

    void GrantMoreKeys()
    {
        ChestroomController.UnusedChestroomKeys = _keysLeft = _keys.Length;
        RefreshClickableChests();
        ServiceController
            .Get<MissionProgressController>()
            .RegisterProgress(MissionMetrics.Keys, _keys.Length);
        _noThanks.Object.IsActive = false;
        _moreKeysButton.ShrinkAndHide();
        _keyRow.PopIn();
        for (var i = 0; i < _keys.Length; i++)
            _keys[i].DropNewKey(SecondsBetweenKeys * (i + 1));
    }

    void LeaveRoom() => LeaveAfterPrizeChests().Forget("Leaving the chest room");

    /// <summary>Waits until the player has closed all chests that were prizes, and then leaves the room.</summary>
    async Task LeaveAfterPrizeChests()
    {
        IsInteractive = false;
        if (await Wait.Until(() => _unopenedPrizeChests == 0).CancelIfDestroyed(this))
            base.GoBack();
    }
}

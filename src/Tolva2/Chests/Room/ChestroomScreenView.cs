using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>
/// Nine chests, and three keys to open them; for a short break there are three more. What lies in a chest belongs to the player
/// as soon as it is chosen: key, lid and all that flies only show it.
/// </summary>
public sealed partial class ChestroomScreenView : UIScreenView
{
    const int ChestCount = 9;

    const float ChestDelay = 0.05f;
    const float KeysDelay = 0.5f;
    const float KeyDelay = 0.05f;

    /// <summary>From the last key to what follows: one looks at the prizes, and longer at the end.</summary>
    const float OfferSeconds = 2.4f;
    const float EndSeconds = 4;

    /// <summary>The prize is seen before it flies off.</summary>
    const float PrizeSeconds = 0.5f;

    const float SecondsBetweenNudges = 2.5f;

    readonly CachedService<ZandorHalvexWrapper> _breaks = new();
    readonly ChestroomChestView[] _chests = new ChestroomChestView[ChestCount];
    readonly ChestroomKeyView[] _keys = new ChestroomKeyView[ChestroomController.KeysNeededToOpen];
    readonly Show _show;

    /// <summary>Whichever chest is opened next, the first of them is in it.</summary>
    Queue<Reward> _prizes = [];
    Reward _best = null!;

    RewardView _bestPrize = null!;
    Element _keyRow = null!;
    RaisedButton _offer = null!;
    NoThanksView _noThanks = null!;
    int _keysLeft;
    int _openingChests;

    /// <summary>Prizes that are chests themselves and stand open over the room, or are about to.</summary>
    int _chestsInHand;
    float _sinceNudge;

    public ChestroomScreenView() => _show = new(this, onFailure: Leave);

    protected override Element DefaultFocus => _chests[ChestCount / 2];

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        var isFirstRoom = ChestroomController.ChestRoomsOpenedCount++ == 0;
        var prizes = ChestroomPrizes.Draw(ChestCount, isFirstRoom);
        (_best, _prizes) = (prizes.Best, new(prizes.All));
        _keysLeft = _keys.Length;
        base.Open(useTransition, transitionParams);
        ShowBestPrize();
        _offer.Object.IsActive = _noThanks.Object.IsActive = false;
        for (var i = 0; i < ChestCount; i++)
            _chests[i].PopIn().Delay(i * ChestDelay);
        for (var i = 0; i < _keys.Length; i++)
            _keys[i].Refill(KeysDelay + i * KeyDelay);
    }

    /// <summary>The balances are seen again after a chest that was a prize.</summary>
    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.TryGet<HeaderView>()?.Show(showPlus: false);
    }

    /// <summary>Nobody leaves keys behind, nor an offer that has only just come.</summary>
    public override void GoBack()
    {
        if (_keysLeft == 0 && _offer.Object.IsActive)
            _noThanks.PerformClick();
        else
            _show.TrySkip();
    }

    /// <summary>Now and then a chest that is still shut calls the player.</summary>
    protected override void OnUpdate()
    {
        _sinceNudge += Clock.UnscaledDelta;
        if (_sinceNudge < SecondsBetweenNudges)
            return;
        _sinceNudge = 0;
        var shut = Array.FindAll(_chests, chest => !chest.IsUnlocked);
        if (_openingChests == 0 && _keysLeft > 0 && shut is not [])
            Dice.Effects.Pick(shut).Nudge();
    }

    void ShowBestPrize()
    {
        _bestPrize.Show(_best);
        _bestPrize.SetState(RewardState.Closed, closedColour: Palette.Gold);
        _bestPrize.PopIn();
    }

    void OnChestClick(ChestroomChestView chest)
    {
        if (_keysLeft == 0 || chest.IsUnlocked)
            return;
        var prize = _prizes.Dequeue();
        Pay(prize, chest);
        Unlock(chest, _keys[--_keysLeft], prize).Forget("A chest of the room");
        LetChoose();
        if (_prizes.Count == 0)
            _show.Play(End);
        else if (_keysLeft == 0)
            _show.Play(OfferKeys);
    }

    /// <summary>What is open, or cannot be opened, leaves the pointer to what lies below.</summary>
    void LetChoose()
    {
        foreach (var chest in _chests)
            chest.IsInteractive = _keysLeft > 0 && !chest.IsUnlocked;
    }

    /// <summary>Key and prize change hands together.</summary>
    void Pay(Reward prize, ChestroomChestView chest)
    {
        ChestroomController.KeysInRoom = Math.Max(0, ChestroomController.KeysInRoom - 1);
        ServiceController
            .TryGet<MissionProgressController>()
            ?.RegisterProgress(MissionMetrics.ChestOpens, 1);
        if (prize.Skin is { } skin)
        {
            ServiceController
                .Get<SkinController>()
                .UnlockSkinById(skin.Id, "chestroom", setAsCurrent: true);
            return;
        }
        if (prize.Amount.IsChest())
            _chestsInHand++;
        CurrenciesController.AddCurrency(
            prize.Amount,
            Placement.chest_room,
            hudOptions: CurrencyHudOptions.BurstParticles(
                chest.Object,
                ChestroomChestView.OpeningSeconds + PrizeSeconds
            ),
            onChestClosed: () => _chestsInHand--
        );
    }

    async Task Unlock(ChestroomChestView chest, ChestroomKeyView key, Reward prize)
    {
        _openingChests++;
        await chest.Unlock(key, prize);
        if (ReferenceEquals(prize, _best))
            Celebrate();
        _openingChests--;
    }

    void Celebrate()
    {
        _bestPrize.SetState(RewardState.Claimed, animate: true);
        ServiceController.TryGet<PersistentConfettiView>()?.Play();
    }

    async Task OfferKeys()
    {
        await _show.Pause(OfferSeconds);
        await _show.WaitFor(_keyRow.ShrinkAndHide());
        _offer.IsInteractive = true;
        _ = _offer.PopIn();
        _noThanks.Object.IsActive = true;
        TrackingHelper.TrackShowRVButton(Placement.chest_room);
    }

    async Task End()
    {
        await _show.Pause(EndSeconds);
        Leave();
    }

    /// <summary>The second half of a double click, while the button shrinks, would pay once more for nothing.</summary>
    void BuyKeys()
    {
        _offer.IsInteractive = false;
        _noThanks.DisableButtons();
        _breaks
            .Get()
            .ShowRVOrConsumeSkipIts(
                isEarned =>
                {
                    _offer.IsInteractive = !isEarned;
                    if (isEarned)
                        TakeNewKeys();
                    else
                        _noThanks.EnableButtons();
                },
                Placement.chest_room,
                _offer
            );
    }

    void TakeNewKeys()
    {
        ChestroomController.KeysInRoom = _keysLeft = _keys.Length;
        LetChoose();
        ServiceController
            .TryGet<MissionProgressController>()
            ?.RegisterProgress(MissionMetrics.Keys, _keys.Length);
        _noThanks.Object.IsActive = false;
        _offer.ShrinkAndHide();
        _keyRow.PopIn();
        for (var i = 0; i < _keys.Length; i++)
            _keys[i].Refill(KeyDelay * (i + 1));
    }

    void Leave() => LeaveWithAll().Forget("The way out of the room");

    /// <summary>A chest that was among the prizes is opened first.</summary>
    async Task LeaveWithAll()
    {
        IsInteractive = false;
        if (await Wait.Until(() => _chestsInHand == 0).WhileAlive(this))
            base.GoBack();
    }
}

using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>
/// Screen over the arena during the bonus game. It shows a title, the remaining time and, at the end, the collected prizes.
/// </summary>
public sealed class BonusGameScreenView : UIScreenView
{
    const float TitleSeconds = 1.3f;
    const float ReadySeconds = 0.5f;
    const float AddTimeSeconds = 0.7f;
    const float FadeSeconds = 0.25f;
    const float SecondsBetweenPrizes = 0.15f;
    const float ViewPrizesSeconds = 0.9f;
    const float FlightSeconds = 1.1f;
    const int PrizesInRow = 3;

    static readonly Vector2 PrizeSize = new(250, 298);

    static readonly TextStyle TitleStyle = TextStyles.GoldHeadline with { Size = 120 };

    readonly Show _show;

    readonly Element _title;
    readonly BonusGameTimerView _timer;
    readonly BonusGamePrizeCounterView _counters;
    readonly GameplayMinimapView _minimap;
    readonly SkyScreen _lootScreen;
    readonly Grid _prizeGrid;
    bool _isLootFinished;

    public BonusGameScreenView()
    {
        _show = new(this, onFailure: () => _isLootFinished = true);
        var kit = new UiKit();
        SetContent(
            kit.Layers(
                new JoystickView(kit),
                WindowEdgeFrame.MakeForMatch(
                    topBarHeight: 0,
                    _counters = new BonusGamePrizeCounterView(kit).At(TopRight, -36, -60),
                    _minimap = new GameplayMinimapView(kit)
                ),
                _timer = new BonusGameTimerView(kit).At(Top, y: -50),
                kit.FullWidthLayers(
                    _title = kit.Column(
                            kit.Text(
                                "InstantWin",
                                TextStyles.Headline with
                                {
                                    Size = 60,
                                },
                                1000,
                                90
                            ),
                            kit.Text("BonusGame/Round", TitleStyle, 980, 170)
                        )
                        .On(Middle, y: 550)
                ),
                _lootScreen = kit.SkyScreen(
                    "Anywhere",
                    () => _show.TrySkip(),
                    kit.ScalingLayers(
                        1.4f,
                        Middle,
                        kit.Text("BonusGame/Loot", TitleStyle, 1040, 170).On(Middle, y: 430),
                        _prizeGrid = kit.Grid(PrizesInRow, PrizeSize).On(Middle, y: -40)
                    )
                )
            )
        );
    }

    static BonusGameConfig Rules => FeatureManager.Configuration.BonusGame.Config;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition: false, transitionParams);
        _lootScreen.Object.IsActive = _timer.Object.IsActive = _title.Object.IsActive = false;
        _counters.Clear();
        _timer.Fill(Rules.BonusGameDuration);
        _minimap.Activate();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        _minimap.Deactivate();
        ServiceController.Get<HeaderView>().Release();
        base.Close(useTransition, transitionParams);
    }

    /// <summary>Shows the title of the bonus game and then the timer.</summary>
    /// <param name="spawnPrizes">Callback that puts the prizes into the arena. Called when the title disappears.</param>
    public async Task PlayIntro(Action spawnPrizes)
    {
        ServiceController.Get<GamePlayTextEffectController>().ForceStop();
        ServiceController.Get<PersistentConfettiView>().Play();
        _ = _title.PopIn();
        await Pause(TitleSeconds);
        ServiceController.Get<LevelProgressController>().Hide(instantly: false);
        spawnPrizes();
        await _title.ShrinkAndHide();
        _ = _timer.PopIn();
        await Pause(ReadySeconds);
    }

    public async Task AnimateAdditionalTime()
    {
        _timer.AnimateAddedTime((int)Rules.AdditionalTimeForRV, AddTimeSeconds);
        await Pause(AddTimeSeconds);
    }

    /// <summary>Shows the prizes, which are already in the wallet, and lets them fly to the header. A click skips this.</summary>
    public async Task ShowWonPrizes(GrantedPrizes prizes)
    {
        _ = _timer.ShrinkAndHide();
        if (prizes.All is [])
            return;
        _isLootFinished = false;
        _show.Play(() => AnimateWonPrizes(prizes));
        await Wait.Until(() => _isLootFinished).CancelIfDestroyed(this);
    }

    async Task AnimateWonPrizes(GrantedPrizes prizes)
    {
        _prizeGrid.Object.DestroyChildren();
        _prizeGrid.Columns = Math.Min(PrizesInRow, prizes.All.Count);
        _lootScreen.Object.IsActive = true;
        _lootScreen.Alpha = 0;
        _ = _lootScreen.FadeTo(1, FadeSeconds);
        ServiceController.Get<PersistentConfettiView>().Play();
        prizes.ShowPreviousBalances();
        Element[] cards = [.. prizes.All.Select(new UiKit().Prize)];
        foreach (var card in cards)
        {
            _prizeGrid.Add(card);
            _ = card.PopIn();
            await _show.Pause(SecondsBetweenPrizes);
        }
        await _show.Pause(ViewPrizesSeconds);
        prizes.FlyToHeader(cards);
        await _show.Pause(FlightSeconds);
        _isLootFinished = true;
    }

    static async Task Pause(float seconds) => await Wait.Seconds(seconds);
}

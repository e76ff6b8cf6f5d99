using Tolva2.Audio;
using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Events;

/// <summary>Lies over a bonus round: says that it begins, counts, and shows at the end what it brought.</summary>
public sealed class BonusGameScreenView : UIScreenView
{
    const float TitleSeconds = 1.3f;
    const float ReadySeconds = 0.5f;
    const float AddedSeconds = 0.7f;
    const float FadeSeconds = 0.25f;
    const float PrizeDelay = 0.15f;
    const float LookSeconds = 0.9f;
    const float FlightSeconds = 1.1f;
    const int PrizesInRow = 3;

    static readonly Vector2 PrizeSize = new(250, 298);

    static readonly TextStyle TitleStyle = TextStyles.Headline with
    {
        Size = 120,
        Colour = Palette.Gold,
    };

    readonly Show _show;

    Element _title = null!;
    BonusGameTimerView _timer = null!;
    BonusGamePrizeCounterView _counters = null!;
    GameplayMinimapView _minimap = null!;
    Element _loot = null!;
    Grid _prizes = null!;
    bool _isEndSeen;

    public BonusGameScreenView() => _show = new(this, onFailure: () => _isEndSeen = true);

    static BonusGameConfig Rules => FeatureManager.Configuration.BonusGame.Config;

    protected internal override Element Build(Kit kit)
    {
        return kit.Layers(
            JoystickView.Make(kit),
            WindowEdgeFrame.MakeForMatch(
                topBarHeight: 0,
                _counters = BonusGamePrizeCounterView.Make(kit).At(TopRight, -36, -60),
                _minimap = GameplayMinimapView.Make(kit)
            ),
            _timer = BonusGameTimerView.Make(kit).At(Top, y: -50),
            kit.FullWidthLayers(
                _title = kit.Column(
                        kit.Text("InstantWin", TextStyles.Headline with { Size = 60 }, 1000, 90),
                        kit.Text("BonusGame/Round", TitleStyle, 980, 170)
                    )
                    .On(Middle, y: 610)
            ),
            _loot = kit.RaysScreen(
                "Anywhere",
                () => _show.TrySkip(),
                kit.ScalingLayers(
                    1.4f,
                    Middle,
                    kit.Text("BonusGame/Loot", TitleStyle, 1040, 170).On(Middle, y: 430),
                    _prizes = kit.Grid(PrizesInRow, PrizeSize).On(Middle, y: -40)
                )
            )
        );
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition: false, transitionParams);
        _loot.Object.IsActive = _timer.Object.IsActive = _title.Object.IsActive = false;
        _counters.Clear();
        _timer.Fill(Rules.BonusGameDuration);
        _minimap.Activate();
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        _minimap.Deactivate();
        ServiceController.TryGet<HeaderView>()?.Release();
        base.Close(useTransition, transitionParams);
    }

    /// <param name="layPrizes">Called when the title has been read.</param>
    public async Task ShowStart(Action layPrizes)
    {
        ServiceController.TryGet<GamePlayTextEffectController>()?.ForceStop();
        ServiceController.TryGet<PersistentConfettiView>()?.Play();
        _ = _title.PopIn();
        await Pause(TitleSeconds);
        ServiceController.TryGet<LevelProgressController>()?.Hide(instantly: false);
        layPrizes();
        _ = _title.ShrinkAndHide();
        _ = _timer.PopIn();
        await Pause(ReadySeconds);
    }

    public async Task ShowAdditionalTime()
    {
        _timer.Gain((int)Rules.AdditionalTimeForRV, AddedSeconds);
        await Pause(AddedSeconds);
    }

    /// <summary>Shows what is in the wallet already; a tap hurries it.</summary>
    public async Task ShowEnd(PaidPrizes prizes)
    {
        _ = _timer.ShrinkAndHide();
        if (prizes.All is [])
            return;
        _isEndSeen = false;
        _show.Play(() => ShowLoot(prizes));
        await Wait.Until(() => _isEndSeen).WhileAlive(this);
    }

    async Task ShowLoot(PaidPrizes prizes)
    {
        _prizes.Object.DestroyChildren();
        _prizes.Columns = Math.Min(PrizesInRow, prizes.All.Count);
        (_loot.Object.IsActive, _loot.Alpha) = (true, 0);
        _ = _loot.FadeTo(1, FadeSeconds);
        ServiceController.TryGet<PersistentConfettiView>()?.Play();
        prizes.ShowWallet();
        Element[] cards = [.. prizes.All.Select(new Kit().Prize)];
        foreach (var card in cards)
        {
            _prizes.Add(card);
            _ = card.PopIn();
            await _show.Pause(PrizeDelay);
        }
        await _show.Pause(LookSeconds);
        prizes.FlyFrom(cards);
        await _show.Pause(FlightSeconds);
        _isEndSeen = true;
    }

    static async Task Pause(float seconds) => await Wait.Seconds(seconds);
}

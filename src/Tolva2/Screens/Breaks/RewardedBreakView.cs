using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>
/// A short rest with a tip about the game, for which the player gets something. It lies over everything else, popups
/// included, and the game waits for it.
/// </summary>
public sealed class RewardedBreakView : UIPopupView
{
    const float Seconds = 5;
    const int BeginnerMatches = 5;

    /// <summary>What stands in the picture comes one after another.</summary>
    const float PictureDelay = 0.15f;

    const float FadeSeconds = 0.15f;

    readonly List<GameplayTip> _unreadTips = [];
    readonly RenderTarget _demoTarget = new(Tips.Width, Tips.Height);

    Action<bool>? _onAnswer;
    AutoNavigateView _time = null!;
    Element _tipPicture = null!;
    ArenaDemo? _demo;
    Label _tipText = null!;

    /// <summary>
    /// The card on which the break was taken; it makes room meanwhile, and mostly goes with the break. A popup that fills the window
    /// stays, since it hides what lies below.
    /// </summary>
    Element? _popupBelow;

    protected override bool PausesGame => true;

    protected internal override Element Build(UiKit kit)
    {
        var ring = kit.ProgressRing(190, Palette.Green, kit.Icon(Icons.Stopwatch, 110));
        _time = ring.Object.Add(
            new AutoNavigateView
            {
                StartsCountdownWhenEnabled = false,
                FillImage = ring.Fill,
                FillsUp = true,
            }
        );
        _time.Initialize(Seconds, () => EndBreak(isCompleted: true));
        var leave = kit.TextButton("LeaveBreak", GoBack, Palette.PlayerBlue);
        // It costs what the break was taken for.
        leave.IsCostlyToPress = true;
        return kit.Popup(
            "ShortBreak",
            close: null,
            _tipPicture = Tips.MakeTipBackground(kit),
            _tipText = kit.Text("", TextStyles.BodyText with { Size = 46 }, 760, 170),
            ring,
            leave
        );
    }

    /// <param name="onAnswer">Called once: true when the break is over, false when the player leaves it before.</param>
    /// <param name="tip">What the player reads; nothing to draw one.</param>
    public void Show(Action<bool>? onAnswer, GameplayTip? tip = null)
    {
        if (_onAnswer is not null)
        {
            onAnswer?.Invoke(false);
            return;
        }
        _onAnswer = onAnswer ?? (static _ => { });
        try
        {
            ShowTip(tip ?? PickTip());
            Open(useTransition: true);
            var popup = UIController.CurrentPopup?.Popup;
            _popupBelow = popup?.Height < Camera.CanvasSize.Y ? popup : null;
            _popupBelow?.FadeTo(0, FadeSeconds).On(TimeSource.Unscaled);
            _time.Play();
        }
        catch (Exception e)
        {
            Log.Error("The break cannot be shown", e);
            EndBreak(isCompleted: false);
        }
    }

    public override void GoBack() => EndBreak(isCompleted: false);

    /// <summary>It goes only with the whole game, and whoever waits for an answer goes too.</summary>
    protected override void OnDestroyed()
    {
        _onAnswer = null;
        Clock.Release(this);
        StopArenaDemo();
        base.OnDestroyed();
    }

    /// <summary>All of them come before one comes again; who has hardly played reads the rules first.</summary>
    GameplayTip PickTip()
    {
        if (_unreadTips.Count == 0)
        {
            _unreadTips.AddRange(Tips.All);
            Dice.Effects.Shuffle(_unreadTips);
            if (AnalyticsHelper.GetGameCount() < BeginnerMatches)
            {
                _unreadTips.RemoveAll(Tips.RuleTips.Contains);
                _unreadTips.AddRange(Tips.RuleTips.Reverse());
            }
        }
        var tip = _unreadTips[^1];
        _unreadTips.RemoveAt(_unreadTips.Count - 1);
        return tip;
    }

    void ShowTip(GameplayTip tip)
    {
        _tipText.TranslationKey = tip.TranslationKey;
        _tipPicture.Object.DestroyChildren();
        StopArenaDemo();
        if (tip.DemoCharacters.Length > 0)
            ShowArenaDemo(tip.DemoCharacters);
        var delay = 0f;
        foreach (var (picture, x, y, size) in tip.Pictures)
        {
            var thing = new UiKit().Icon(picture, size).On(ElementLayout.Middle, x, y);
            _tipPicture.Add(thing);
            var arrival = thing.PopIn().Delay(delay += PictureDelay);
            if (tip.DemoCharacters.Length == 0)
                arrival.OnComplete(() => thing.Object.Add(new UIBumpAnimation()));
        }
    }

    void ShowArenaDemo(DemoCharacterSettings[] characters)
    {
        _demo = ArenaDemo.Show(characters, _demoTarget);
        var film = New<Image>("Film");
        film.Target = _demoTarget;
        _tipPicture.Add(film);
        film.FillParent();
    }

    void StopArenaDemo()
    {
        _demo?.Object.Destroy();
        _demo = null;
    }

    protected override void OnClosed()
    {
        StopArenaDemo();
        _popupBelow.AliveOrNull()?.FadeTo(1, FadeSeconds).On(TimeSource.Unscaled);
        base.OnClosed();
    }

    void EndBreak(bool isCompleted)
    {
        if (_onAnswer is not { } answer)
            return;
        _onAnswer = null;
        _time.Stop();
        Close(useTransition: true);
        answer(isCompleted);
    }
}

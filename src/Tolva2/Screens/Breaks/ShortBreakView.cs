using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>
/// A short rest with a tip about the game, for which the player gets something. It lies over everything else, popups
/// included, and the game waits for it.
/// </summary>
public sealed class ShortBreakView : UIPopupView
{
    const float Seconds = 5;
    const int BeginnerMatches = 5;

    /// <summary>What stands in the picture comes one after another.</summary>
    const float ThingDelay = 0.15f;

    const float FadeSeconds = 0.15f;

    readonly List<Tip> _unread = [];
    readonly RenderTarget _film = new(Tips.Width, Tips.Height);

    Action<bool>? _answer;
    AutoNavigateView _time = null!;
    Element _picture = null!;
    ArenaDemo? _arena;
    Label _tip = null!;

    /// <summary>
    /// The card on which the break was taken; it makes room meanwhile, and mostly goes with the break. A popup that fills the window
    /// stays, since it hides what lies below.
    /// </summary>
    Element? _cardBelow;

    protected override bool PausesGame => true;

    protected internal override Element Build(Kit kit)
    {
        var ring = kit.ProgressRing(190, Palette.Green, kit.Icon(Icons.Stopwatch, 110));
        _time = ring.Object.Add(
            new AutoNavigateView
            {
                PlaysWhenEnabled = false,
                FillImage = ring.Fill,
                ReverseFill = true,
            }
        );
        _time.Initialize(Seconds, () => End(isOver: true));
        var leave = kit.TextButton("LeaveBreak", GoBack, Palette.PlayerBlue);
        // It costs what the break was taken for.
        leave.IsCostlyToPress = true;
        return kit.Popup(
            "ShortBreak",
            close: null,
            _picture = Tips.MakeArena(kit),
            _tip = kit.Text("", TextStyles.BodyText with { Size = 46 }, 760, 170),
            ring,
            leave
        );
    }

    /// <param name="answered">Called once: true when the break is over, false when the player leaves it before.</param>
    /// <param name="tip">What the player reads; nothing to draw one.</param>
    public void Show(Action<bool>? answered, Tip? tip = null)
    {
        if (_answer is not null)
        {
            answered?.Invoke(false);
            return;
        }
        _answer = answered ?? (static _ => { });
        try
        {
            ShowTip(tip ?? DrawTip());
            Open(useTransition: true);
            var popup = UIController.CurrentPopup?.Popup;
            _cardBelow = popup?.Height < Camera.CanvasSize.Y ? popup : null;
            _cardBelow?.FadeTo(0, FadeSeconds).On(TimeSource.Unscaled);
            _time.Play();
        }
        catch (Exception e)
        {
            Log.Error("The break cannot be shown", e);
            End(isOver: false);
        }
    }

    public override void GoBack() => End(isOver: false);

    /// <summary>It goes only with the whole game, and whoever waits for an answer goes too.</summary>
    protected override void OnDestroyed()
    {
        _answer = null;
        Clock.Release(this);
        StopFilm();
        base.OnDestroyed();
    }

    /// <summary>All of them come before one comes again; who has hardly played reads the rules first.</summary>
    Tip DrawTip()
    {
        if (_unread.Count == 0)
        {
            _unread.AddRange(Tips.All);
            Dice.Effects.Shuffle(_unread);
            if (AnalyticsHelper.GetGameCount() < BeginnerMatches)
            {
                _unread.RemoveAll(Tips.Rules.Contains);
                _unread.AddRange(Tips.Rules.Reverse());
            }
        }
        var tip = _unread[^1];
        _unread.RemoveAt(_unread.Count - 1);
        return tip;
    }

    void ShowTip(Tip tip)
    {
        _tip.TranslationKey = tip.TranslationKey;
        _picture.Object.DestroyChildren();
        StopFilm();
        if (tip.DemoCharacters.Length > 0)
            ShowFilm(tip.DemoCharacters);
        var delay = 0f;
        foreach (var (picture, x, y, size) in tip.Pictures)
        {
            var thing = new Kit().Icon(picture, size).On(ElementLayout.Middle, x, y);
            _picture.Add(thing);
            var arrival = thing.PopIn().Delay(delay += ThingDelay);
            if (tip.DemoCharacters.Length == 0)
                arrival.OnComplete(() => thing.Object.Add(new UIBumpAnimation()));
        }
    }

    void ShowFilm(DemoCharacterSettings[] runners)
    {
        _arena = ArenaDemo.Show(runners, _film);
        var film = New<Image>("Film");
        film.Target = _film;
        _picture.Add(film);
        film.FillParent();
    }

    void StopFilm()
    {
        _arena?.Object.Destroy();
        _arena = null;
    }

    protected override void OnClosed()
    {
        StopFilm();
        _cardBelow.AliveOrNull()?.FadeTo(1, FadeSeconds).On(TimeSource.Unscaled);
        base.OnClosed();
    }

    void End(bool isOver)
    {
        if (_answer is not { } answer)
            return;
        _answer = null;
        _time.Stop();
        Close(useTransition: true);
        answer(isOver);
    }
}

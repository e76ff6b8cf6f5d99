using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Shows small texts that fly up, such as "+2%", one after another.</summary>
public sealed class FlyingTextController : Element, IService
{
    /// <summary>Seconds between two texts, so that they do not overlap.</summary>
    const float Interval = 0.35f;

    /// <summary>Number of the kill icon, for texts that refer to icons by number.</summary>
    const int KillSpriteIndex = 2;

    /// <summary>Start position above the name of the player's character, even while the character jumps.</summary>
    static readonly Vector2 AbovePlayer = new(540, 1175);

    /// <summary>Start position near the top of the screen, below the notifications.</summary>
    static readonly Vector2 TopMiddle = new(540, 1400);

    /// <summary>Start position on the screen after a match, where the country is in the middle.</summary>
    static readonly Vector2 AfterMatch = new(540, 1330);

    readonly CachedService<GamePlayTextEffectController> _headlines = new();
    readonly CachedService<GameplayController> _match = new();
    readonly Queue<FlyingTextData> _queue = [];
    readonly List<GameplayFlyingTextView> _pool = [];
    readonly UiKit _kit = new();

    /// <summary>Parent of most texts. It is as wide as the window, because texts can appear beside the canvas.</summary>
    readonly FullWidthElement _frame;

    bool _isDisplayingText;
    bool _forceStop;
    bool _isDefaultGameMode = true;
    bool _isMatchOver;

    public FlyingTextController()
        : base("Flying Texts") => Add(_frame = new FullWidthElement("Frame"));

    /// <summary>Raised when a text appears on the screen.</summary>
    public event Action<FlyingTextData>? FlyingTextTriggered;

    /// <summary>Types of text that are not shown in the current match. Cleared when a match starts.</summary>
    public HashSet<GameplayFlyingTextType> IgnoreTypes { get; } = [];

    /// <summary>
    /// Whether texts start near the top of the screen, because the power icons of a hero are above the character. False in the
    /// bonus game after a victory, where heroes have no powers.
    /// </summary>
    public bool IsToastsRepositioning =>
        _isDefaultGameMode
        && _match.TryGet()?.MainPlayer is not { IsVictorious: true }
        && (
            FeatureManager.Configuration.GameplayVfx.Config.IsToastsRepositioning
            || CharactersManager.SelectedHero is not null
        );

    public void OnServiceInitialize()
    {
        TextSprites.Add("KILL", Icons.Kill, number: KillSpriteIndex);
        EventBus.GameStartedAllModes += OnGameStarted;
        EventBus.GameFinishedAllModes += OnGameFinished;
    }

    /// <summary>Shows how much experience (XP) the player has just received.</summary>
    /// <param name="source">Element from which the text flies up, or null for the default position.</param>
    /// <param name="delay">Seconds until the text appears.</param>
    public static void ShowExperienceGain(int gain, Element? source = null, float delay = 0) =>
        ServiceController
            .Get<FlyingTextController>()
            .ShowText(new(GameplayFlyingTextType.XP, gain, Colour.White, delay, Origin: source));

    /// <summary>Shows a text after all that wait already. Headlines leave no room for texts near the top of the screen.</summary>
    public void ShowText(FlyingTextData data)
    {
        if (
            IgnoreTypes.Contains(data.Type) || (IsToastsRepositioning && _headlines.Get().IsShowing)
        )
            return;
        _queue.Enqueue(data);
        if (!_isDisplayingText)
            StartRoutine(DisplayQueuedTexts());
    }

    /// <summary>Hides all texts, and discards those that are still waiting.</summary>
    public void ForceHideAll()
    {
        _forceStop = true;
        _queue.Clear();
        foreach (var view in _pool)
            view.Stop();
    }

    protected override void OnDisabled()
    {
        _isDisplayingText = false;
        base.OnDisabled();
    }

    protected override void OnDestroyed()
    {
        EventBus.GameStartedAllModes -= OnGameStarted;
        EventBus.GameFinishedAllModes -= OnGameFinished;
        base.OnDestroyed();
    }

    void OnGameStarted(GameMode mode)
    {
        _isDefaultGameMode = mode == GameMode.Default;
        _isMatchOver = false;
        IgnoreTypes.Clear();
    }

    void OnGameFinished(GameMode mode)
    {
        _isMatchOver = true;
        ForceHideAll();
        _headlines.Get().ForceStop();
    }

    IEnumerator<Wait> DisplayQueuedTexts()
    {
        _isDisplayingText = true;
        while (_queue.TryDequeue(out var data))
        {
            _forceStop = false;
            if (data.Delay > 0)
                yield return Wait.Seconds(data.Delay);
            if (_forceStop)
                continue;
            Show(data);
            yield return Wait.Seconds(data.CustomInterval > 0 ? data.CustomInterval : Interval);
        }
        _isDisplayingText = false;
    }

    /// <summary>Shows a text. If it starts at an element of a popup, it becomes part of the popup and closes with it.</summary>
    void Show(FlyingTextData data)
    {
        _pool.RemoveAll(static view => !view.IsAlive());
        var view = _pool.FindLast(static view => !view.IsRunning);
        if (view is null)
            _pool.Add(view = new GameplayFlyingTextView(_kit));
        var origin = data.Origin.AliveOrNull();
        Element parent = origin?.Object.GetInParents<UIPopupView>() is { } popup ? popup : _frame;
        if (view.ParentElement != parent)
            parent.Add(view);
        var defaultPosition =
            _isMatchOver ? AfterMatch
            : IsToastsRepositioning ? TopMiddle
            : AbovePlayer;
        view.StartFlying(
            data,
            origin?.CanvasCentre ?? defaultPosition,
            origin is null && IsToastsRepositioning
        );
        Safely.Raise(FlyingTextTriggered, data);
    }
}

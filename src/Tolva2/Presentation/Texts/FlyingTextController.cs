using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Lets small texts rise one after another, so that each can be read. A headline takes their place: they wait for its end.</summary>
public sealed class FlyingTextController : Element, IService
{
    /// <summary>So that the next one does not touch the one before.</summary>
    const float Interval = 0.4f;

    /// <summary>Texts may also name the sign of a kill by this.</summary>
    const int KillSpriteIndex = 2;

    /// <summary>Above the name of the player, who is in the middle of the screen.</summary>
    static readonly Vector2 AbovePlayer = new(540, 1180);

    /// <summary>Below the banners at the upper edge.</summary>
    static readonly Vector2 TopMiddle = new(540, 1400);

    /// <summary>On the country, which is in the middle of the screen after a match.</summary>
    static readonly Vector2 AfterMatch = new(540, 1330);

    readonly CachedService<GamePlayTextEffectController> _headlines = new();
    readonly CachedService<GameplayController> _match = new();
    readonly List<FlyingTextData> _queue = [];
    readonly List<GameplayFlyingTextView> _pool = [];
    readonly UiKit _kit = new();

    /// <summary>Some rise beside the canvas.</summary>
    FullWidthElement _frame = null!;

    bool _isDisplayingText;
    bool _forceStop;
    bool _isDefaultGameMode = true;
    bool _isMatchOver;

    /// <summary>Raised for each text as it shows.</summary>
    public event Action<FlyingTextData>? FlyingTextTriggered;

    /// <summary>What is not told in this match.</summary>
    public HashSet<GameplayFlyingTextType> IgnoreTypes { get; } = [];

    /// <summary>
    /// Texts start at the upper edge: where the character has powers, those have their place above its name. In a bonus round there
    /// are none.
    /// </summary>
    public bool IsToastsRepositioning =>
        _isDefaultGameMode
        && _match.TryGet()?.MainPlayer is not { IsVictorious: true }
        && (
            FeatureManager.Configuration.GameplayVfx.Config.IsToastsRepositioning
            || CharactersManager.SelectedHero is not null
        );

    bool IsHeadlineShowing => _headlines.TryGet() is { IsShowing: true };

    public static FlyingTextController Make(SceneObject parent)
    {
        var texts = New<FlyingTextController>("Flying Texts", parent);
        texts._frame = New<FullWidthElement>("Frame", texts.Object);
        return texts;
    }

    public void OnServiceInitialize()
    {
        TextSprites.Add("KILL", Icons.Kill, number: KillSpriteIndex);
        EventBus.GameStartedAllModes += OnGameStarted;
        EventBus.GameFinishedAllModes += OnGameFinished;
    }

    /// <summary>Tells of experience that was paid.</summary>
    /// <param name="source">Where it is seen to rise; the usual place without one.</param>
    /// <param name="delay">Seconds until it is seen.</param>
    public static void ShowExperienceGain(int gain, Element? source = null, float delay = 0) =>
        ServiceController
            .TryGet<FlyingTextController>()
            ?.ShowText(new(GameplayFlyingTextType.XP, gain, Colour.White, delay, Origin: source));

    public void ShowText(FlyingTextData data)
    {
        if (IgnoreTypes.Contains(data.Type))
            return;
        if (IsHeadlineShowing)
            MergeIntoQueue(data);
        else
            _queue.Add(data);
        if (!_isDisplayingText)
            StartRoutine(DisplayQueuedTexts());
    }

    /// <summary>A headline comes. What nobody can have read yet comes again after it.</summary>
    public void PostponeUnreadTexts()
    {
        FlyingTextData[] unread =
        [
            .. _pool.Select(view => view.UnreadData).OfType<FlyingTextData>(),
            .. _queue,
        ];
        ForceHideAll();
        foreach (var data in unread)
            MergeIntoQueue(data);
        if (!_isDisplayingText)
            StartRoutine(DisplayQueuedTexts());
    }

    /// <summary>Takes away what is there and what waits.</summary>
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
        _headlines.TryGet()?.ForceStop();
    }

    IEnumerator<Wait> DisplayQueuedTexts()
    {
        _isDisplayingText = true;
        while (_queue.Count > 0)
        {
            if (IsHeadlineShowing)
            {
                yield return Wait.NextFrame;
                continue;
            }
            var data = _queue[0];
            _queue.RemoveAt(0);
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

    /// <summary>For after the headline, which itself tells of kills. What is gained meanwhile is added up.</summary>
    void MergeIntoQueue(FlyingTextData data)
    {
        if (data.Type == GameplayFlyingTextType.Kill)
            return;
        var same = _queue.FindIndex(kept => (kept.Type, kept.Color) == (data.Type, data.Color));
        if (same < 0)
            _queue.Add(data);
        else
            _queue[same] = data with { Value = MathF.Round(_queue[same].Value + data.Value, 1) };
    }

    /// <summary>Above a popup that tells it, and gone with that.</summary>
    void Show(FlyingTextData data)
    {
        _pool.RemoveAll(static view => !view.IsAlive());
        var view = _pool.FindLast(static view => !view.IsRunning);
        if (view is null)
            _pool.Add(view = GameplayFlyingTextView.Make(_kit));
        var origin = data.Origin.AliveOrNull();
        Element layer = origin?.Object.GetInParents<UIPopupView>() is { } popup ? popup : _frame;
        if (view.ParentElement != layer)
            layer.Add(view);
        var usual =
            _isMatchOver ? AfterMatch
            : IsToastsRepositioning ? TopMiddle
            : AbovePlayer;
        view.StartFlying(
            data,
            origin?.CanvasCentre ?? usual,
            origin is null && IsToastsRepositioning
        );
        Safely.Raise(FlyingTextTriggered, data);
    }
}

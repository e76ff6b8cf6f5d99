using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Shows small texts that fly up, such as "+2%", one after another. While a headline is visible, they start below the player.
/// </summary>
public sealed class FlyingTextController : Element, IService
{
    /// <summary>Seconds between two texts, so that they do not overlap.</summary>
    const float Interval = 0.5f;

    /// <summary>Number of the kill icon, for texts that refer to icons by number.</summary>
    const int KillSpriteIndex = 2;

    /// <summary>How much wider a text is if it ends with the name of the character who took the land.</summary>
    const float WidthFactorWithTaker = 1.5f;

    /// <summary>Distance from the top of the player's name to the middle of a small text above it.</summary>
    const float HeightAboveName = 45;

    /// <summary>Least height of the start position above the player's character, whose name can also be below it.</summary>
    const float MinHeightAbovePlayer = 150;

    /// <summary>
    /// Distance of the start position below the player's character if another character is above them. The player's name fits between.
    /// </summary>
    const float DepthBelowPlayer = 220;

    /// <summary>Distance of the start position from the player's character while a headline is visible above it.</summary>
    static readonly Vector2 BelowPlayer = new(0, -400);

    /// <summary>How far aside a text can start, in canvas units, if another character's name is in its way.</summary>
    static readonly float[] Sidesteps = [0, 190, -190];

    /// <summary>Area around a text's start position in which the middle of a name would be covered, in canvas units.</summary>
    static readonly Bounds NameFreeArea = new(new(-150, -45), new(150, 230));

    /// <summary>Start position near the top of the screen. The text disappears before it reaches the prize icons.</summary>
    static readonly Vector2 TopMiddle = new(540, 1400);

    /// <summary>Start position on the screen after a match, where the country is in the middle.</summary>
    static readonly Vector2 AfterMatch = new(540, 1330);

    readonly CachedService<GamePlayTextEffectController> _headlines = new();
    readonly CachedService<GameplayController> _match = new();
    readonly CachedService<MainCameraController> _camera = new();
    readonly CachedService<UIController> _ui = new();
    readonly List<FlyingTextData> _queue = [];
    readonly List<GameplayFlyingTextView> _pool = [];
    readonly UiKit _kit = new();

    /// <summary>Parent of most texts. It is as wide as the window, because texts can appear beside the canvas.</summary>
    readonly FullWidthElement _frame;

    /// <summary>Parent of texts right above or below the player's character. It moves with the character.</summary>
    readonly Element _playerFollower = new("Player Follower");

    bool _isDisplayingText;
    bool _forceStop;
    bool _isDefaultGameMode = true;
    bool _isMatchOver;

    /// <summary>Time until which texts wait, because another text has just appeared.</summary>
    float _nextTextTime;

    /// <summary>When the burst of the player's last kill is over. No text appears before.</summary>
    float _killBurstEndTime;

    public FlyingTextController()
        : base("Flying Texts")
    {
        Add(_frame = new FullWidthElement("Frame"));
        _frame.Add(_playerFollower);
    }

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

    bool IsHeadlineShowing => _headlines.Get().IsShowing;

    /// <summary>
    /// Where the player is on the canvas, because the camera follows them. Without an arena, this is the middle of the screen.
    /// </summary>
    Vector2 PlayerPosition =>
        _camera.TryGet() is { } view
            ? view.Camera.WorldToCanvas(view.Position)
            : Camera.CanvasSize / 2;

    public void OnServiceInitialize()
    {
        TextSprites.Add("KILL", Icons.Kill, number: KillSpriteIndex);
        EventBus.GameStartedAllModes += OnGameStarted;
        EventBus.GameFinishedAllModes += OnGameFinished;
        EventBus.OpponentKilled += OnOpponentKilled;
    }

    /// <summary>Shows how much experience (XP) the player has just received.</summary>
    /// <param name="source">Element from which the text flies up, or null for the default position.</param>
    /// <param name="delay">Seconds until the text appears.</param>
    public static void ShowExperienceGain(int gain, Element? source = null, float delay = 0) =>
        ServiceController
            .Get<FlyingTextController>()
            .ShowText(new(GameplayFlyingTextType.XP, gain, Colour.White, delay, Origin: source));

    public void ShowText(FlyingTextData data)
    {
        // Many headlines announce kills already.
        if (
            IgnoreTypes.Contains(data.Type)
            || (data.Type == GameplayFlyingTextType.Kill && IsHeadlineShowing)
        )
            return;
        // Kills come last, because the HUD counts them too.
        var firstKill =
            data.Type == GameplayFlyingTextType.Kill
                ? -1
                : _queue.FindIndex(static waiting => waiting.Type == GameplayFlyingTextType.Kill);
        _queue.Insert(firstKill < 0 ? _queue.Count : firstKill, data);
        if (!_isDisplayingText)
            StartRoutine(DisplayQueuedTexts());
    }

    /// <summary>Makes room for a headline. Texts that were visible too briefly to be read appear again below the player.</summary>
    public void MakeRoomForHeadline()
    {
        FlyingTextData[] unread =
        [
            .. _pool.Select(view => view.UnreadData).OfType<FlyingTextData>(),
            .. _queue,
        ];
        ForceHideAll();
        _nextTextTime = 0;
        foreach (var data in unread)
            ShowText(data);
    }

    /// <summary>Hides all texts, and discards those that are still waiting.</summary>
    public void ForceHideAll()
    {
        _forceStop = true;
        _queue.Clear();
        foreach (var view in _pool)
            view.Stop();
    }

    protected override void OnLateUpdate() => FollowPlayer();

    protected override void OnDisabled()
    {
        _isDisplayingText = false;
        base.OnDisabled();
    }

    protected override void OnDestroyed()
    {
        EventBus.GameStartedAllModes -= OnGameStarted;
        EventBus.GameFinishedAllModes -= OnGameFinished;
        EventBus.OpponentKilled -= OnOpponentKilled;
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

    void OnOpponentKilled(CharacterModel? hero, bool opponentWasKing) =>
        _killBurstEndTime = Clock.Time + PlayerParticlesManager.KillBurstSeconds;

    IEnumerator<Wait> DisplayQueuedTexts()
    {
        _isDisplayingText = true;
        while (_queue.Count > 0)
        {
            if (Clock.Time < MathF.Max(_nextTextTime, _killBurstEndTime))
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
            _nextTextTime = Clock.Time + (data.CustomInterval > 0 ? data.CustomInterval : Interval);
        }
        _isDisplayingText = false;
    }

    /// <summary>
    /// Shows a text, or adds newly won land to the number of an earlier gain that is still visible. A text that starts at an element
    /// of a screen does not appear if the player has left that screen meanwhile.
    /// </summary>
    void Show(FlyingTextData data)
    {
        if (
            data.Origin.AliveOrNull()?.Object.GetInParents<UIScreenView>() is { } screen
            && screen != _ui.Get().CurrentScreen
        )
            return;
        _pool.RemoveAll(static view => !view.IsAlive());
        if (!_pool.Exists(view => view.TryAddLandGain(data)))
            ShowInFreeView(data);
        Safely.Raise(FlyingTextTriggered, data);
    }

    /// <summary>
    /// Shows a text in a view that is not in use. If the text starts at an element of a popup, it becomes part of the popup and closes
    /// with it.
    /// </summary>
    void ShowInFreeView(FlyingTextData data)
    {
        var view = _pool.FindLast(static view => !view.IsRunning);
        if (view is null)
            _pool.Add(view = new GameplayFlyingTextView(_kit));
        var origin = data.Origin.AliveOrNull();
        var startsAtTop = IsToastsRepositioning && !IsHeadlineShowing;
        view.FollowsPlayer = origin is null && !_isMatchOver && !startsAtTop && !IsHeadlineShowing;
        Element parent =
            origin?.Object.GetInParents<UIPopupView>() is { } popup ? popup
            : view.FollowsPlayer ? _playerFollower
            : _frame;
        if (view.ParentElement != parent)
            parent.Add(view);
        FollowPlayer();
        var widthFactor = data.Taker is null ? 1 : WidthFactorWithTaker;
        var defaultPosition =
            _isMatchOver ? AfterMatch
            : view.FollowsPlayer ? FindStartNearPlayer(widthFactor)
            : FindStartBesideNames(
                startsAtTop ? TopMiddle : PlayerPosition + BelowPlayer,
                widthFactor
            );
        view.StartFlying(
            data,
            origin?.CanvasCentre ?? defaultPosition,
            origin is null && startsAtTop
        );
        MakeRoomFor(view);
    }

    /// <summary>Moves older texts up, so that the new one, which starts below them, covers none of them.</summary>
    void MakeRoomFor(GameplayFlyingTextView newText)
    {
        var overlap = _pool.Max(older => older.MeasureOverlap(newText));
        if (overlap <= 0)
            return;
        foreach (var view in _pool)
            if (view != newText)
                view.MoveUp(overlap);
    }

    void FollowPlayer() => _playerFollower.Position = UserInterface.CanvasToWorld(PlayerPosition);

    /// <summary>Returns a position above the player, or below if the text would cover a character above.</summary>
    Vector2 FindStartNearPlayer(float widthFactor)
    {
        var above = FindStartAbovePlayer();
        var below = PlayerPosition - new Vector2(0, DepthBelowPlayer);
        return CoversCharacter(above, widthFactor) && !CoversCharacter(below, widthFactor)
            ? below
            : above;
    }

    /// <summary>Returns a position right above the player's name, so that nobody takes the text for that of a rival.</summary>
    Vector2 FindStartAbovePlayer()
    {
        var start = PlayerPosition + new Vector2(0, MinHeightAbovePlayer);
        if (
            _camera.TryGet() is { } view
            && IGameModeController.Current?.MainPlayer?.UIContainer.AliveOrNull()
                is PlayerHudView name
        )
            start.Y = MathF.Max(
                start.Y,
                view.Camera.WorldToCanvas(name.NameArea.Max.WithZ(0)).Y + HeightAboveName
            );
        return start;
    }

    /// <summary>Returns the position, or one beside it if the text would cover another character's name.</summary>
    Vector2 FindStartBesideNames(Vector2 position, float widthFactor)
    {
        foreach (var sidestep in Sidesteps)
            if (
                position + new Vector2(sidestep * widthFactor, 0) is var start
                && !CoversCharacter(start, widthFactor)
            )
                return start;
        return position;
    }

    /// <summary>Whether a text that starts there would cover another character or its name.</summary>
    bool CoversCharacter(Vector2 start, float widthFactor)
    {
        if (_camera.TryGet() is not { } view || IGameModeController.Current is not { } mode)
            return false;
        foreach (var character in mode.Characters)
            if (
                character is { IsLocalPlayer: false, IsDead: false }
                && character.UIContainer.AliveOrNull() is { } name
                && NameFreeArea.Contains(
                    (view.Camera.WorldToCanvas(name.Position) - start) / new Vector2(widthFactor, 1)
                )
            )
                return true;
        return false;
    }
}

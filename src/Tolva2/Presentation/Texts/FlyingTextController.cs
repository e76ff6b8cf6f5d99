using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Shows small texts such as "+2%". Near the player there is only one at a time: the next one waits until it was read, and then
/// replaces it. It appears above the player. Lost land is always shown at the same place, far from the player.
/// </summary>
public sealed class FlyingTextController : Element, IService
{
    /// <summary>Least number of seconds between two texts.</summary>
    const float Interval = 0.5f;

    /// <summary>Number of the kill icon, for texts that refer to icons by number.</summary>
    const int KillSpriteIndex = 2;

    /// <summary>Distance from the upper edge of the player's name to the middle of a text above it.</summary>
    const float DistanceFromName = 50;

    /// <summary>Least height of the start position above the player's character, whose name can also be below it.</summary>
    const float MinHeightAbovePlayer = 150;

    /// <summary>How far aside a text can start, in canvas units, if another character's name is in its way.</summary>
    static readonly float[] Sidesteps = [0, 190, -190];

    /// <summary>
    /// Area around a text's start position in which no name may be, in canvas units. The text would cover the name, or the character
    /// below it.
    /// </summary>
    static readonly Bounds NameFreeArea = new(new(-150, -45), new(150, 330));

    /// <summary>Start position near the top of the screen. The text disappears before it reaches the prize icons.</summary>
    static readonly Vector2 TopMiddle = new(540, 1400);

    /// <summary>Start position on the screen after a match, where the country is in the middle.</summary>
    static readonly Vector2 AfterMatch = new(540, 1330);

    /// <summary>Position of texts about lost land in a tall window, where the HUD leaves no room above headlines.</summary>
    static readonly Vector2 LossInTallWindow = new(540, 480);

    readonly CachedService<GamePlayTextEffectController> _headlines = new();
    readonly CachedService<GameplayController> _match = new();
    readonly CachedService<MainCameraController> _camera = new();
    readonly CachedService<UIController> _ui = new();
    readonly List<FlyingTextData> _queue = [];
    readonly List<GameplayFlyingTextView> _pool = [];
    readonly UiKit _kit = new();

    /// <summary>Parent of most texts. It is as wide as the window, because texts can appear beside the canvas.</summary>
    readonly FullWidthElement _frame;

    /// <summary>Parent of texts above the player's character. It moves with the character.</summary>
    readonly Element _playerFollower = new("Player Follower");

    /// <summary>
    /// Height above the player at which the last text started, or infinity if it does not follow the player. If the name rises, for
    /// example while the character hops, the text rises too.
    /// </summary>
    float _startHeight = float.PositiveInfinity;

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

    Vector2 LossPosition =>
        FullWidthElement.IsWindowLandscape
            ? _headlines.Get().ScreenView.PositionAboveHeadline
            : LossInTallWindow;

    bool IsHeadlineShowing => _headlines.Get().IsShowing;

    /// <summary>
    /// Where the player is on the canvas, because the camera follows them. Without an arena, this is the middle of the screen.
    /// </summary>
    Vector2 PlayerPosition =>
        _camera.TryGet() is { } view
            ? view.Camera.WorldToCanvas(view.Position)
            : Camera.CanvasSize / 2;

    /// <summary>Area of the player's name on the canvas, or null if no name is shown.</summary>
    Bounds? NameOnCanvas =>
        _camera.TryGet()?.Camera is { } camera
        && IGameModeController.Current?.MainPlayer?.UIContainer.AliveOrNull() is PlayerHudView tag
            ? new(
                camera.WorldToCanvas(tag.NameArea.Min.WithZ(0)),
                camera.WorldToCanvas(tag.NameArea.Max.WithZ(0))
            )
            : null;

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
        var next = _queue.FindIndex(waiting => waiting.Urgency < data.Urgency);
        _queue.Insert(next < 0 ? _queue.Count : next, data);
        if (!_isDisplayingText)
            StartRoutine(DisplayQueuedTexts());
    }

    /// <summary>Makes room for a headline. Texts that were visible too briefly to be read appear again.</summary>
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
            if (
                Clock.Time < MathF.Max(_nextTextTime, _killBurstEndTime)
                || MustWaitForVisibleText(_queue[0])
            )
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

    bool MustWaitForVisibleText(FlyingTextData data)
    {
        foreach (var view in _pool)
            if (view.IsAlive() && view.MustBeReadBefore(data))
                return true;
        return false;
    }

    /// <summary>
    /// Shows a text, or adds its number to that of a visible text of the same kind. A text that starts at an element of a screen does
    /// not appear if the player has left that screen meanwhile.
    /// </summary>
    void Show(FlyingTextData data)
    {
        if (
            data.Origin.AliveOrNull()?.Object.GetInParents<UIScreenView>() is { } screen
            && screen != _ui.Get().CurrentScreen
        )
            return;
        _pool.RemoveAll(static view => !view.IsAlive());
        if (!_pool.Exists(view => view.TryAdd(data)))
            ShowInFreeView(data);
        Safely.Raise(FlyingTextTriggered, data);
    }

    /// <summary>
    /// Shows a text in a view that is not in use. If the text starts at an element of a popup, it becomes part of the popup and closes
    /// with it.
    /// </summary>
    void ShowInFreeView(FlyingTextData data)
    {
        if (data.Origin is null)
            foreach (var older in _pool)
                older.GiveWay();
        var view = _pool.FindLast(static view => !view.IsRunning);
        if (view is null)
            _pool.Add(view = new GameplayFlyingTextView(_kit));
        var origin = data.Origin.AliveOrNull();
        var startsAtTop = IsToastsRepositioning && !IsHeadlineShowing;
        view.FollowsPlayer = origin is null && !_isMatchOver && !startsAtTop && !data.IsLandLoss;
        view.IsBelowHeadline = view.FollowsPlayer && IsHeadlineShowing;
        Element parent =
            origin?.Object.GetInParents<UIPopupView>() is { } popup ? popup
            : view.FollowsPlayer ? _playerFollower
            : _frame;
        if (view.ParentElement != parent)
            parent.Add(view);
        var defaultPosition =
            _isMatchOver ? AfterMatch
            : data.IsLandLoss ? LossPosition
            : FindStartBesideNames(startsAtTop ? TopMiddle : FindStartAbovePlayer());
        _startHeight = view.FollowsPlayer
            ? defaultPosition.Y - PlayerPosition.Y
            : float.PositiveInfinity;
        FollowPlayer();
        view.StartFlying(
            data,
            origin?.CanvasCentre ?? defaultPosition,
            origin is null && startsAtTop
        );
    }

    void FollowPlayer()
    {
        var position = PlayerPosition;
        var rise = Math.Max(0, FindStartAbovePlayer().Y - position.Y - _startHeight);
        _playerFollower.Position = UserInterface.CanvasToWorld(position + new Vector2(0, rise));
    }

    /// <summary>Returns a position right above the player's name, so that nobody takes the text for that of a rival.</summary>
    Vector2 FindStartAbovePlayer() =>
        PlayerPosition with
        {
            Y = MathF.Max(
                PlayerPosition.Y + MinHeightAbovePlayer,
                NameOnCanvas is { } name ? name.Max.Y + DistanceFromName : 0
            ),
        };

    /// <summary>Returns the position, or one beside it if the text would cover another character's name.</summary>
    Vector2 FindStartBesideNames(Vector2 position)
    {
        foreach (var sidestep in Sidesteps)
            if (position + new Vector2(sidestep, 0) is var start && !CoversCharacter(start))
                return start;
        return position;
    }

    /// <summary>Whether a text that starts there would cover another character or its name.</summary>
    bool CoversCharacter(Vector2 start)
    {
        if (_camera.TryGet() is not { } view || IGameModeController.Current is not { } mode)
            return false;
        foreach (var character in mode.Characters)
            if (
                character is { IsLocalPlayer: false, IsDead: false }
                && character.UIContainer.AliveOrNull() is { } name
                && NameFreeArea.Contains(view.Camera.WorldToCanvas(name.Position) - start)
            )
                return true;
        return false;
    }
}

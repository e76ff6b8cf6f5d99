using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Presentation;

/// <summary>
/// Hint for new players near the lower edge of the HUD: how to steer and win land, what is deadly, how to catch rivals, and what
/// their powers and power-ups do. Tells all players that a match goes on after its quest has won the country.
/// </summary>
public sealed class MatchHintView : Element
{
    /// <summary>Number of a player's first matches with hints about loops, dangers and rivals.</summary>
    const int MatchesWithBasicHints = 3;

    /// <summary>Number of a player's first matches with a hint while powers are charged.</summary>
    const int MatchesWithPowerHints = 8;

    /// <summary>Number of a player's first matches with a hint while a power-up is active.</summary>
    const int MatchesWithPowerUpHints = 12;

    /// <summary>
    /// Number of a player's first matches with hints about new things. Almost all of these things appear much earlier, so players
    /// with more matches know them, even if their saved progress is older than the hints.
    /// </summary>
    const int MatchesWithFirstTimeHints = 20;

    /// <summary>How long the arena stays free after a hint, unless the next one is urgent.</summary>
    const float SecondsBetweenHints = 4;

    /// <summary>
    /// How long most hints are visible in each match. Without this limit, a hint about a power that the player never uses would keep
    /// all others away.
    /// </summary>
    const float SecondsToRead = FirstTimeHints.HintSeconds;

    /// <summary>
    /// Translation keys of the hints about dangers, and about the goal of the game: some for each match, in the order in which a
    /// new player sees them.
    /// </summary>
    static readonly string[][] BasicHints =
    [
        ["RivalsCutTrails", "Tip/OwnTrail", "Tip/Countries"],
        ["RivalsCloseLoops", "Tip/LongTrail"],
        ["Tip/TakeLand", "Tip/SmallLoops"],
    ];

    /// <summary>Translation key of the first hint about loops, for players who are at home or have just left.</summary>
    const string LeaveHint = "LeaveYourLand";

    /// <summary>How long the first hint about loops stays at least. Some players have a long trail before they first steer.</summary>
    const float MinLeaveHintSeconds = 2;

    /// <summary>Translation key of the second hint about loops, for players with a long trail.</summary>
    const string ReturnHint = "ReturnToYourLand";

    /// <summary>Translation key of the hint about catching rivals.</summary>
    const string CatchHint = "Tip/CutTrail";

    /// <summary>Number of points of the drawn trail from which on it is long enough to be crossed.</summary>
    const int TrailPointsToCross = 26;

    /// <summary>How soon after a kill the land of the victim reaches the player at most.</summary>
    const float SecondsToReceiveLand = 0.2f;

    /// <summary>How long new players are warned when they turn back towards their trail.</summary>
    const float OwnTrailWarningSeconds = 3;

    /// <summary>New players who have not caught anybody in a match are told how to, if a rival's trail is this close.</summary>
    const float NearbyTrailDistance = 18;
    const float SecondsBetweenTrailSearches = 0.25f;

    /// <summary>How long the hint about catching rivals stays after a trail was close, so that it does not flicker.</summary>
    const float CatchHintSeconds = 3;

    /// <summary>How long the player is told that the match goes on although its quest has already won the country.</summary>
    const float QuestWonHintSeconds = 10;

    /// <summary>Height of the hint above the lower edge. In a narrow window, it must be above the minimap.</summary>
    const float HintY = 378;
    const float HintYInWideWindow = 215;
    const float HintHeight = 96;
    const float MaxLineWidth = 860;

    /// <summary>Width of the text beside the <see cref="LoopLessonView"/>, in a wide window.</summary>
    const float LineWidthBesideLesson = 440;
    const float LessonSpacing = 26;
    static readonly Insets LessonPadding = new(24, 20, 24, 20);
    static readonly Insets TextPadding = new(44, 22, 44, 22);

    /// <summary>Size of a hint with two long lines, in a narrow window.</summary>
    static readonly Vector2 MaxHintSize = new(MaxLineWidth + 88, 140);

    /// <summary>In a wide window, everything is smaller, but there is more room for the hint.</summary>
    const float ScaleInWideWindow = 1.4f;

    readonly CachedService<ZoneManager> _characters = new();
    readonly CachedService<WorldMapQuestTaskManager> _questTasks = new();
    readonly FirstTimeHints _firstTimeHints = new();
    readonly UnusedPowerFinder _unusedPowers;
    readonly PillLabel _pill;
    readonly LoopLessonView _lesson;

    /// <summary>For each result of <see cref="FindSubject"/>, how many seconds it has been visible in this match.</summary>
    readonly Dictionary<object, float> _visibleSeconds = [];

    /// <summary>
    /// Result of <see cref="FindSubject"/> that is explained now, for which device and language, and whether the text above the
    /// player's character already says how to activate their powers.
    /// </summary>
    (object? Subject, InputDevice Device, SupportedLanguage Language, bool HasPrompt) _shown;

    PlayerBase? _subscribedPlayer;
    int _matchNumber;
    bool _isWaitingForLoop;
    bool _hasClosedLoop;
    float _lastKillTime;

    /// <summary>When the warning about the own trail ends, or null if the player has not turned back towards this trail yet.</summary>
    float? _ownTrailWarningEndTime;

    /// <summary>
    /// Number of matches whose <see cref="BasicHints"/> were shown since the game was started. They begin after a loop, so the
    /// player knows how to win land if this is not 0.
    /// </summary>
    int _matchesWithShownHints;

    /// <summary>When the next hint that is not urgent can appear.</summary>
    float _nextHintTime;
    float _nextTrailSearchTime;
    float _catchHintEndTime;
    float _questWonHintEndTime;

    public MatchHintView(UiKit kit)
        : base("Hints")
    {
        FillParent();
        _unusedPowers = Object.Add(new UnusedPowerFinder());
        Add(_pill = kit.PillLabel("", Palette.Ink.WithAlpha(0.82f), HintHeight));
        _pill.Spacing = LessonSpacing;
        _pill.Add(_lesson = new());
        // The picture comes before the text.
        _lesson.Object.SiblingIndex = _pill.Label.Object.SiblingIndex;
        // The outline is invisible on the plate. It keeps the text legible while the plate is translucent.
        _pill.Label.Style = _pill.Label.Style with
        {
            OutlineColour = Palette.Ink,
            OutlineWidth = 10,
        };
        _pill.Object.Add(new HudFader(_pill) { FadesForAll = true });
        _pill.Object.IsActive = false;
    }

    /// <summary>Whether the player's character can run now: the match is not paused, and the player is alive.</summary>
    public static bool CanPlayerRun =>
        IGameModeController.Current is { IsPaused: false, MainPlayer.IsDead: false };

    /// <summary>Area of the canvas that the current hint covers, or null if there is none.</summary>
    public Rect? HintArea => _pill.Object.IsActiveInHierarchy ? _pill.CanvasArea : null;

    /// <summary>Whether this is the player's first match, and they have not steered yet.</summary>
    public bool IsExplainingSteering { get; private set; }

    /// <summary>Whether the player is told how to win land, because they have not closed a loop yet.</summary>
    bool IsExplainingLoops => _isWaitingForLoop && _matchesWithShownHints == 0;

    /// <summary>Those of the <see cref="BasicHints"/> that belong to this match.</summary>
    string[] HintsOfMatch =>
        BasicHints[Math.Clamp(_matchesWithShownHints - 1, 0, BasicHints.Length - 1)];

    /// <summary>
    /// The current or next one of the <see cref="BasicHints"/>, or null before the first loop and after the last hint of this match.
    /// </summary>
    string? BasicHint
    {
        get
        {
            if (_matchNumber > MatchesWithBasicHints || _isWaitingForLoop)
                return null;
            foreach (var hint in HintsOfMatch)
                if (!WasRead(hint))
                    return hint;
            return null;
        }
    }

    /// <summary>Area of the canvas that a hint can cover.</summary>
    Rect MaxHintArea
    {
        get
        {
            var hud = CanvasArea;
            var size = MaxHintSize * (FullWidthElement.IsWindowLandscape ? ScaleInWideWindow : 1);
            var y = hud.Y + (FullWidthElement.IsWindowLandscape ? HintYInWideWindow : HintY);
            return new(hud.Centre.X - size.X / 2, y - size.Y / 2, size.X, size.Y);
        }
    }

    /// <inheritdoc cref="FirstTimeHints.IsNearPanel"/>
    public Func<Vector2, float, bool> IsNearPanel
    {
        set => _firstTimeHints.IsNearPanel = value;
    }

    /// <summary>Whether the match goes on after its quest has won the country. A full country ends the match.</summary>
    bool IsQuestWon =>
        _questTasks.TryGet()?.ActiveTask
            is { IsCompleted: true, Task: not WorldMapQuestTasks.InstantWinQuest };

    bool IsExplainingWonQuest => IsQuestWon && Clock.Time < _questWonHintEndTime;

    static PlayerBase? Player => IGameModeController.Current?.MainPlayer;

    static bool IsTrailLong => Player is { Trail.DrawnLine.Count: >= TrailPointsToCross };

    static bool IsPlayerSteering =>
        Input.GetAxis("Horizontal") != 0 || Input.GetAxis("Vertical") != 0;

    /// <summary>The charged power if the player is new, has never used it and needs more time to read about it, or null.</summary>
    PowerBase? UnusedPower =>
        _matchNumber <= MatchesWithPowerHints
        && _unusedPowers.FindCharged() is { } power
        && !WasRead(power)
            ? power
            : null;

    /// <summary>Whether the current hint is about this kind of object.</summary>
    public bool IsExplaining(Spawnable thing) => _firstTimeHints.IsExplaining(thing);

    /// <summary>Whether the player has been told what the object is, or is being told now.</summary>
    public bool IsExplained(Spawnable thing) => _firstTimeHints.IsExplained(thing);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _matchNumber = AnalyticsHelper.GetGameCount();
        _firstTimeHints.IsPlayerExperienced = _matchNumber > MatchesWithFirstTimeHints;
        IsExplainingSteering = _matchNumber <= 1;
        _isWaitingForLoop = _matchNumber <= MatchesWithBasicHints;
        _hasClosedLoop = false;
        _visibleSeconds.Clear();
        _catchHintEndTime = _lastKillTime = _nextHintTime = float.NegativeInfinity;
    }

    protected override void OnUpdate()
    {
        IsExplainingSteering &= !IsPlayerSteering;
        if (_isWaitingForLoop)
        {
            SubscribeToLoopClosed();
            CheckClosedLoop();
            UpdateOwnTrailWarning();
        }
        else if (_matchNumber <= MatchesWithBasicHints)
            UpdateCatchHint();
        if (!IsQuestWon)
            _questWonHintEndTime = Clock.Time + QuestWonHintSeconds;
        if (CanPlayerRun && !IsExplainingSteering && !IsExplainingLoops && !IsExplainingWonQuest)
            UpdateFirstTimeHints();
        var subject = CanPlayerRun ? FindSubject() : null;
        Explain(subject);
        // Lessons about steering and loops end when the player has followed them and is ready for the next hint.
        if (!IsExplainingSteering && subject is not (null or LeaveHint or ReturnHint))
            _nextHintTime = Clock.Time + SecondsBetweenHints;
        if (subject is not null)
            _visibleSeconds[subject] = _visibleSeconds.GetValueOrDefault(subject) + Clock.Delta;
        _lesson.Alpha = _pill.PlateAlpha;
    }

    /// <summary>
    /// Returns what the player needs to know about now: a charged power, or the translation key of any other hint. Returns null if no
    /// hint is needed, or if the next one has to wait.
    /// </summary>
    object? FindSubject()
    {
        if (FindUrgentSubject() is { } urgentSubject)
            return urgentSubject;
        var subject = FindPatientSubject();
        return Clock.Time >= _nextHintTime || Equals(subject, _shown.Subject) ? subject : null;
    }

    /// <summary>Returns what the player needs to know at once, or null.</summary>
    object? FindUrgentSubject()
    {
        if (IsExplainingSteering)
            return InputDeviceText.Find("HowToSteer");
        if (IsExplainingWonQuest)
            return "ChallengeWon";
        if (_firstTimeHints.Current is { } firstTimeHint)
            return firstTimeHint;
        if (
            _matchNumber <= MatchesWithPowerUpHints
            && _firstTimeHints.PowerUpHint is { } powerUpHint
            && !WasRead(powerUpHint)
        )
            return powerUpHint;
        if (IsExplainingLoops && UnusedPower is null)
            return
                IsTrailLong && _visibleSeconds.GetValueOrDefault(LeaveHint) >= MinLeaveHintSeconds
                ? ReturnHint
                : LeaveHint;
        return _isWaitingForLoop && Clock.Time < _ownTrailWarningEndTime ? "Tip/OwnTrail" : null;
    }

    /// <summary>Returns what the player can also learn some seconds later, or null.</summary>
    object? FindPatientSubject()
    {
        if (UnusedPower is { } power)
            return power;
        if (BasicHint is { } basicHint)
            return basicHint;
        var canCatch = Clock.Time < _catchHintEndTime && Player is { KillCount: 0 };
        return canCatch && !WasRead(CatchHint) ? CatchHint : null;
    }

    /// <summary>Whether a hint was visible long enough in this match.</summary>
    bool WasRead(object subject) => _visibleSeconds.GetValueOrDefault(subject) >= SecondsToRead;

    /// <param name="subject">Result of <see cref="FindSubject"/>, or null to hide the hint.</param>
    void Explain(object? subject)
    {
        var hasPrompt =
            subject is PowerBase
            && Player?.Get<CharacterController>() is { IsActivationHintShown: true };
        var shown = (subject, Input.LastDevice, LocalizationManager.CurrentLanguage, hasPrompt);
        if (shown == _shown)
            return;
        _shown = shown;
        var isLesson = subject is LeaveHint or ReturnHint;
        // The picture comes first, because it would start for a moment if a pill with another hint appeared around it.
        _lesson.Object.IsActive = isLesson;
        _pill.Object.IsActive = subject is not null;
        if (subject is null)
            return;
        PlacePill(isLesson);
        if (subject is PowerBase { Character.PowersTrigger: ManualTrigger trigger } power)
        {
            var prompt = hasPrompt
                ? ""
                : $"{LocalizationManager.GetTranslation(trigger.ActivationHintTranslationKey)}\n";
            _pill.Label.Text = prompt + CharactersUtils.GetPowerDescription(power.Type);
        }
        else
            _pill.Label.TranslationKey = $"{subject}";
        _pill.WrapText(isLesson && _pill.IsHorizontal ? LineWidthBesideLesson : MaxLineWidth);
    }

    /// <summary>Places the hint near the lower edge, with or without the moving picture of the <see cref="LoopLessonView"/>.</summary>
    void PlacePill(bool hasPicture)
    {
        var isWindowWide = FullWidthElement.IsWindowLandscape;
        _pill.Padding = hasPicture ? LessonPadding : TextPadding;
        // A narrow window has no room for the picture beside the text, so the picture is above it.
        _pill.IsHorizontal = isWindowWide || !hasPicture;
        var offsetY = _pill.IsHorizontal ? 0 : (_lesson.Height + LessonSpacing) / 2;
        _pill.On(Bottom, y: (isWindowWide ? HintYInWideWindow : HintY) + offsetY);
        _pill.Object.LocalScale = new(isWindowWide ? ScaleInWideWindow : 1);
    }

    /// <summary>Starts hints about new things. The <see cref="BasicHints"/> wait meanwhile.</summary>
    void UpdateFirstTimeHints()
    {
        _firstTimeHints.HintArea = MaxHintArea;
        _firstTimeHints.CanExplainTrain = BasicHint is null && !_isWaitingForLoop;
        _firstTimeHints.CanStartAnyHint = Clock.Time >= _nextHintTime;
        _firstTimeHints.UpdateCurrentHint();
        _firstTimeHints.StartNextIfNeeded();
    }

    /// <summary>Warns the player when they turn back for the first time since they left their land.</summary>
    void UpdateOwnTrailWarning()
    {
        if (Player is not { Trail.DrawnLine: { Count: >= TrailPointsToCross } trail } player)
            _ownTrailWarningEndTime = null;
        else if (
            _ownTrailWarningEndTime is null
            && Vector2.Dot(player.Object.Up.XY(), trail[0] - player.Position.XY()) > 0
        )
            _ownTrailWarningEndTime = Clock.Time + OwnTrailWarningSeconds;
    }

    /// <summary>Lets the hint about catching rivals appear while one of their trails is near the player.</summary>
    void UpdateCatchHint()
    {
        if (Clock.Time < _nextTrailSearchTime)
            return;
        _nextTrailSearchTime = Clock.Time + SecondsBetweenTrailSearches;
        if (IsRivalTrailNearPlayer())
            _catchHintEndTime = Clock.Time + CatchHintSeconds;
    }

    bool IsRivalTrailNearPlayer()
    {
        if (_characters.TryGet() is not { MainPlayer: { } player } characters)
            return false;
        var position = player.Position.XY();
        foreach (var rival in characters.Players)
            if (
                rival is { IsAI: true, IsDead: false, Trail.Collider: { Enabled: true } trail }
                && Vector2.Distance(trail.ClosestPoint(position), position) < NearbyTrailDistance
            )
                return true;
        return false;
    }

    /// <summary>Called in each frame, because the player's character may be created after this view opens.</summary>
    void SubscribeToLoopClosed()
    {
        if (Player is not { } player || player == _subscribedPlayer)
            return;
        _subscribedPlayer = player;
        player.LoopClosed += _ => _hasClosedLoop = true;
        player.KilledOtherPlayer += _ => _lastKillTime = Clock.Time;
    }

    /// <summary>
    /// Ends the hint about loops after the player has closed one. Called a little later than that, when kills have been counted:
    /// the land of a caught rival may reach the player and end their trail, although they have not drawn a loop.
    /// </summary>
    void CheckClosedLoop()
    {
        if (!_hasClosedLoop)
            return;
        _hasClosedLoop = false;
        if (Clock.Time < _lastKillTime + SecondsToReceiveLand)
            return;
        _isWaitingForLoop = false;
        _matchesWithShownHints++;
    }
}

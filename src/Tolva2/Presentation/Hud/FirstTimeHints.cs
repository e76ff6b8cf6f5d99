using Tolva2.ArenaItems;
using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>
/// Chooses hints for what a player meets in a match for the first time: a power-up, a prize that they can lose again, objects in
/// the arena, and caught rivals that follow the player. Each hint is shown once.
/// </summary>
sealed class FirstTimeHints
{
    public const float HintSeconds = 6;

    /// <summary>Hint about the objects of the collecting event, which players may meet after any number of matches.</summary>
    public const string CollectibleHint = "FirstCollectible";

    /// <summary>Players who saw a hint for a shorter time see it again.</summary>
    const float MinHintSeconds = 3;
    const float SecondsBetweenSearches = 0.25f;

    /// <summary>How far inside the screen an object must be when its hint appears, in world units.</summary>
    const float DistanceFromScreenEdge = 4;

    /// <summary>How far inside the screen the object must stay while its hint is shown, in world units.</summary>
    const float MinDistanceFromScreenEdge = 1;

    /// <summary>Distance from the hint at which an object is not covered by it, in canvas units (UI pixels).</summary>
    const float DistanceFromHint = 50;

    /// <summary>Distance from panels in the corners and the bar at which an object stands free, in canvas units.</summary>
    const float DistanceFromPanels = 110;

    /// <summary>Height of the progress bar and the prize icons below it, from the upper edge, in canvas units.</summary>
    const float TopBarHeight = 240;
    const string PrizeHint = "Tip/Prizes";
    const string TrainHint = "CaughtRivalsFollow";

    readonly CachedService<SpawnManager> _arenaObjects = new();
    readonly CachedService<GameplayMilestonesController> _prizes = new();
    readonly CachedService<MainCameraController> _camera = new();
    readonly CachedService<BonusManager> _powerUps = new();

    /// <summary>Whether the player has seen each hint, cached so that each is looked up only once in the saved progress.</summary>
    readonly Dictionary<string, bool> _seen = [];
    string? _hint;

    /// <summary>The object in the arena that the hint explains, or null if it explains something else.</summary>
    Spawnable? _object;
    BonusBase? _powerUp;
    string? _powerUpHint;
    float _hintEndTime = float.NegativeInfinity;
    float _shownSeconds;
    float _nextSearchTime;

    /// <summary>Area of the canvas that the hint covers. Objects behind it are not explained.</summary>
    public Rect HintArea { get; set; }

    /// <summary>Returns whether a panel of the HUD is within a distance from a position, both in canvas units.</summary>
    public Func<Vector2, float, bool> IsNearPanel { get; set; } = static (_, _) => false;

    /// <summary>Whether hints can start that are not about the player's new power-up. That one never waits.</summary>
    public bool CanStartAnyHint { get; set; } = true;

    /// <summary>Whether caught rivals can be explained now. This can wait until the player knows the dangers.</summary>
    public bool CanExplainTrain { get; set; }

    /// <summary>Whether the player has played so many matches that they only need the hint about the collecting event.</summary>
    public bool IsPlayerExperienced { get; set; }

    /// <summary>Translation key of the hint that is shown now, or null.</summary>
    public string? Current => Clock.Time < _hintEndTime ? _hint : null;

    /// <summary>Translation key of the hint about the player's active power-up, or null if there is none.</summary>
    public string? PowerUpHint
    {
        get
        {
            var player = IGameModeController.Current?.MainPlayer;
            var powerUp = _powerUps.TryGet()?.GetCurrentPowerup(player)?.Data;
            if (powerUp != _powerUp)
                (_powerUp, _powerUpHint) = (powerUp, powerUp?.HintTranslationKey);
            return _powerUpHint;
        }
    }

    string? UnseenPowerUpHint => PowerUpHint is { } hint && !WasSeen(hint) ? hint : null;

    /// <summary>Whether rivals that the player has caught follow their character and make it faster.</summary>
    static bool HasTrain =>
        IGameModeController.Current?.MainPlayer?.Get<GameplayTrain>() is { Enemies.Count: > 0 };

    /// <summary>Whether the hint that is shown now is about this kind of object.</summary>
    public bool IsExplaining(Spawnable thing) => Current is { } hint && thing.FirstTimeHint == hint;

    /// <summary>Whether the object needs no hint, or the player has seen it or sees it now.</summary>
    public bool IsExplained(Spawnable thing) =>
        thing.FirstTimeHint is not { } hint || IsExplaining(thing) || WasSeen(hint);

    /// <summary>
    /// Saves that the player has seen the hint, once they had time to read it. Ends it early if its object is out of sight or was
    /// taken, or for a new power-up. Call this in each frame in which hints are visible.
    /// </summary>
    public void UpdateCurrentHint()
    {
        if (Current is not { } hint)
            return;
        _shownSeconds += Clock.Delta;
        if (_shownSeconds >= MinHintSeconds && !WasSeen(hint))
        {
            _seen[hint] = true;
            TolvaStorage.SetInt(GetStorageKey(hint), 1);
        }
        var isPowerUpNew = UnseenPowerUpHint is { } powerUpHint && powerUpHint != hint;
        if (isPowerUpNew || _object is not null && !IsObjectStillThere(_object, hint))
            _hintEndTime = _nextSearchTime = float.NegativeInfinity;
    }

    /// <summary>Whether the object that a hint explains is in sight and was not taken.</summary>
    bool IsObjectStillThere(Spawnable thing, string hint) =>
        IsVisible(thing, MinDistanceFromScreenEdge, distanceFromPanels: 0)
        && thing.FirstTimeHint == hint;

    /// <summary>Starts the next hint if none is shown and there is something new to explain. Call this in each frame.</summary>
    public void StartNextIfNeeded()
    {
        if (Clock.Time < Math.Max(_hintEndTime, _nextSearchTime))
            return;
        // Otherwise, the first search after the pause could come too late, when another hint has begun.
        if (CanStartAnyHint)
            _nextSearchTime = Clock.Time + SecondsBetweenSearches;
        if (PickUnseenHint() is not { } hint)
            return;
        _hint = hint;
        _hintEndTime = Clock.Time + HintSeconds;
        _shownSeconds = 0;
    }

    /// <summary>Returns the translation key of a hint that the player has not seen, and remembers its object.</summary>
    string? PickUnseenHint()
    {
        _object = null;
        if (UnseenPowerUpHint is { } powerUpHint)
            return powerUpHint;
        if (!CanStartAnyHint)
            return null;
        if (_prizes.TryGet() is { HasPrizeAtRisk: true } && !WasSeen(PrizeHint))
            return PrizeHint;
        _object = FindNewObject(onlyPumps: true) ?? FindNewObject(onlyPumps: false);
        if (_object is not null)
            return _object.FirstTimeHint;
        return CanExplainTrain && HasTrain && !WasSeen(TrainHint) ? TrainHint : null;
    }

    /// <summary>Returns an object in sight whose hint the player has not seen, or null.</summary>
    Spawnable? FindNewObject(bool onlyPumps)
    {
        if (_arenaObjects.TryGet()?.SpawnedObjects is not { } objects)
            return null;
        for (var i = 0; i < objects.Count; i++)
            if (
                (!onlyPumps || objects[i] is GameplayColorPumpItem)
                && IsVisible(objects[i], DistanceFromScreenEdge, DistanceFromPanels)
                && objects[i].FirstTimeHint is { } hint
                && !WasSeen(hint)
            )
                return objects[i];
        return null;
    }

    /// <summary>
    /// Whether the player can see the object, on the minimap or this far inside the screen and beside the hint and the panels.
    /// </summary>
    bool IsVisible(Spawnable thing, float distanceFromEdge, float distanceFromPanels) =>
        thing.IsAlive()
        && (
            thing.Spawnee is { } kind && (kind.MinimapIcon is not null || kind.IsWanted())
            || _camera.Get().IsCircleInView(thing.Position.XY(), -distanceFromEdge)
                && IsFree(_camera.Get().Camera.WorldToCanvas(thing.Position), distanceFromPanels)
        );

    bool IsFree(Vector2 canvasPosition, float distanceFromPanels) =>
        !HintArea.Shrunk(-DistanceFromHint).Contains(canvasPosition)
        && canvasPosition.Y < Camera.CanvasSize.Y - TopBarHeight - distanceFromPanels
        && !IsNearPanel(canvasPosition, distanceFromPanels);

    bool WasSeen(string hint)
    {
        if (IsPlayerExperienced && hint != CollectibleHint)
            return true;
        if (!_seen.TryGetValue(hint, out var wasSeen))
            _seen[hint] = wasSeen = TolvaStorage.HasKey(GetStorageKey(hint));
        return wasSeen;
    }

    static string GetStorageKey(string hint) => $"MatchHint.{hint}";
}

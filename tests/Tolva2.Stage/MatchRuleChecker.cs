using Tolva2.Match;

namespace Tolva2.Stage;

/// <summary>
/// Checks in each frame of a match that nothing impossible happens, and logs an error if it does. Prints a
/// <see cref="MatchSummary"/> at the end.
/// </summary>
sealed class MatchRuleChecker : Component
{
    const float MaxRestSeconds = 5;

    /// <summary>A character that stays within this many world units counts as standing still.</summary>
    const float RestingRange = 1;

    /// <summary>How far characters can get beyond the arena's bounds before a wall stops them, in world units.</summary>
    const float MaxWallDistance = 2;

    /// <summary>Growth in percent that is ignored, because an outline can change slightly when it is rounded again.</summary>
    const float ShareTolerance = 0.02f;

    /// <summary>How much the player must lose at once for <see cref="MatchSummary.LargeLandLosses"/>, in percent of the arena.</summary>
    const float LargeLossPercent = 8;

    readonly Dictionary<int, (Vector2 Place, float Since)> _rests = [];
    readonly HashSet<(int, string)> _loggedViolations = [];
    readonly HashSet<Player> _followed = [];
    readonly HashSet<Player> _revivedInWall = [];
    readonly LandValidator _landValidator = new();
    MatchSummary _summary = new();
    Player? _player;
    float _share;
    bool _mayGainLand;

    public static void StartWatching()
    {
        var checker = new SceneObject("Referee").Add(new MatchRuleChecker());
        Scenes.MakePersistent(checker.Object);
        EventBus.GameStarted += _ => checker.OnMatchStarted();
        EventBus.PaintStolen += (_, _) => checker._mayGainLand = true;
        EventBus.CoreMatchFinished += share => checker.OnMatchFinished(share);
        EventBus.ReviveSuccess += _ => checker._summary.Revives++;
    }

    void OnMatchStarted()
    {
        _summary = new();
        _rests.Clear();
        // Matches of events have their own rules, and no ZoneManager.
        if (ServiceController.TryGet<ZoneManager>() is not { } characters)
            return;
        characters.PlayerSpawn -= TrackPlayer;
        characters.PlayerSpawn += TrackPlayer;
        foreach (var player in characters.Players)
            TrackPlayer(player);
        var spawnManager = ServiceController.Get<SpawnManager>();
        spawnManager.Spawned -= TrackPickup;
        spawnManager.Spawned += TrackPickup;
    }

    void TrackPickup(Spawnable thing) => thing.Collected += taken => _summary.CountPickup(taken);

    void TrackPlayer(Player player)
    {
        if (!_followed.Add(player))
            return;
        player.Died += (victim, killer) => _summary.CountDeath(victim);
        player.EnteredZone += (_, isHome) =>
            _summary.Captures += isHome && player.Points.Count > 1 ? 1 : 0;
        if (!player.IsLocalPlayer)
            return;
        (_player, _share, _mayGainLand) = (player, player.ZonePercent, true);
        player.LoopClosed += _ => _mayGainLand = true;
        player.KilledOtherPlayer += _ => _mayGainLand = true;
        player.Winning += _ => _mayGainLand = true;
    }

    protected override void OnLateUpdate()
    {
        _landValidator.UpdateChangedLands();
        foreach (var land in _landValidator.FindSelfIntersectingLands())
            if (land.Owner is { } owner)
                LogViolation(owner, "owns land whose outline crosses itself");
        foreach (var (land, other, area) in _landValidator.FindOverlappingLands())
            if (land.Owner is { } owner)
                LogViolation(
                    owner,
                    $"shares {area:0.00} square units of land with character {other.OwnerID}"
                );
        if (ServiceController.TryGet<GameplayController>() is not { IsInGame: true } match)
            return;
        CheckLandShare();
        foreach (var player in ServiceController.Get<ZoneManager>().Players)
            if (!player.IsDead)
                CheckPosition(player, match);
    }

    void CheckLandShare()
    {
        if (!_player.IsAlive())
            return;
        var isPainting =
            _player
            is { IsStarted: false }
                or { IsPumping: true }
                or { HasRecentlyUsedPower: true };
        if (_player.ZonePercent > _share + ShareTolerance && !_mayGainLand && !isPainting)
            LogViolation(
                _player,
                $"gained {_player.ZonePercent - _share:0.00} % of the arena without a reason"
            );
        _summary.LargeLandLosses += _share - _player.ZonePercent > LargeLossPercent ? 1 : 0;
        _share = _player.ZonePercent;
        _summary.BestLandPercent = Math.Max(_summary.BestLandPercent, _share);
        _mayGainLand = isPainting;
    }

    /// <summary>
    /// Whether the character is in a wall. Land can reach a little into one, so a revived player may be there for a single frame,
    /// until the physics moves them out.
    /// </summary>
    bool IsStuckInWall(Player player, Vector2 place)
    {
        if (ServiceController.Get<PlaygroundView>().Walls.Contains(place))
            return player.IsStarted || !_revivedInWall.Add(player);
        _revivedInWall.Remove(player);
        return false;
    }

    void CheckPosition(Player player, GameplayController match)
    {
        var place = player.Position.XY();
        var arena = ServiceController.Get<PlaygroundView>();
        // While a new arena is built, the characters of the last match are still there.
        if (!arena.IsReady)
            return;
        if (IsStuckInWall(player, place) || !arena.Bounds.Grown(MaxWallDistance).Contains(place))
            LogViolation(player, $"has passed the wall at {place}");
        var isResting =
            _rests.TryGetValue(player.OwnerID, out var rest)
            && Vector2.Distance(rest.Place, place) < RestingRange;
        // A winner stands still until the bonus game begins.
        if (!isResting || match.IsPaused || player.IsFinished)
            _rests[player.OwnerID] = (place, Clock.Time);
        else if (Clock.Time - rest.Since > MaxRestSeconds)
            LogViolation(player, $"has not moved for {MaxRestSeconds} s at {place}");
    }

    void LogViolation(Player player, string violation)
    {
        if (_loggedViolations.Add((player.OwnerID, violation.Split(' ')[0])))
            Log.Error($"Character {player.OwnerID} {violation}");
    }

    void OnMatchFinished(int landPercent)
    {
        var match = ServiceController.Get<GameplayController>();
        _summary.Seconds = match.MatchDurationInSeconds;
        _summary.LandPercent = landPercent;
        _summary.HasWon = landPercent >= 99;
        _summary.Print();
    }
}

/// <summary>Statistics of a match, which are printed as a line of JSON.</summary>
sealed class MatchSummary
{
    const string LinePrefix = "match ";

    public int Captures { get; set; }

    /// <summary>How often the player has lost a large part of their land at once.</summary>
    public int LargeLandLosses { get; set; }
    public SortedDictionary<string, int> Deaths { get; } = [];
    public SortedDictionary<string, int> PickupsTaken { get; } = [];
    public int Revives { get; set; }
    public string? EndReason { get; set; }
    public float Seconds { get; set; }
    public int LandPercent { get; set; }
    public float BestLandPercent { get; set; }
    public bool HasWon { get; set; }

    public void Print() => Console.WriteLine(LinePrefix + Json.Serialize(this));

    /// <summary>Finds the summaries of all matches in the output of a run.</summary>
    public static IEnumerable<MatchSummary> Parse(string output) =>
        from line in output.Split('\n')
        where line.StartsWith(LinePrefix)
        select Json.Parse<MatchSummary>(line[LinePrefix.Length..])!;

    public void CountPickup(Spawnable pickup)
    {
        var kind = pickup.Spawnee?.Id ?? "";
        PickupsTaken[kind] = PickupsTaken.GetValueOrDefault(kind) + 1;
    }

    public void CountDeath(Player victim)
    {
        var reason = victim.DeathReason.ToString();
        Deaths[reason] = Deaths.GetValueOrDefault(reason) + 1;
        if (victim.IsLocalPlayer)
            EndReason = reason;
    }
}

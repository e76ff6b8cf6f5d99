using Tolva2.Match;

namespace Tolva2.Stage;

/// <summary>
/// Watches every frame of a match. What must not happen is an error in the log; what happened is told at the end in one line.
/// </summary>
sealed class Referee : Component
{
    const float LongestRest = 5;

    /// <summary>Who stays within so many units has not really moved.</summary>
    const float RestingRange = 1;

    /// <summary>Walls stand so far outside the arena at most.</summary>
    const float Coast = 2;

    /// <summary>A share grows by less when an outline is only rounded anew.</summary>
    const float Crumb = 0.02f;

    /// <summary>So many points lost at once are worth telling.</summary>
    const float Blow = 8;

    readonly Dictionary<int, (Vector2 Place, float Since)> _rests = [];
    readonly HashSet<(int, string)> _told = [];
    readonly HashSet<Player> _followed = [];
    readonly Surveyor _surveyor = new();
    MatchSummary _summary = new();
    Player? _player;
    float _share;
    bool _mayGrow;

    public static void Watch()
    {
        var referee = new SceneObject("Referee").Add(new Referee());
        Scenes.MakePersistent(referee.Object);
        EventBus.GameStarted += _ => referee.Begin();
        EventBus.PaintStolen += (_, _) => referee._mayGrow = true;
        EventBus.CoreMatchFinished += share => referee.End(share);
        EventBus.ReviveSuccess += _ => referee._summary.SecondChances++;
    }

    void Begin()
    {
        _summary = new();
        _rests.Clear();
        // Matches of events have rules of their own.
        if (ServiceController.TryGet<ZoneManager>() is not { } characters)
            return;
        characters.PlayerSpawn -= Follow;
        characters.PlayerSpawn += Follow;
        foreach (var player in characters.Players)
            Follow(player);
        var things = ServiceController.Get<SpawnManager>();
        things.Spawned -= Follow;
        things.Spawned += Follow;
    }

    void Follow(Spawnable thing) => thing.Collected += taken => _summary.CountTaken(taken);

    void Follow(Player player)
    {
        if (!_followed.Add(player))
            return;
        player.Died += (victim, killer) => _summary.CountDeath(victim);
        player.EnteredZone += (_, isHome) =>
            _summary.Captures += isHome && player.Points.Count > 1 ? 1 : 0;
        if (!player.IsLocalPlayer)
            return;
        (_player, _share, _mayGrow) = (player, player.ZonePercent, true);
        player.LoopClosed += _ => _mayGrow = true;
        player.KilledOtherPlayer += _ => _mayGrow = true;
        player.Winning += _ => _mayGrow = true;
    }

    protected override void OnLateUpdate()
    {
        _surveyor.Look();
        foreach (var land in _surveyor.FindTangledLand())
            if (land.Owner is { } owner)
                Complain(owner, "owns land that is not one simple ring");
        foreach (var (land, other, area) in _surveyor.FindSharedGround())
            if (land.Owner is { } owner)
                Complain(owner, $"shares {area:0.00} square units with {other.OwnerID}");
        if (ServiceController.TryGet<GameplayController>() is not { IsInGame: true } match)
            return;
        WatchShare();
        foreach (var player in ServiceController.Get<ZoneManager>().Players)
            if (!player.IsDead)
                WatchPlace(player, match);
    }

    void WatchShare()
    {
        if (!_player.IsAlive())
            return;
        var isPainting =
            _player
            is { IsStarted: false }
                or { IsPumping: true }
                or { HasRecentlyUsedPower: true };
        if (_player.ZonePercent > _share + Crumb && !_mayGrow && !isPainting)
            Complain(_player, $"gained {_player.ZonePercent - _share:0.00} % for nothing");
        _summary.Blows += _share - _player.ZonePercent > Blow ? 1 : 0;
        _share = _player.ZonePercent;
        _summary.BestShare = Math.Max(_summary.BestShare, _share);
        _mayGrow = isPainting;
    }

    void WatchPlace(Player player, GameplayController match)
    {
        var place = player.Position.XY();
        var arena = ServiceController.Get<PlaygroundView>();
        // Those of the last country are still there for a frame.
        if (!arena.IsReady)
            return;
        if (arena.Walls.Contains(place) || !arena.Bounds.Grown(Coast).Contains(place))
            Complain(player, $"has passed the wall at {place}");
        var isResting =
            _rests.TryGetValue(player.OwnerID, out var rest)
            && Vector2.Distance(rest.Place, place) < RestingRange;
        // A winner stands until the bonus round begins.
        if (!isResting || match.IsPaused || player.IsFinished)
            _rests[player.OwnerID] = (place, Clock.Time);
        else if (Clock.Time - rest.Since > LongestRest)
            Complain(player, $"has not moved for {LongestRest} s at {place}");
    }

    void Complain(Player player, string what)
    {
        if (_told.Add((player.OwnerID, what.Split(' ')[0])))
            Log.Error($"Character {player.OwnerID} {what}");
    }

    void End(int share)
    {
        var match = ServiceController.Get<GameplayController>();
        _summary.Seconds = match.MatchDurationInSeconds;
        _summary.Share = share;
        _summary.HasWon = share >= 99;
        _summary.Tell();
    }
}

/// <summary>What happened in a match.</summary>
sealed class MatchSummary
{
    const string Mark = "match ";

    public int Captures { get; set; }

    /// <summary>How often somebody took much of the player's land at once.</summary>
    public int Blows { get; set; }
    public SortedDictionary<string, int> Deaths { get; } = [];
    public SortedDictionary<string, int> Taken { get; } = [];
    public int SecondChances { get; set; }
    public string? End { get; set; }
    public float Seconds { get; set; }
    public int Share { get; set; }
    public float BestShare { get; set; }
    public bool HasWon { get; set; }

    public void Tell() => Console.WriteLine(Mark + Json.Serialize(this));

    /// <summary>Of every match that ended.</summary>
    public static IEnumerable<MatchSummary> Read(string output) =>
        from line in output.Split('\n')
        where line.StartsWith(Mark)
        select Json.Parse<MatchSummary>(line[Mark.Length..])!;

    public void CountTaken(Spawnable thing)
    {
        var kind = thing.Spawnee?.Id ?? "";
        Taken[kind] = Taken.GetValueOrDefault(kind) + 1;
    }

    public void CountDeath(Player victim)
    {
        var reason = victim.DeathReason.ToString();
        Deaths[reason] = Deaths.GetValueOrDefault(reason) + 1;
        if (victim.IsLocalPlayer)
            End = reason;
    }
}

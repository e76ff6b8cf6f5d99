using Tolva2.Geometry;
using Tolva2.WorldUi;

namespace Tolva2.Match;

/// <summary>How it leaves its land, comes back with a loop, and what share of the arena it has.</summary>
public sealed partial class Player
{
    const float ZoneCheckInterval = 0.1f;
    const float ZoneCheckRadius = 0.1f;
    const float PumpRadius = 3;
    const float VictoryDelay = 1;

    readonly List<Zone> _triggeredZones = [];
    readonly List<Collider> _zonesHere = [];

    bool _inZone = true;
    bool _inOtherZone;
    bool _isFirstUpdate = true;
    bool _hasWon;
    bool _showsGain = true;
    float _lastZoneCheck;
    Zone? _currentZone;

    public override event Action<IPlayer, bool>? EnteredZone;
    public override event Action<IPlayer, bool>? ExitedZone;
    public override event Action<IPlayer, float, float, bool>? PercentUpdated;

    /// <summary>The local player came home with a loop.</summary>
    public event Action<Player>? LoopClosed;

    /// <summary>It has the whole arena; the victory begins.</summary>
    public event Action<Player>? Winning;

    /// <summary>The victory was shown.</summary>
    public event Action<Player>? Won;

    /// <summary>Its victory is being shown.</summary>
    public bool IsVictorious { get; private set; }

    static float PercentToWin => FeatureManager.Configuration.Victory.Config.VictoryPercentage;

    public override bool IsPlayerInZone => _inZone;

    public override bool IsInEnemyZone => _triggeredZones.Count > 0;

    public override Zone? CurrentZone => _currentZone.OrNull();

    /// <summary>Its share of the arena, from 0 to 100.</summary>
    public float ZonePercent { get; private set; }

    /// <summary>The share in whole hundredths, so that crumbs do not change the order.</summary>
    public float ZonePercentSortable => MathF.Floor(ZonePercent * 100);

    /// <summary>All that others took from it.</summary>
    public float PercentLost { get; private set; }

    public int NumberOfZoneSizeChanges { get; private set; }

    /// <summary>Whether the gain is to be shown beside the character.</summary>
    public bool ShowsGain => _showsGain && !_isFirstUpdate;

    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (other.Object.Tag == "TrailCollider" && !IsDead)
            TouchTrail(other.Get<TrailCollider>()!);
        else if (other.Object.Tag == "Zone" && other.Get<Zone>() is { } zone)
            EnterZone(zone);
        else if (other.Object.Tag == "Playground")
            _isAtEdge = true;
    }

    protected override void OnContactStayed(Collider own, Collider other)
    {
        // The own trail only kills where it is old enough, which may be long after the contact began.
        if (
            other.Object.Tag == "TrailCollider"
            && !IsDead
            && other.Get<TrailCollider>()!.OwnerID == OwnerID
        )
            TouchTrail(other.Get<TrailCollider>()!);
    }

    protected override void OnContactEnded(Collider own, Collider other)
    {
        if (other.Object.Tag == "Playground")
            _isAtEdge = false;
        if (other.Object.Tag != "Zone" || other.Get<Zone>() is not { } zone)
            return;
        if (zone.OwnerID == OwnerID)
            OnZoneExit();
        else
            OnZoneExit(zone);
    }

    /// <summary>Called by a zone that dies around it.</summary>
    public void ForceZoneExit(Zone zone) => OnZoneExit(zone);

    void EnterZone(Zone zone)
    {
        if (!zone.Owner.IsAlive())
        {
            zone.Die();
            zone.Object.Destroy();
        }
        else if (zone.OwnerID == OwnerID)
            OnZoneEnter();
        else
            OnZoneEnter(zone);
    }

    /// <summary>Entering the own land closes the loop.</summary>
    void OnZoneEnter()
    {
        _currentZone = PlayerZone;
        Safely.Raise(EnteredZone, this, true, nameof(EnteredZone));
        if (IsLocalPlayer)
            EventBus.FirePaintEntered(false);
        if (_inZone)
            return;
        AddCurrentPositionToTrail();
        // First of all, since whoever the loop kills makes its land grow again.
        (_inZone, _inOtherZone) = (true, false);
        DrawShape();
        PlayerZone?.ReinitPlayerExitPosition();
        _sinceSample = 0;
        Driver?.ChooseDestinations(ChooseDestinationReasons.OnZoneEnter);
        if (!IsLocalPlayer)
            return;
        SerialKillCount = 0;
        Safely.Raise(LoopClosed, this, nameof(LoopClosed));
    }

    /// <summary>Leaving the own land starts the trail.</summary>
    void OnZoneExit()
    {
        if (IsLocalPlayer)
            EventBus.FirePaintLeft(false);
        if (!_inZone)
            return;
        if (_currentZone == PlayerZone)
            _currentZone = null;
        _inZone = false;
        Points.Add(_lastPosition);
        var hasMoved = Vector2.Distance(_lastPosition, _lastReturnPosition) >= 0.1f;
        _returnPoints.Add(
            hasMoved ? _lastReturnPosition : _lastPosition + Object.Right.XY() * TrailSide
        );
        PlayerZone?.SetPlayerExitPosition(_lastPosition);
        Safely.Raise(ExitedZone, this, true, nameof(ExitedZone));
    }

    void OnZoneEnter(Zone zone)
    {
        if (_triggeredZones.Contains(zone))
            return;
        _triggeredZones.Add(zone);
        _currentZone = zone;
        _inOtherZone = true;
        Safely.Raise(EnteredZone, this, false, nameof(EnteredZone));
        if (IsLocalPlayer)
            EventBus.FirePaintEntered(true);
        zone.OnPlayerEnter(this);
    }

    /// <summary>Acts once for each land that was entered, whether it was left or died.</summary>
    void OnZoneExit(Zone zone)
    {
        if (!_triggeredZones.Remove(zone))
            return;
        if (IsLocalPlayer)
            EventBus.FirePaintLeft(true);
        zone.OnPlayerExit(this);
        if (zone == _currentZone)
        {
            // On the border of two neighbours it still stands in the other one.
            _currentZone = _triggeredZones.LastOrDefault();
            _inOtherZone = _currentZone is not null;
        }
        Safely.Raise(ExitedZone, this, false, nameof(ExitedZone));
    }

    void LeaveEnemyZones()
    {
        foreach (var zone in _triggeredZones.ToArray())
            OnZoneExit(zone);
    }

    /// <summary>Looks from time to time whether the contacts told the truth.</summary>
    void VerifyPlayerInZoneStatus()
    {
        if (Clock.Time - _lastZoneCheck < ZoneCheckInterval)
            return;
        _lastZoneCheck = Clock.Time;
        Contacts.OverlapCircle(Place, ZoneCheckRadius, _zonesHere, MatchLayers.Zones);
        var zone = _zonesHere.Count > 0 ? _zonesHere[0].Get<Zone>() : null;
        if (zone is null && _inZone)
            OnZoneExit();
        if (zone is null && _inOtherZone)
            LeaveEnemyZones();
        if (zone is not null && !_inZone && !_inOtherZone)
            EnterZone(zone);
    }

    void DrawShape()
    {
        if (PlayerZone is not { } zone)
            return;
        zone.ReinitPlayerExitPosition();
        // Whoever came home by taking the land below itself has no loop to close.
        if (Points.Count > 1)
            CutZones(zone.DrawZone(Points, this));
        ClearTrail();
    }

    /// <summary>Takes an area from all others that have land there.</summary>
    public void CutZones(IReadOnlyList<Vector2> area)
    {
        if (PlayerZone is not { } own || area.Count < 3)
            return;
        var bounds = Bounds.Of(area.AsSpan());
        foreach (var zone in _zones.Get().GetZones().ToArray())
            if (zone != own && !zone.IsDestroyed && zone.ZoneCollider.Bounds.Overlaps(bounds))
                zone.TryCutIfIntersectZoneExists(own, area, isCustomZone: true);
    }

    public override void DrawGivenShape(
        Vector2[] shape,
        bool showFlyingText,
        bool killPlayersInsideCreatedZone,
        bool ignoreTrail = false
    )
    {
        if (PlayerZone is not { } zone)
            return;
        if (_inZone || Points.Count <= 1)
        {
            Points.Clear();
            _returnPoints.Clear();
        }
        _showsGain = showFlyingText;
        Trail.Collider.Enabled = false;
        if (!ignoreTrail && Points.Count > 0)
        {
            AddCurrentPositionToTrail();
            var band = TrailBand.Of(Points, _returnPoints);
            zone.Unite(band, checkOverflow: false);
            CutZones(band);
            ClearTrail();
            OnZoneEnter();
        }
        if (shape.Length > 0)
        {
            zone.Unite(shape, checkOverflow: true);
            if (killPlayersInsideCreatedZone)
                zone.CheckPlayersToKillInArea(shape, this);
            CutZones(shape);
        }
        Trail.Collider.Enabled = Trail.Collider.Points.Count > 1;
    }

    /// <summary>Starts anew with a small circle of land around it.</summary>
    void DrawShapeOnPump() =>
        PlayerZone?.GenerateZoneMesh(Circles.Around(Place, PumpRadius), checkOverflow: false);

    /// <summary>Called whenever its land has changed.</summary>
    public void SetPercent()
    {
        if (IsDead)
            return;
        var before = ZonePercent;
        if (PlayerZone is { } zone)
            ZonePercent = _playground.Get().GetPercent(zone.GetMeshArea());
        if (IsLocalPlayer && !_hasWon && ZonePercent >= PercentToWin)
            FillArena();
        var change = ZonePercent - before;
        PercentLost += Math.Max(0, -change);
        if (change > 0)
            NumberOfZoneSizeChanges++;
        if (IsLocalPlayer)
            TellOfShare(change);
        _showsGain = true;
        _zoneManager.Get().OnZoneChanged();
        if (IsLocalPlayer && ZonePercent >= 100)
            PlayVictory();
    }

    void TellOfShare(float change)
    {
        ServiceController.TryGet<StatisticsController>()?.SetBestScore(ZonePercent);
        var gain = MathF.Round(change * 100, MidpointRounding.ToEven) / 100;
        Safely.Run(
            () => PercentUpdated?.Invoke(this, change, gain, _isFirstUpdate),
            nameof(PercentUpdated)
        );
        EventBus.FirePaintGained(change, null);
        if (!_isFirstUpdate)
            _startingShapes.TryGet()?.RegisterPaint(_playground.Get().GetArea(change));
    }

    /// <summary>Nearly everything is everything.</summary>
    /// <summary>Takes all that is left of the arena; the victory follows.</summary>
    public void FillArena()
    {
        _hasWon = true;
        ZonePercent = 100;
        var arena = _playground.Get().Points;
        PlayerZone?.Unite(arena, checkOverflow: false);
        _zoneManager.Get().KillBots(countAsKill: true);
        CutZones(arena);
    }

    void PlayVictory()
    {
        if (IsVictorious)
            return;
        IsVictorious = true;
        Safely.Raise(Winning, this, nameof(Winning));
        Call.After(VictoryDelay, Celebrate, Pace.Unscaled, owner: this);
    }

    void Celebrate()
    {
        if (ServiceController.TryGet<InstantWinController>() is { } celebration)
            celebration.ShowCountryInstantWin(WinFinish);
        else
            WinFinish();
    }

    void WinFinish()
    {
        ClearTrail();
        _inZone = true;
        Safely.Raise(Won, this, nameof(Won));
        FinishGame();
    }
}

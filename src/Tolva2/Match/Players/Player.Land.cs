using Tolva2.Characters;
using Tolva2.Geometry;
using Tolva2.Missions;

namespace Tolva2.Match;

/// <summary>How a character leaves its land, closes loops, and wins the match.</summary>
public sealed partial class Player
{
    const float ZoneCheckInterval = 0.1f;
    const float ZoneCheckRadius = 0.1f;

    readonly List<Zone> _triggeredZones = [];
    readonly List<Collider> _zonesHere = [];

    bool _inZone = true;
    bool _isFirstUpdate = true;
    float _lastZoneCheck;

    /// <summary>Raised when the player owns the whole arena, before the victory is celebrated.</summary>
    public event Action<Player>? Winning;

    /// <summary>Raised after the victory was celebrated.</summary>
    public event Action<Player>? Won;

    /// <summary>Whether the player has won the match by owning the whole arena.</summary>
    public bool IsVictorious { get; private set; }

    static float PercentToWin => FeatureManager.Configuration.Victory.Config.VictoryPercentage;

    public override bool IsPlayerInZone => _inZone;

    public override bool IsInEnemyZone => _triggeredZones.Count > 0;

    public override Zone? CurrentZone =>
        (_inZone ? PlayerZone : _triggeredZones.LastOrDefault()).AliveOrNull();

    /// <summary>
    /// Share of the arena in hundredths of a percent, rounded down so that tiny changes do not affect the ranking.
    /// </summary>
    public float ZonePercentSortable => MathF.Floor(ZonePercent * 100);

    /// <summary>Sum of all land that others took from the character, in percentage points of the arena.</summary>
    public float PercentLost { get; private set; }

    public int NumberOfZoneSizeChanges { get; private set; }

    protected override void OnUpdate()
    {
        if (!IsPlaying)
            return;
        if (_isFirstUpdate)
        {
            NumberOfZoneSizeChanges = 0;
            SetPercent();
            _isFirstUpdate = false;
        }
        _inZone |= IsFinished;
        base.OnUpdate();
    }

    protected override void OnPhysicsStep()
    {
        base.OnPhysicsStep();
        if (IsLocalPlayer && !IsFinished && CanMove)
            VerifyPlayerInZoneStatus();
    }

    public override void OnContactEnter(Collider other)
    {
        if (other.Object.Tag == MatchTags.Trail && !IsDead)
            OnTouchedTrail(other.Get<TrailCollider>()!);
        else if (other.Object.Tag == MatchTags.Zone && other.Get<Zone>() is { } zone)
            OnTouchedZone(zone);
    }

    protected override void OnContactStayed(Collider own, Collider other)
    {
        // Land that was painted below the character shares a collider with its other land, so no new contact begins there.
        if (_paintBelow.Length > 0 && other.Get<Zone>() is { } zone && zone == PlayerZone)
            OnTouchedZone(zone);
        // The newest part of the own trail is harmless, so the character may die long after it first touched the trail.
        if (
            other.Object.Tag == MatchTags.Trail
            && !IsDead
            && other.Get<TrailCollider>()!.Owner == this
        )
            OnTouchedTrail(other.Get<TrailCollider>()!);
    }

    protected override void OnContactEnded(Collider own, Collider other)
    {
        base.OnContactEnded(own, other);
        if (other.Object.Tag != MatchTags.Zone || other.Get<Zone>() is not { } zone)
            return;
        if (zone.OwnerID == OwnerID)
            OnZoneExit();
        else
            OnZoneExit(zone);
    }

    /// <summary>Called when another's land is removed while the character stands on it.</summary>
    public void ForceZoneExit(Zone zone) => OnZoneExit(zone);

    void OnTouchedZone(Zone zone)
    {
        if (!zone.Owner.IsAlive())
        {
            zone.Die();
            zone.Object.Destroy();
        }
        else if (zone.OwnerID != OwnerID)
            OnZoneEnter(zone);
        else if (!MeshUtils.IsPointInside(Position2D, _paintBelow))
            OnZoneEnter();
    }

    /// <summary>Called when the character enters its own land, which closes the loop of its trail.</summary>
    void OnZoneEnter()
    {
        var closesLoop = !_inZone;
        // Set before DrawShape, which may add the land of killed characters. That would call this method again.
        _inZone = true;
        RaiseEnteredZone(isOwn: true);
        if (IsLocalPlayer)
            EventBus.FirePaintEntered(false);
        if (!closesLoop)
            return;
        AddCurrentPositionToTrail();
        _paintBelow = [];
        DrawShape();
        PlayerZone?.ReinitPlayerExitPosition();
        SteeringAI?.ChooseDestinations(ChooseDestinationReasons.OnZoneEnter);
        if (!IsLocalPlayer)
            return;
        SerialKillCount = 0;
        RaiseLoopClosed();
    }

    /// <summary>Called when the character leaves its own land, which starts the trail.</summary>
    void OnZoneExit()
    {
        if (IsLocalPlayer)
            EventBus.FirePaintLeft(false);
        _paintBelow = [];
        if (!_inZone || IsFinished)
            return;
        _inZone = false;
        BeginTrail();
        PlayerZone?.SetPlayerExitPosition(PositionLastFrame);
        RaiseExitedZone(isOwn: true);
    }

    void OnZoneEnter(Zone zone)
    {
        if (_triggeredZones.Contains(zone))
            return;
        _triggeredZones.Add(zone);
        RaiseEnteredZone(isOwn: false);
        if (IsLocalPlayer)
            EventBus.FirePaintEntered(true);
        zone.OnPlayerEnter(this);
    }

    /// <summary>
    /// Called when the character leaves the land of another, or when that land is removed. A second call for the same land does
    /// nothing.
    /// </summary>
    void OnZoneExit(Zone zone)
    {
        if (!_triggeredZones.Remove(zone))
            return;
        if (IsLocalPlayer)
            EventBus.FirePaintLeft(true);
        zone.OnPlayerExit(this);
        RaiseExitedZone(isOwn: false);
    }

    void MarkEnemyZonesAsLeft()
    {
        foreach (var zone in _triggeredZones.ToArray())
            OnZoneExit(zone);
    }

    /// <summary>Checks every 0.1 seconds on whose land the player stands, and corrects missed contacts.</summary>
    void VerifyPlayerInZoneStatus()
    {
        if (Clock.Time - _lastZoneCheck < ZoneCheckInterval)
            return;
        _lastZoneCheck = Clock.Time;
        Physics.OverlapCircle(Position2D, ZoneCheckRadius, _zonesHere, MatchPhysicsLayers.Zones);
        var zone = _zonesHere.Count > 0 ? _zonesHere[0].Get<Zone>() : null;
        if (zone is null && _inZone)
            OnZoneExit();
        if (zone is null && IsInEnemyZone)
            MarkEnemyZonesAsLeft();
        if (zone is not null && !_inZone && !IsInEnemyZone)
            OnTouchedZone(zone);
    }

    void DrawShape()
    {
        if (PlayerZone is not { } zone)
            return;
        zone.ReinitPlayerExitPosition();
        // There is no loop to close if the land below the character became its own.
        if (Points.Count > 1)
        {
            zone.DrawZone(Points, this);
            CutZones(zone.ZonePoints);
        }
        Trail.Clear();
    }

    /// <summary>Recalculates the character's share of the arena. Must be called whenever its land has changed.</summary>
    public void SetPercent()
    {
        if (IsDead)
            return;
        var percent = PlayerZone is { } zone
            ? _playground.Get().GetPercent(zone.GetMeshArea())
            : ZonePercent;
        if (IsLocalPlayer && percent >= PercentToWin)
            TakeWholeArena();
        else
            UpdatePercent(percent);
    }

    /// <summary>Gives the whole arena to the player, who wins the match.</summary>
    public void TakeWholeArena()
    {
        if (IsDead || IsVictorious)
            return;
        IsVictorious = true;
        var arena = _playground.Get().OutlineWithBeach;
        PlayerZone?.GenerateZoneMesh(arena);
        _zoneManager.Get().KillBots(countAsKill: true);
        CutZones(arena);
        UpdatePercent(100);
        Safely.Raise(Winning, this);
    }

    void UpdatePercent(float percent)
    {
        var change = percent - ZonePercent;
        ZonePercent = percent;
        PercentLost += Math.Max(0, -change);
        if (change > 0)
            NumberOfZoneSizeChanges++;
        if (IsLocalPlayer)
            ReportLandChange(change);
        ShowsLandGain = true;
        _zoneManager.Get().OnZoneChanged();
    }

    void ReportLandChange(float landPercentChange)
    {
        ServiceController.Get<StatisticsController>().SetBestScore(ZonePercent);
        var gain = MathF.Round(landPercentChange * 100, MidpointRounding.ToEven) / 100;
        RaisePercentUpdated(landPercentChange, gain, _isFirstUpdate);
        EventBus.FirePaintGained(CharactersManager.SelectedHero, landPercentChange);
        if (!_isFirstUpdate)
            _startingShapes.Get().RegisterPaint(_playground.Get().GetArea(landPercentChange));
    }

    /// <summary>Called after the celebration of a victory.</summary>
    public void WinFinish()
    {
        Trail.Clear();
        _inZone = true;
        SetFinished();
        Safely.Raise(Won, this);
        // During a bonus game the match goes on, so the player keeps running.
        if (CurrentGameMode is not { IsInGame: true })
            FinishGame();
    }
}

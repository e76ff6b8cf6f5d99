using Tolva2.Characters;
using Tolva2.Profiles;
using Tolva2.Scenery;
using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>
/// A character, whatever the mode: who it is, what it looks like, and whether it plays, hides or is done. How it moves stands
/// beside. How it wins land and dies is up to the rules of the mode.
/// </summary>
public abstract partial class PlayerBase : Component, IPlayer
{
    /// <summary>The player's own character comes in from above, and plays then.</summary>
    public const float SpawnDelay = 0.5f;

    const float LevelGrowth = 0.2f;
    const float GrowSeconds = 0.2f;

    readonly ColourOverrides _trailColourOverrides = new();

    int _growthSteps = 1;
    float _size = 1;
    bool _showsInvincibility;

    /// <summary>A bot steers it.</summary>
    public bool IsAI { get; set; }

    /// <summary>The own name may change in a pause, and so may the language in which the player is "You".</summary>
    public string PlayerName
    {
        get => IsLocalPlayer ? ProfileController.GetPlayerName() : field;
        set;
    } = "";

    /// <summary>So may the own picture.</summary>
    public Picture? ProfilePicture
    {
        get =>
            IsLocalPlayer
                ? ServiceController.TryGet<ProfileController>()?.GetUserProfilePicture()
                : field;
        set;
    }

    /// <summary>Who that is, with its powers; nothing as long as there are none.</summary>
    public ICharacterModel? Character { get; protected set; }

    public SkinModel? SkinModel { get; protected set; }

    public CharacterView? SkinView { get; set; }

    public PlayerPooledContainer? UIContainer { get; set; }

    /// <summary>When it came into the arena.</summary>
    public float SpawnTime { get; private set; }

    public bool IsStarted { get; private set; }
    public bool IsFinished { get; private set; }
    public bool IsPumping { get; private set; }

    /// <summary>Hidden together with its name, or its crown.</summary>
    public bool IsNameHidden { get; private set; }
    public bool IsCrownHidden { get; private set; }

    /// <summary>How often it was hidden.</summary>
    public int PumpUsed { get; private set; }

    /// <summary>Nothing can kill it.</summary>
    public bool IsInvincible { get; private set; }

    /// <summary>It uses its powers, or did so a moment ago.</summary>
    public bool HasRecentlyUsedPower { get; set; }

    /// <summary>A defence is on it.</summary>
    public bool IsInDefence { get; protected set; }

    /// <summary>One sees that something protects it.</summary>
    public bool IsShieldVisible => IsInDefence || (IsInvincible && _showsInvincibility);

    /// <summary>Powers find it, and nothing protects it from them.</summary>
    public bool CanBeHurt =>
        this is { IsDead: false, IsPumping: false, IsInvincible: false, IsInDefence: false };

    /// <summary>Nobody has more land.</summary>
    public bool IsKing { get; private set; }

    /// <summary>Runs faster and kills whoever touches its trail.</summary>
    public bool IsInFever
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (IsLocalPlayer)
                ChangeSpeedForFever(value);
        }
    }

    /// <summary>In this colour one knows its land and its effects.</summary>
    public virtual Colour LandColour => SkinModel?.ZoneColor ?? Colour.White;

    /// <summary>Its name floats above it in this colour.</summary>
    public virtual Colour NameColour => Colour.White;

    /// <summary>Of the disc on which it runs, where there are teams.</summary>
    public virtual Colour? TeamDiscColour => null;

    /// <summary>What is drawn on it.</summary>
    public virtual LandPattern LandPattern => SkinModel?.Pattern ?? LandPattern.Stripes;

    public Colour TrailColour => _trailColourOverrides.ActiveColour ?? DefaultTrailColour;

    protected virtual Colour DefaultTrailColour => SkinModel?.TrailColor ?? LandColour;

    /// <summary>The match stands still.</summary>
    public bool IsMatchPaused => CurrentGameMode is { IsPaused: true };

    /// <summary>How large it looks.</summary>
    public float CurrentScale => SkinScale * _size;

    /// <summary>Its share of the arena, from 0 to 100.</summary>
    public float ZonePercent { get; protected set; }

    /// <summary>Whether what it gains is to be shown beside it.</summary>
    public virtual bool ShowsLandGain => true;

    /// <summary>Kills since it came home last.</summary>
    public int SerialKillCount { get; protected set; }

    public int KillCount { get; private set; }

    public DeathReason DeathReason { get; protected set; }

    public abstract bool IsLocalPlayer { get; }
    public abstract int ID { get; }
    public abstract bool IsDead { get; protected set; }
    public abstract bool IsPlayerInZone { get; }
    public abstract bool IsInEnemyZone { get; }
    public abstract ZoneBase? CurrentZone { get; }

    /// <summary>The land that grows by its loops.</summary>
    public abstract ZoneBase? OwnZone { get; }

    public IEnemyTrain? Train => Get<EnemyTrain>();

    /// <summary>The circle with which it touches others; switched off while it hides.</summary>
    public CircleCollider BodyCollider { get; private set; } = null!;

    protected IGameModeController? CurrentGameMode => IGameModeController.Current;

    protected float SkinScale { get; set; } = 1;

    protected static FollowTarget? MainCameraFollower =>
        ServiceController.TryGet<MainCameraController>()?.FollowTarget;

    public abstract void DrawGivenShape(
        Vector2[] shape,
        bool showFlyingText,
        bool killPlayersInsideCreatedZone,
        bool ignoreTrail = false
    );

    public abstract void Die(
        bool playDestroyFx = true,
        bool countKill = true,
        DeathReason deathReason = DeathReason.none,
        IPlayer? killer = null,
        bool checkOverlapBeforeTakingZone = false,
        bool isTakingTerritory = true
    );

    public abstract void OnContactEnter(Collider other);

    public void SetInvincible(bool isInvincible, bool showsShield = false) =>
        (IsInvincible, _showsInvincibility) = (isInvincible, showsShield);

    /// <summary>Paints the trail over; without a colour the painter takes its own away.</summary>
    public void OverrideTrailColour(Colour? colour, object source) =>
        _trailColourOverrides.Paint(source, colour);

    /// <summary>A death without a reason of its own will have this one.</summary>
    public void SetDefaultDeathReason(DeathReason reason) => DeathReason = reason;

    /// <summary>Whoever begins with more land looks larger, too.</summary>
    public void SetInitialLevel(int level) => _size = 1 + LevelGrowth * (level - 1);

    /// <summary>It looks larger, each time by less, up to twice its size. What touches it notices nothing.</summary>
    public void IncreaseScale()
    {
        _growthSteps++;
        Tweens
            .To(() => _size, size => _size = size, 2 - MathF.Exp(-_growthSteps), GrowSeconds)
            .Ease(Ease.OutBack)
            .WithTarget(this);
    }

    public void SetKing(bool isKing) => IsKing = isKing;

    /// <summary>It plays on in the place of another one, and keeps what counts for the whole match.</summary>
    public void CopyKillsAndSizeFrom(PlayerBase previousPlayer) =>
        (KillCount, _size, _growthSteps) = (
            previousPlayer.KillCount,
            previousPlayer._size,
            previousPlayer._growthSteps
        );

    public void IncreaseKillCount()
    {
        KillCount++;
        SerialKillCount++;
        Safely.Raise(KilledOtherPlayer, this);
        if (IsLocalPlayer)
            EventBus.FireLocalPlayerKilledOtherPlayer(this);
    }

    public void SetHidden(
        bool hideCrown = false,
        bool hideName = false,
        bool hideEnemyTrain = false
    )
    {
        IsPumping = true;
        (IsNameHidden, IsCrownHidden) = (hideName, hideCrown);
        PumpUsed++;
        BodyCollider.Enabled = false;
        if (hideEnemyTrain)
            Train?.HideTrain();
        Safely.Raise(Hidden, true);
    }

    public void SetVisible()
    {
        if (IsDead)
        {
            Log.Error("Trying to show dead player!");
            return;
        }
        Trail.Clear();
        IsPumping = IsNameHidden = IsCrownHidden = false;
        BodyCollider.Enabled = true;
        Train?.ShowTrain();
        Safely.Raise(Hidden, false);
    }

    /// <summary>Says that it has arrived and plays.</summary>
    public void SetPlayerStarted()
    {
        FinishSpawning();
        AttachCamera();
        Safely.Raise(Started, this);
    }

    /// <summary>Bots are there at once; the player's character is waited for.</summary>
    protected void EnterArena()
    {
        if (IsAI)
        {
            SetPlayerStarted();
            return;
        }
        Object.DegreesAboutZ = StartHeading;
        DetachCamera();
        MainCameraFollower?.SetInstantly(Position, Object.DegreesAboutZ);
        DelayedCall.After(SpawnDelay, SetPlayerStarted, TimeSource.Unscaled, owner: this);
    }

    public void SetFinished() => IsFinished = true;

    public void FinishGame() => (IsStarted, IsFinished) = (false, true);

    public void StartSpawning() => (IsStarted, IsFinished) = (false, false);

    public void FinishSpawning() => (IsStarted, IsFinished) = (true, false);

    protected void AttachCamera()
    {
        if (IsLocalPlayer && MainCameraFollower is { } follow)
            follow.Target = Object;
    }

    /// <summary>The camera stays where it is.</summary>
    protected void DetachCamera()
    {
        if (IsLocalPlayer && MainCameraFollower is { } follow)
            follow.Target = null;
    }

    protected override void OnCreated()
    {
        SpawnTime = Clock.Time;
        BodyCollider = Get<CircleCollider>()!;
        Body = Get<PhysicsBody>()!;
    }

    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (other.Object.Tag == MatchTags.Playground)
            Trail.IsOwnerAtCoast = true;
        OnContactEnter(other);
    }

    protected override void OnContactEnded(Collider own, Collider other)
    {
        if (other.Object.Tag == MatchTags.Playground)
            Trail.IsOwnerAtCoast = false;
    }
}

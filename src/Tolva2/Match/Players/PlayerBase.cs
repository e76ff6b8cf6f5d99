using Tolva2.Characters;
using Tolva2.Profiles;
using Tolva2.Scenery;
using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>
/// Base class for characters in all game modes. Subclasses define how a character wins land and how it dies, because each mode
/// has its own rules.
/// </summary>
public abstract partial class PlayerBase : Component, IPlayer
{
    /// <summary>Seconds that the player's fall into the arena takes. They can move only after that.</summary>
    public const float SpawnDelay = 0.5f;

    const float LevelGrowth = 0.2f;
    const float GrowSeconds = 0.2f;

    readonly ColourOverrides _trailColourOverrides = new();

    int _growthSteps = 1;
    float _size = 1;
    bool _showsInvincibility;

    public bool IsAI { get; set; }

    /// <summary>The player's own name is looked up each time, because it can change while the match is paused.</summary>
    public string PlayerName
    {
        get => IsLocalPlayer ? ProfileController.GetPlayerName() : field;
        set;
    } = "";

    /// <summary>The player's own picture is looked up each time, because it can change while the match is paused.</summary>
    public Picture? ProfilePicture
    {
        get =>
            IsLocalPlayer
                ? ServiceController.Get<ProfileController>().GetUserProfilePicture()
                : field;
        set;
    }

    /// <summary>The hero whose powers the character has, or null if the match is played without powers.</summary>
    public ICharacterModel? Character { get; protected set; }

    public SkinModel? SkinModel { get; protected set; }

    public CharacterView? SkinView { get; set; }

    public PlayerPooledContainer? UIContainer { get; set; }

    /// <summary>Game time, in seconds, at which the character was created.</summary>
    public float SpawnTime { get; private set; }

    public bool IsStarted { get; private set; }
    public bool IsFinished { get; private set; }
    public bool IsPumping { get; private set; }

    /// <summary>Whether the name is hidden while the character is inside a colour pump or a tower.</summary>
    public bool IsNameHidden { get; private set; }
    public bool IsCrownHidden { get; private set; }

    /// <summary>How often the character has hidden in a colour pump or a tower.</summary>
    public int PumpUsed { get; private set; }

    public bool IsInvincible { get; private set; }

    /// <summary>Whether one of the character's powers is active, or was moments ago.</summary>
    public bool HasRecentlyUsedPower { get; set; }

    /// <summary>Whether the Defence power-up protects the character. Others who touch its trail die.</summary>
    public bool IsInDefence { get; protected set; }

    public bool IsShieldVisible => IsInDefence || (IsInvincible && _showsInvincibility);

    /// <summary>Whether attacks by powers and towers can harm the character now.</summary>
    public bool CanBeHurt =>
        this is { IsDead: false, IsPumping: false, IsInvincible: false, IsInDefence: false };

    /// <summary>Whether the character owns more land than all others. Kings wear a crown.</summary>
    public bool IsKing { get; private set; }

    /// <summary>Whether the Fever power-up is active: the character is fast, and its trail kills others.</summary>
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

    /// <summary>Colour of the character's land and of its effects.</summary>
    public virtual Colour LandColour => SkinModel?.ZoneColor ?? Colour.White;

    public virtual LandPattern LandPattern => SkinModel?.Pattern ?? LandPattern.Stripes;

    public Colour TrailColour => _trailColourOverrides.ActiveColour ?? DefaultTrailColour;

    protected virtual Colour DefaultTrailColour => SkinModel?.TrailColor ?? LandColour;

    public bool IsMatchPaused => CurrentGameMode is { IsPaused: true };

    /// <summary>Scale at which the character is drawn. The size of its collider does not depend on it.</summary>
    public float CurrentScale => SkinScale * _size;

    /// <summary>The character's share of the arena, from 0 to 100.</summary>
    public float ZonePercent { get; protected set; }

    /// <summary>Whether the next gain of land is shown as a text beside the player.</summary>
    public bool ShowsLandGain { get; protected set; } = true;

    /// <summary>Number of characters that the player has killed since they last returned to their land.</summary>
    public int SerialKillCount { get; protected set; }

    public int KillCount { get; private set; }

    public DeathReason DeathReason { get; protected set; }

    /// <summary>Who killed the character last. Null if nobody gets credit for the kill.</summary>
    public PlayerBase? Killer { get; private set; }

    public abstract bool IsLocalPlayer { get; }
    public abstract int ID { get; }
    public abstract bool IsDead { get; protected set; }
    public abstract bool IsPlayerInZone { get; }
    public abstract bool IsInEnemyZone { get; }
    public abstract ZoneBase? CurrentZone { get; }

    /// <summary>The land that grows when the character closes a loop, or null if it has none.</summary>
    public abstract ZoneBase? OwnZone { get; }

    public IEnemyTrain? Train => Get<EnemyTrain>();

    /// <summary>Circle that touches land, trails and pickups. Disabled while the character is hidden.</summary>
    public CircleCollider BodyCollider { get; } = new();

    protected IGameModeController? CurrentGameMode => IGameModeController.Current;

    protected float SkinScale { get; set; } = 1;

    protected static FollowTarget MainCameraFollower =>
        ServiceController.Get<MainCameraController>().FollowTarget;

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

    /// <summary>Colours the trail for as long as an effect lasts. At its end, the same source passes null.</summary>
    public void OverrideTrailColour(Colour? colour, object source) =>
        _trailColourOverrides.Paint(source, colour);

    /// <summary>Sets the reason that is reported if the character dies and no other reason is known.</summary>
    public void SetDefaultDeathReason(DeathReason reason) => DeathReason = reason;

    /// <summary>Makes the character larger if it starts with more land. Level 1 is the normal size.</summary>
    public void SetInitialLevel(int level) => _size = 1 + LevelGrowth * (level - 1);

    /// <summary>
    /// Makes the character look larger, by less with each call, and up to twice its size. The collider stays the same.
    /// </summary>
    public void IncreaseScale()
    {
        _growthSteps++;
        Tweens
            .To(() => _size, size => _size = size, 2 - MathF.Exp(-_growthSteps), GrowSeconds)
            .Ease(Ease.OutBack)
            .WithTarget(this);
    }

    public void SetKing(bool isKing) => IsKing = isKing;

    /// <summary>Called if the player is revived as a new character, because the old one has no land left.</summary>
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

    /// <summary>Lets the character move, and makes the camera follow it if it is the player.</summary>
    public void SetPlayerStarted()
    {
        FinishSpawning();
        AttachCamera();
        Safely.Raise(Started, this);
    }

    /// <summary>Starts a bot at once, and the player after <see cref="SpawnDelay"/>.</summary>
    protected void EnterArena()
    {
        if (IsAI)
        {
            SetPlayerStarted();
            return;
        }
        Object.DegreesAboutZ = StartHeading;
        DetachCamera();
        MainCameraFollower.SetInstantly(Position, Object.DegreesAboutZ);
        DelayedCall.After(SpawnDelay, SetPlayerStarted, TimeSource.Unscaled, owner: this);
    }

    /// <summary>Ends the match for the character, which can still move, for example in a bonus game.</summary>
    public void SetFinished() => IsFinished = true;

    /// <summary>Ends the match for the character, and stops it.</summary>
    public void FinishGame() => (IsStarted, IsFinished) = (false, true);

    /// <summary>Called while the character appears. It cannot move yet.</summary>
    public void StartSpawning() => (IsStarted, IsFinished) = (false, false);

    /// <summary>Called when the character has appeared. From now on, it moves and plays.</summary>
    public void FinishSpawning() => (IsStarted, IsFinished) = (true, false);

    protected void AttachCamera()
    {
        if (IsLocalPlayer)
            MainCameraFollower.Target = Object;
    }

    protected void DetachCamera()
    {
        if (IsLocalPlayer)
            MainCameraFollower.Target = null;
    }

    protected override void OnCreated() => SpawnTime = Clock.Time;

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

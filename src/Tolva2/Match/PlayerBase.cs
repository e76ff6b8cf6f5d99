using Tolva2.Geometry;
using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>What every character has, whatever the mode: its look, its trail, and whether it plays, hides or is done.</summary>
public abstract class PlayerBase : Component, IPlayer
{
    public event Action<bool>? Hidden;

    public abstract event Action<IPlayer, bool>? EnteredZone;
    public abstract event Action<IPlayer, bool>? ExitedZone;
    public abstract event Action<IPlayer, float, float, bool>? PercentUpdated;
    public abstract event Action? Respawned;

    /// <summary>A bot steers it.</summary>
    public bool IsAI { get; set; }

    public string PlayerName { get; set; } = "";

    /// <summary>Its face, for those who tell of it.</summary>
    public Picture? ProfilePicture { get; set; }

    public SkinModel? SkinModel { get; protected set; }

    public List<Vector2> Points { get; } = [];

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

    public abstract bool IsLocalPlayer { get; }
    public abstract int ID { get; }
    public abstract bool IsDead { get; protected set; }
    public abstract bool IsPlayerInZone { get; }
    public abstract bool IsInEnemyZone { get; }
    public abstract PlayerSpeedModel SpeedModel { get; }
    public abstract Zone? CurrentZone { get; }
    public abstract IEnemyTrain? Train { get; }
    public abstract int ViscosityEffectId { get; set; }

    /// <summary>The circle with which it touches others; switched off while it hides.</summary>
    public CircleCollider Circle { get; private set; } = null!;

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
        IReadOnlyList<IReadOnlyList<Vector2>>? additionalSubjects = null,
        IReadOnlyList<IReadOnlyList<Vector2>>? additionalClips = null,
        bool isTakingTerritory = true
    );

    public void SetInvincible(bool isInvincible) => IsInvincible = isInvincible;

    public void SetHidden(
        bool hideCrown = false,
        bool hideName = false,
        bool hideEnemyTrain = false
    )
    {
        IsPumping = true;
        (IsNameHidden, IsCrownHidden) = (hideName, hideCrown);
        PumpUsed++;
        Circle.Enabled = false;
        if (hideEnemyTrain)
            Train?.HideTrain();
        Safely.Raise(Hidden, true, nameof(Hidden));
    }

    public void SetVisible()
    {
        if (IsDead)
        {
            Log.Error("Trying to show dead player!");
            return;
        }
        ClearTrail();
        IsPumping = IsNameHidden = IsCrownHidden = false;
        Circle.Enabled = true;
        Train?.ShowTrain();
        Safely.Raise(Hidden, false, nameof(Hidden));
    }

    public void SetFinished() => IsFinished = true;

    public void FinishGame() => (IsStarted, IsFinished) = (false, true);

    public void StartSpawning() => (IsStarted, IsFinished) = (false, false);

    public void FinishSpawning() => (IsStarted, IsFinished) = (true, false);

    protected abstract void ClearTrail();

    protected override void OnCreated() => Circle = Get<CircleCollider>()!;
}

using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>A character as powers, towers and effects see it, whatever the mode.</summary>
public interface IPlayer
{
    bool IsLocalPlayer { get; }

    /// <summary>1 for the local player, from 2 on for the others.</summary>
    int ID { get; }

    string Name { get; }

    /// <summary>As others call it.</summary>
    string PlayerName { get; }

    /// <summary>Its face, for those who tell of it.</summary>
    Picture? ProfilePicture { get; }
    SceneObject Object { get; }
    Vector3 Position { get; }

    /// <summary>It has come into the arena and plays.</summary>
    bool IsStarted { get; }
    bool IsFinished { get; }
    bool IsDead { get; }

    /// <summary>It stands on its own land.</summary>
    bool IsPlayerInZone { get; }
    bool IsInEnemyZone { get; }

    /// <summary>It is hidden, as in a pump.</summary>
    bool IsPumping { get; }

    PlayerSpeedModel SpeedModel { get; }
    SkinModel? SkinModel { get; }

    /// <summary>That of its team, where there are teams.</summary>
    Colour LandColour { get; }

    /// <summary>Its body, where the match can be seen.</summary>
    CharacterView? SkinView { get; }

    /// <summary>What floats above it with its name; whatever else is to be seen there hangs in it.</summary>
    PlayerPooledContainer? UIContainer { get; }
    ZoneBase? CurrentZone { get; }
    IEnemyTrain? Train { get; }

    /// <summary>The multiplier that tough land has put on it.</summary>
    int ViscosityEffectId { get; set; }

    /// <summary>The trail since it left its land.</summary>
    List<Vector2> Points { get; }

    /// <summary>What others touch of the trail; its first point is where the trail begins.</summary>
    ChainCollider TrailCollider { get; }

    /// <summary>It entered land; true for its own.</summary>
    event Action<IPlayer, bool>? EnteredZone;
    event Action<IPlayer, bool>? ExitedZone;

    /// <summary>Its share changed: by how much, rounded, and whether that was its first land.</summary>
    event Action<IPlayer, float, float, bool>? PercentUpdated;

    /// <summary>The local player died, with its killer if there is one, and may be brought back.</summary>
    event Action<IPlayer, IPlayer?>? Revive;
    event Action? Respawned;

    /// <summary>True when it was hidden, false when it came back.</summary>
    event Action<bool>? Hidden;

    /// <summary>
    /// Unites a shape with its land, and takes from others what that covers now. First an open trail becomes land, unless it is
    /// ignored: then it stays open. A shape that the land does not touch wins nothing, unless the open trail leads there.
    /// </summary>
    void DrawGivenShape(
        Vector2[] shape,
        bool showFlyingText,
        bool killPlayersInsideCreatedZone,
        bool ignoreTrail = false
    );

    void SetHidden(bool hideCrown = false, bool hideName = false, bool hideEnemyTrain = false);
    void SetVisible();
    void SetFinished();

    /// <summary>
    /// Its body meets this; land, trails and the coast act on it. Whoever moves it in a leap tells it what it has leapt over.
    /// </summary>
    void OnContactEnter(Collider other);

    void Die(
        bool playDestroyFx = true,
        bool countKill = true,
        DeathReason deathReason = DeathReason.none,
        IPlayer? killer = null,
        bool checkOverlapBeforeTakingZone = false,
        bool isTakingTerritory = true
    );
}

using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>A character in the arena, in any game mode, as powers and towers see it.</summary>
public interface IPlayer
{
    bool IsLocalPlayer { get; }

    /// <summary>1 for the player, 2 or more for bots. All bots of a team battle share the ID 2.</summary>
    int ID { get; }

    string Name { get; }

    /// <summary>The name that players read. <see cref="Name"/> is only that of the scene object.</summary>
    string PlayerName { get; }

    /// <summary>Picture that is shown beside the name, or null if the character has none.</summary>
    Picture? ProfilePicture { get; }
    SceneObject Object { get; }
    Vector3 Position { get; }

    /// <summary>Whether the character has arrived in the arena and takes part in the match.</summary>
    bool IsStarted { get; }
    bool IsFinished { get; }
    bool IsDead { get; }

    /// <summary>Whether the character stands on its own land.</summary>
    bool IsPlayerInZone { get; }
    bool IsInEnemyZone { get; }

    /// <summary>Whether the character is hidden inside a colour pump or a tower.</summary>
    bool IsPumping { get; }

    PlayerSpeedModel SpeedModel { get; }
    SkinModel? SkinModel { get; }

    /// <summary>Colour of the character's land. In a team battle, that is the colour of the team.</summary>
    Colour LandColour { get; }

    /// <summary>The visible body of the character, or null if the match is not drawn.</summary>
    CharacterView? SkinView { get; }

    /// <summary>The name tag above the character. Other elements, such as a health bar, are added to it.</summary>
    PlayerPooledContainer? UIContainer { get; }
    ZoneBase? CurrentZone { get; }
    IEnemyTrain? Train { get; }

    /// <summary>
    /// ID of the speed multiplier with which the power TerritoryViscosity slows the character, or
    /// <see cref="PlayerSpeedModel.None"/>.
    /// </summary>
    int ViscosityEffectId { get; set; }

    /// <summary>Positions of the character since it left its land. Empty while it stands on its land.</summary>
    List<Vector2> Points { get; }

    /// <summary>Collider of the trail. Its first point is where the character left its land.</summary>
    ChainCollider TrailCollider { get; }

    /// <summary>Raised when the character enters land, with true if the land is its own.</summary>
    event Action<IPlayer, bool>? EnteredZone;
    event Action<IPlayer, bool>? ExitedZone;

    /// <summary>
    /// Raised when the player's share of the arena has changed. Passes the change in percentage points, exact and rounded to
    /// hundredths, and whether this is the land with which the player starts.
    /// </summary>
    event Action<IPlayer, float, float, bool>? PercentUpdated;

    /// <summary>Raised when the player has died and could be revived, with the killer, or null if there is none.</summary>
    event Action<IPlayer, IPlayer?>? Revive;
    event Action? Respawned;

    /// <summary>Raised with true when the character hides in a pump or tower, and with false when it comes out.</summary>
    event Action<bool>? Hidden;

    /// <summary>
    /// Adds a shape to the character's land, and takes that ground from others. The shape must touch the land or the open trail.
    /// Otherwise it is ignored.
    /// </summary>
    /// <param name="ignoreTrail">
    /// False turns the open trail into land first, so that the character is back on its land. True leaves the trail open.
    /// </param>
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
    /// Called when the character's body touches land, a trail or the coast. A power that moves the character in one leap must
    /// call this method for everything on the way.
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

namespace Tolva2.Presentation;

/// <summary>Pool of the effects that <see cref="PlayerParticlesManager"/> plays.</summary>
public sealed class PlayerVfxPool : ComponentPool<PlayerVfxInstanceView>;

/// <summary>Plays effects that must go on after their character is destroyed, such as its death.</summary>
public sealed class PlayerParticlesManager : Component, IService
{
    /// <summary>
    /// Seconds for which the burst of a kill by the player has the screen to itself. Coins and texts about the gain wait.
    /// </summary>
    public const float KillBurstSeconds = 0.4f;

    public const string Death = "Death";

    /// <summary>Death of a character that the player has killed.</summary>
    public const string Kill = "Kill";

    /// <summary>Ring in the killer's colour, if the player has killed somebody or was killed.</summary>
    public const string KillerRing = "KillerRing";
    public const string CutTrail = "CutTrail";

    /// <summary>Death of the player's own character, and the place where its trail was cut.</summary>
    public const string PlayerDeath = "PlayerDeath";
    public const string DeadlyCut = "DeadlyCut";

    /// <summary>Darkness around the death of the player's own character.</summary>
    public const string PlayerDeathSurroundings = "PlayerDeathSurroundings";

    /// <summary>Burst at the place of a pickup that was taken.</summary>
    public const string PickupTaken = "PickupTaken";

    readonly CachedService<PlayerVfxPool> _pool = new();

    /// <param name="delay">Seconds until the particles appear.</param>
    public void PlayDeathParticles(Vector3 position, Colour colour, float delay) =>
        Play(Death, position, colour, delay)
            .Forget("Playing the particles for a character's death");

    /// <summary>Plays the death of a character that the player has killed.</summary>
    /// <param name="delay">Seconds until the particles appear.</param>
    public void PlayKillParticles(Vector3 position, Colour colour, Colour killerColour, float delay)
    {
        Play(KillerRing, position, killerColour, delay).Forget("Playing the ring around a kill");
        Play(Kill, position, colour, delay).Forget("Playing the particles for a kill");
    }

    /// <param name="killerColour">Colour of the killer's land, or white if nobody has killed the player.</param>
    public void PlayLocalPlayerDeathParticles(Vector3 position, Colour colour, Colour killerColour)
    {
        Play(PlayerDeathSurroundings, position, colour)
            .Forget("Darkening the surroundings of the player's death");
        Play(KillerRing, position, killerColour).Forget("Playing the ring around the death");
        Play(PlayerDeath, position, colour).Forget("Playing the particles for the player's death");
    }

    public void PlayCutTrailParticles(Vector3 position, Colour colour, bool isLocalPlayer) =>
        Play(isLocalPlayer ? DeadlyCut : CutTrail, position, colour)
            .Forget("Playing the particles for a cut trail");

    public void PlayPickupParticles(Vector3 position, Colour colour) =>
        Play(PickupTaken, position, colour).Forget("Playing the particles for a taken pickup");

    async Task Play(string variant, Vector3 position, Colour colour, float delay = 0)
    {
        if (delay > 0 && !await Wait.Seconds(delay).CancelIfDestroyed(this))
            return;
        if (_pool.Get().Get(variant) is not { } effect)
            return;
        effect.Object.SetParent(Object);
        effect.Position = position;
        effect.SetColor(colour);
        effect.Play();
        if (!await Wait.Seconds(effect.Duration).CancelIfDestroyed(this) || !effect.IsAlive())
            return;
        if (_pool.TryGet() is { } pool)
            pool.Return(effect, variant);
        else
            effect.Object.Destroy();
    }
}

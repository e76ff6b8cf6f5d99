namespace Tolva2.Presentation;

/// <summary>Pool of the effects that <see cref="PlayerParticlesManager"/> plays.</summary>
public sealed class PlayerVfxPool : ComponentPool<PlayerVfxInstanceView>;

/// <summary>Plays effects that must go on after their character is destroyed, such as its death.</summary>
public sealed class PlayerParticlesManager : Component, IService
{
    public const string Death = "Death";
    public const string CutTrail = "CutTrail";

    /// <summary>Burst at the place of a pickup that was taken.</summary>
    public const string PickupTaken = "PickupTaken";

    readonly CachedService<PlayerVfxPool> _pool = new();

    public void PlayDeathParticles(Vector3 position, Colour colour) =>
        Play(Death, position, colour).Forget("Playing the particles for a character's death");

    public void PlayCutTrailParticles(Vector3 position, Colour colour) =>
        Play(CutTrail, position, colour).Forget("Playing the particles for a cut trail");

    public void PlayPickupParticles(Vector3 position, Colour colour) =>
        Play(PickupTaken, position, colour).Forget("Playing the particles for a taken pickup");

    async Task Play(string variant, Vector3 position, Colour colour)
    {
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

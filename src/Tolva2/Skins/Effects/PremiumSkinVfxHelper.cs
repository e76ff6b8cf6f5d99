namespace Tolva2.Skins;

/// <summary>Emits particles around a character if its outfit has a particle effect. Most outfits have none.</summary>
public sealed class PremiumSkinVfxHelper : Component
{
    SkinParticleEffect? _effect;
    SkinVfxType _type;
    ParticleEmitter? _emitter;

    /// <summary>Size of the character compared to characters in the arena. The particles are scaled to match.</summary>
    public float Scale
    {
        get;
        set
        {
            field = value;
            _emitter?.Object.LocalScale = new(value);
        }
    } = 1;

    /// <summary>Emits the particles of an outfit from now on. Does nothing if they have not changed.</summary>
    public void Initialize(SkinOutfitData? outfit, SkinVfxType type)
    {
        if (outfit?.Effect == _effect && type == _type)
            return;
        (_effect, _type) = (outfit?.Effect, type);
        Clear();
        if (_effect is not { } effect)
            return;
        _emitter = new SceneObject($"{effect}", Object).Add(
            SkinParticles.MakeEmitter(effect, type)
        );
        _emitter.Object.LocalScale = new(Scale);
    }

    /// <summary>
    /// Called when the character lands after a jump. Emits particles if the type is <see cref="SkinVfxType.Idle"/>.
    /// </summary>
    public void Impact()
    {
        if (_type == SkinVfxType.Idle)
            _emitter?.Play();
    }

    /// <summary>
    /// Starts or stops the particles. Stop them while the character is invisible. Existing ones still fade out.
    /// </summary>
    public void SetEmissionEnabled(bool isEnabled) => _emitter?.IsEmissionEnabled = isEnabled;

    void Clear()
    {
        _emitter?.Object.Destroy();
        _emitter = null;
    }
}

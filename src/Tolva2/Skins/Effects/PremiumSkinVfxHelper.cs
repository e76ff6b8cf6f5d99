namespace Tolva2.Skins;

/// <summary>Throws the particles of a skin about its character; most skins have none.</summary>
public sealed class PremiumSkinVfxHelper : Component
{
    SkinParticleEffect? _effect;
    SkinVfxType _type;
    ParticleEmitter? _emitter;

    /// <summary>How much larger than in an arena the character is.</summary>
    public float Scale
    {
        get;
        set
        {
            field = value;
            _emitter?.Object.LocalScale = new(value);
        }
    } = 1;

    /// <summary>Lets it throw what belongs to this outfit, shown in this way.</summary>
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

    /// <summary>It has landed.</summary>
    public void Impact()
    {
        if (_type == SkinVfxType.Idle)
            _emitter?.Play();
    }

    /// <summary>While it cannot be seen nothing new comes.</summary>
    public void SetEmissionEnabled(bool isEnabled) => _emitter?.IsEmissionEnabled = isEnabled;

    void Clear()
    {
        _emitter?.Object.Destroy();
        _emitter = null;
    }
}

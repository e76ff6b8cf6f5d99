namespace Tolva2.Skins;

/// <summary>What the finest skins throw about them.</summary>
public enum SkinParticleEffect
{
    Embers,
    Glitter,
    Stars,
    Petals,
    Snow,
}

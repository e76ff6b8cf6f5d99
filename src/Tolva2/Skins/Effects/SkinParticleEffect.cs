namespace Tolva2.Skins;

/// <summary>Kinds of particles that some skins and outfits emit.</summary>
public enum SkinParticleEffect
{
    Embers,
    Glitter,
    Stars,
    Petals,
    Snow,
}

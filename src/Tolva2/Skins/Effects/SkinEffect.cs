namespace Tolva2.Skins;

/// <summary>What the finest skins throw about them.</summary>
public enum SkinEffect
{
    Embers,
    Glitter,
    Stars,
    Petals,
    Snow,
}

namespace Tolva2.World;

/// <summary>How the surroundings of an arena are dressed.</summary>
public enum GameplayDecorationsVariantId
{
    Standard = 0,
    Desert = 1,
    Tropical = 2,
    Forest = 3,
}

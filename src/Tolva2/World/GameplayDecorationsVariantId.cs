namespace Tolva2.World;

/// <summary>Styles of the scenery around an arena. The continent of the country decides which one is used.</summary>
public enum GameplayDecorationsVariantId
{
    Standard = 0,
    Desert = 1,
    Tropical = 2,
    Forest = 3,
}

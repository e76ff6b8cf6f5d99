using Tolva2.Economy;

namespace Tolva2.Skins;

/// <summary>Knows every skin, and which one the player wears.</summary>
[StandIn("the skins")]
public sealed class SkinController : IService
{
    static readonly SkinModel[] Cubes =
    [
        new("CUBE", "#3D7BFF"),
        new("CUBE_RED", "#FF5B6E"),
        new("CUBE_ORANGE", "#FFB020"),
        new("CUBE_GREEN", "#22C08A"),
        new("CUBE_PURPLE", "#A65BFF"),
        new("CUBE_PINK", "#FF7AC3"),
        new("CUBE_TEAL", "#19B5D8"),
    ];

    public void OnServiceInitialize() { }

    public SkinModel? GetSkinById(string id) => Array.Find(Cubes, skin => skin.Id == id);

    public void SetCurrentSkin(SkinModel skin) { }

    /// <summary>A skin that the player does not have yet, of the kind that this token stands for.</summary>
    public SkinModel? GetRandomSkinByToken(Currency token) => null;

    /// <param name="source">Who gives it.</param>
    public SkinModel? UnlockSkinById(string id, string source) => null;

    public SkinModel GetCurrentSkin() => Cubes[0];

    public SkinModel? GetRandomSkin(string[] excludeSkinIds)
    {
        var free = Array.FindAll(Cubes, skin => !excludeSkinIds.Contains(skin.Id));
        return Dice.Game.Pick(free.Length > 0 ? free : Cubes);
    }
}

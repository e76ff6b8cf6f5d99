namespace Tolva2.Scenery;

/// <summary>What the ground of a country consists of while nobody owns it. Players recognise the country by it.</summary>
/// <param name="Leaves">Colour of the plants.</param>
/// <param name="Plants">Pictures of groups of plants. The first also grows around large things, and on the world map.</param>
/// <param name="Places">Pictures of large things. Each region of the arena can have one of them.</param>
/// <param name="Groups">Where the plants grow.</param>
/// <param name="Blossoms">Colour of the plants that are in bloom, or null if there are none.</param>
/// <param name="HasRivers">Whether rivers with bridges flow through the country.</param>
/// <param name="HasHighHills">Whether the hills have four steps instead of two.</param>
public sealed record Landscape(
    Colour Leaves,
    LandmarkPicture[] Plants,
    LandmarkPicture[] Places,
    PlantGroups Groups,
    Colour? Blossoms = null,
    bool HasRivers = false,
    bool HasHighHills = false
)
{
    /// <summary>Land on which nothing grows.</summary>
    public static readonly Landscape Barren = new(
        Colour.White,
        [],
        [WildPlacePictures.Lake, WildPlacePictures.Boulders],
        PlantGroups.Forests
    );

    /// <summary>Returns pictures of all plants and large things. Plants of the first kind come first.</summary>
    public Picture[] GetPictures(GroundColours ground) =>
        [
            .. Plants
                .Take(1)
                .Concat(Places)
                .Concat(Plants.Skip(1))
                .Select(thing => thing.GetOn(ground)),
        ];
}

/// <summary>Where plants grow on the ground of a country.</summary>
/// <param name="Heights">Heights of the ground that have plants (see <see cref="SurfaceTones.GetHeight"/>).</param>
/// <param name="Radius">Radius of the free ground around each plant, in world units. At 0, plants cover each other.</param>
/// <param name="Disorder">How far plants can be from their rows and columns, as a fraction of the distance between rows.</param>
public sealed record PlantGroups(RandomRange Heights, float Radius, float Disorder)
{
    public static readonly PlantGroups Forests = new((1.35f, 9), 0, 0.4f);
    public static readonly PlantGroups Valleys = new((-9, -1.1f), 0, 0.4f);
    public static readonly PlantGroups Orchards = new((1.2f, 9), 0, 0.06f);
    public static readonly PlantGroups Scattered = new((-9, 9), 5, 0.5f);
}

namespace Tolva2.Presentation;

/// <summary>Pictures of villages and woods with the buildings and trees that matches in a country show on the player's land.</summary>
static class LandPlacePictures
{
    /// <summary>Width and height of all pictures. Their lower edge stands on the ground.</summary>
    const float Size = 140;

    /// <summary>How far shadows reach beyond the pictures.</summary>
    const float ShadowOverhang = 34;

    /// <summary>
    /// Returns what stands on a country, the most common first: some countries have many villages, others mills or forests. The
    /// first picture always has houses.
    /// </summary>
    /// <param name="seed">Any number. It decides which of these the country has.</param>
    public static Picture[] GetPlaces(LandStyle style, Colour land, int seed)
    {
        var (house, cottage, _, church, _, mill) = style.Buildings;
        var (tree, otherTree) = (style.Trees, style.OtherTrees);
        var village = Get(
            "Village",
            land,
            (otherTree, 88, 84),
            (house, 44, 104),
            (cottage, 96, 136)
        );
        var town = Get("Town", land, (church, 72, 96), (cottage, 34, 122), (house, 98, 138));
        var farm = Get(
            "Farm",
            land,
            (tree, 80, 92),
            (tree, 108, 100),
            (mill, 48, 122),
            (cottage, 102, 138)
        );
        var wood = Get(
            "Wood",
            land,
            (tree, 66, 94),
            (otherTree, 34, 110),
            (tree, 100, 112),
            (tree, 66, 138)
        );
        var forest = Get(
            "Forest",
            land,
            (otherTree, 46, 88),
            (tree, 88, 92),
            (tree, 26, 112),
            (otherTree, 66, 114),
            (otherTree, 108, 116),
            (tree, 44, 136),
            (otherTree, 88, 138)
        );
        return (seed % 4) switch
        {
            0 => [village, wood, town],
            1 => [farm, wood, village],
            2 => [village, forest, farm],
            _ => [town, forest, wood],
        };
    }

    /// <param name="things">What the picture shows, from the back to the front, and where the foot of each thing stands.</param>
    static Picture Get(
        string name,
        Colour land,
        params (PlantPicture Picture, float X, float Y)[] things
    ) =>
        Picture.GetOrMake(
            $"{name} on {land.ToHex()}: {string.Join(", ", things.Select(thing => thing.Picture.Name))}",
            Size,
            Size,
            drawing =>
            {
                foreach (var (i, (picture, x, y)) in things.Index())
                {
                    // Neighbours have roofs of different colours.
                    var colours = picture.GetColoursOn(land, usesSecondCover: i % 2 == 1);
                    drawing.DrawAt(new(x - PlantPicture.Middle, y - PlantPicture.Size.Y), () =>
                        picture.Draw(drawing, colours)
                    );
                }
            },
            overhang: ShadowOverhang
        );
}

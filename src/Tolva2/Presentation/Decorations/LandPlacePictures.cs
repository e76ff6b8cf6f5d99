namespace Tolva2.Presentation;

/// <summary>Pictures of villages and woods with the buildings and trees that matches in a country show on the player's land.</summary>
static class LandPlacePictures
{
    /// <summary>Width and height of all pictures. Their lower edge stands on the ground.</summary>
    const float Size = 140;

    /// <summary>How far shadows reach beyond the pictures.</summary>
    const float ShadowOverhang = 34;

    /// <summary>
    /// Returns what stands on a country, the most common first: some countries have many villages, others mills or forests. The first picture always has houses.
    /// </summary>
    /// <param name="seed">Any number. It decides which of these the country has.</param>
    public static Picture[] GetPlaces(LandStyle style, Colour land, int seed) =>
        (seed % 4) switch
        {
            0 => [GetVillage(style, land), GetWood(style, land), GetTown(style, land)],
            1 => [GetMill(style, land), GetWood(style, land), GetVillage(style, land)],
            2 => [GetVillage(style, land), GetForest(style, land), GetMill(style, land)],
            _ => [GetTown(style, land), GetForest(style, land), GetWood(style, land)],
        };

    static Picture GetVillage(LandStyle style, Colour land) =>
        Get(
            "Village",
            land,
            [
                (style.OtherTrees.Single, new(88, 84)),
                (style.Buildings.House, new(44, 104)),
                (style.Buildings.Cottage, new(96, 136)),
            ]
        );

    static Picture GetTown(LandStyle style, Colour land) =>
        Get(
            "Town",
            land,
            [
                (style.Buildings.Church, new(72, 96)),
                (style.Buildings.Cottage, new(34, 122)),
                (style.Buildings.House, new(98, 138)),
            ]
        );

    static Picture GetMill(LandStyle style, Colour land) =>
        Get(
            "Mill",
            land,
            [
                (style.Trees.Grove, new(98, 102)),
                (style.Buildings.Mill, new(48, 122)),
                (style.Buildings.Cottage, new(102, 138)),
            ]
        );

    static Picture GetWood(LandStyle style, Colour land) =>
        Get(
            "Wood",
            land,
            [
                (style.Trees.Grove, new(46, 100)),
                (style.OtherTrees.Single, new(98, 112)),
                (style.Trees.Single, new(70, 138)),
            ]
        );

    static Picture GetForest(LandStyle style, Colour land) =>
        Get(
            "Forest",
            land,
            [
                (style.OtherTrees.Grove, new(72, 88)),
                (style.OtherTrees.Grove, new(40, 116)),
                (style.Trees.Grove, new(98, 120)),
                (style.OtherTrees.Single, new(66, 138)),
            ]
        );

    /// <param name="things">What the picture shows, from the back to the front, and where the foot of each thing stands.</param>
    static Picture Get(string name, Colour land, (PlantPicture Picture, Vector2 Foot)[] things) =>
        Picture.GetOrMake(
            $"{name} on {land.ToHex()}: {string.Join(", ", things.Select(thing => thing.Picture.Name))}",
            Size,
            Size,
            drawing =>
            {
                for (var i = 0; i < things.Length; i++)
                {
                    var (picture, foot) = things[i];
                    // Neighbours have roofs of different colours.
                    var usesSecondColour = i % 2 == 1;
                    drawing.DrawAt(
                        foot - new Vector2(PlantPicture.Middle, PlantPicture.Size.Y),
                        () => picture.Draw(drawing, picture.GetColoursOn(land, usesSecondColour))
                    );
                }
            },
            overhang: ShadowOverhang
        );
}

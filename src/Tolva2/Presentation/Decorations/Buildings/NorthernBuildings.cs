namespace Tolva2.Presentation;

/// <summary>Painted timber houses with steep roofs full of snow, and halls with many gables.</summary>
static class NorthernBuildings
{
    static readonly BuildingMaterial Material = new(
        "Northern",
        Walls: "#D2573F",
        SecondWalls: "#2C7BE0",
        Beams: "#B99A9A",
        Roofs: ["#FBFDFF", "#D6EAFB"]
    );

    public static readonly BuildingStyle All = new(
        House: Material.Make(
            "house",
            walls: "M 18 50 h 48 v 30 h -48 Z",
            roof: "M 9 52 Q 20 40 26 18 H 58 Q 64 40 75 52 Z",
            windows: [(24, 61), (53, 61)],
            door: (37, 65),
            trim: "M 17 54 V 79 M 67 54 V 79"
        ),
        Cottage: Material.Make(
            "cottage",
            walls: "M 22 50 h 40 v 30 h -40 Z",
            roof: "M 10 56 Q 32 40 42 10 Q 52 40 74 56 L 66 58 L 42 36 L 18 58 Z",
            windows: [(38.5f, 46)],
            door: (37, 65),
            trim: "M 22 60 V 79 M 62 60 V 79"
        ),
        Tower: Material.Make(
            "tower",
            walls: "M 26 60 h 32 v 20 h -32 Z M 32 30 h 20 v 20 h -20 Z",
            roof: "M 18 57 Q 27 55 30 48 H 54 Q 57 55 66 57 Z M 22 28 Q 38 20 42 4 Q 46 20 62 28 Z",
            windows: [(38.5f, 38)],
            door: (37, 65)
        ),
        Church: Material.Make(
            "hall",
            walls: "M 15 62 h 54 v 18 h -54 Z M 24 40 h 36 v 14 h -36 Z M 34 18 h 16 v 14 h -16 Z",
            roof: "M 6 59 Q 17 57 21 51 H 63 Q 67 57 78 59 Z M 15 38 Q 26 36 30 30 H 54 Q 58 36 69 38 Z M 25 17 Q 38 13 42 4 Q 46 13 59 17 Z",
            windows: [(22, 69), (55, 69)],
            door: (37, 65),
            trim: "M 6 59 Q 2 57 3 52 M 78 59 Q 82 57 81 52 M 15 38 Q 11 36 12 31 M 69 38 Q 73 36 72 31"
        ),
        Castle: Material.Make(
            "castle",
            walls: "M 18 52 h 48 v 28 h -48 Z M 6 42 h 15 v 38 h -15 Z M 63 42 h 15 v 38 h -15 Z M 31 28 h 22 v 34 h -22 Z",
            roof: "M 2 41 Q 12 34 13.5 14 Q 15 34 25 41 Z M 59 41 Q 69 34 70.5 14 Q 72 34 82 41 Z M 25 28 Q 39 20 42 4 Q 45 20 59 28 Z",
            windows: [(10, 54), (67, 54), (33, 39), (44, 39), (25, 63), (52, 63)],
            door: (37, 65),
            trim: "M 25 52 H 30 M 54 52 H 59"
        ),
        Mill: Material.Make(
            "windmill",
            walls: "M 27 80 L 33 42 h 18 L 57 80 Z",
            roof: "M 28 42 Q 40 34 42 18 Q 44 34 56 42 Z",
            windows: [(38.5f, 52)],
            door: (37, 65),
            trim: "M 42 36 L 66 12 M 42 36 L 66 60 M 42 36 L 18 60 M 42 36 L 18 12",
            trimWidth: 7
        )
    );
}

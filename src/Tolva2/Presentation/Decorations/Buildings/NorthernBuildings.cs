namespace Tolva2.Presentation;

/// <summary>Painted timber houses with steep roofs full of snow, and churches with a slim spire.</summary>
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
            walls: "M 29 40 h 26 v 40 h -26 Z",
            roof: "M 22 42 L 42 5 L 62 42 Z",
            windows: [(38.5f, 48)],
            door: (37, 65)
        ),
        Church: Material.Make(
            "church",
            walls: "M 13 62 h 58 v 18 h -58 Z M 33 30 h 18 v 50 h -18 Z",
            roof: "M 6 63 L 30 47 V 63 Z M 78 63 L 54 47 V 63 Z M 30 31 L 42 3 L 54 31 Z",
            windows: [(18, 69), (59, 69), (38.5f, 44)],
            door: (37, 65)
        ),
        Castle: Material.Make(
            "castle",
            walls: "M 18 52 h 48 v 28 h -48 Z M 6 42 h 15 v 38 h -15 Z M 63 42 h 15 v 38 h -15 Z M 31 28 h 22 v 34 h -22 Z",
            roof: "M 3 42 L 13.5 14 L 24 42 Z M 60 42 L 70.5 14 L 81 42 Z M 27 29 L 42 4 L 57 29 Z",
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

namespace Tolva2.Presentation;

/// <summary>Clay houses with flat roofs, awnings and domes, and a mud fort.</summary>
static class DesertBuildings
{
    static readonly BuildingMaterial Material = new(
        "Desert",
        Walls: "#FFCB7E",
        SecondWalls: "#FFF4DE",
        Beams: "#C79A76",
        Roofs: ["#27BFB4", "#FFFFFF", "#FF8A5C"]
    );

    public static readonly BuildingStyle All = new(
        House: Material.Make(
            "house",
            walls: "M 14 44 v -5 h 8 v 5 h 40 v -5 h 8 v 41 h -56 Z",
            roof: "M 28 43 Q 27 24 42 19 Q 57 24 56 43 Z",
            windows: [(21, 56), (56, 56)],
            door: (37, 65),
            beams: "M 24 49 v 1 M 36 49 v 1 M 48 49 v 1 M 60 49 v 1"
        ),
        Cottage: Material.Make(
            "cottage",
            walls: "M 13 54 h 58 v 26 h -58 Z M 36 34 h 30 v 24 h -30 Z",
            roof: "M 16 60 L 20 52 H 44 L 48 60 Z",
            windows: [(47, 42), (55, 64)],
            door: (27, 65),
            beams: "M 36 34 H 66 M 50 54 H 71",
            tiles: "M 26 50 L 23 64 M 38 50 L 41 64"
        ),
        Tower: Material.Make(
            "minaret",
            walls: "M 31 44 h 22 v 36 h -22 Z M 35 24 h 14 v 20 h -14 Z",
            roof: "M 33 25 Q 29 14 42 3 Q 55 14 51 25 Z M 27 43 h 30 v 3 h -30 Z",
            windows: [(38.5f, 30)],
            door: (37, 65)
        ),
        Church: Material.Make(
            "domed hall",
            walls: "M 20 52 h 44 v 28 h -44 Z M 7 30 h 9 v 50 h -9 Z M 68 30 h 9 v 50 h -9 Z",
            roof: "M 23 50 Q 15 28 42 12 Q 69 28 61 50 Z M 5 30 Q 3 20 11.5 13 Q 20 20 18 30 Z M 66 30 Q 64 20 72.5 13 Q 81 20 79 30 Z",
            windows: [(25, 62), (52, 62)],
            door: (37, 65),
            beams: "M 7 48 h 9 M 68 48 h 9",
            tiles: "M 36 14 Q 28 30 32 54 M 48 14 Q 56 30 52 54",
            trim: "M 42 11 V 4"
        ),
        Castle: Material.Make(
            "fort",
            walls: "M 16 80 V 50 h 6 v 4 h 6 v -4 h 6 v 4 h 16 v -4 h 6 v 4 h 6 v -4 h 6 V 80 Z"
                + " M 3 80 L 6 34 h 4 v 4 h 4 v -4 h 4 L 22 80 Z M 62 80 L 66 34 h 4 v 4 h 4 v -4 h 4 L 81 80 Z"
                + " M 28 58 L 30 26 H 54 L 56 58 Z",
            roof: "M 31 26 Q 27 12 42 3 Q 57 12 53 26 Z M 31 65 L 34 58 H 50 L 53 65 Z",
            windows: [(8.5f, 48), (68.5f, 48), (38.5f, 36)],
            door: (37, 65),
            beams: "M 6 62 h 1 M 17 62 h 1 M 66 62 h 1 M 77 62 h 1 M 27 66 v 1 M 57 66 v 1 M 34 50 v 1 M 50 50 v 1"
        ),
        Mill: Material.Make(
            "dovecote",
            walls: "M 23 80 Q 23 44 36 32 H 48 Q 61 44 61 80 Z",
            roof: "M 33 33 Q 31 20 42 14 Q 53 20 51 33 Z",
            windows: [],
            door: (37, 65),
            beams: "M 36 46 v 1 M 48 46 v 1 M 32 57 v 1 M 42 57 v 1 M 52 57 v 1 M 29 68 v 1 M 55 68 v 1"
        )
    );
}

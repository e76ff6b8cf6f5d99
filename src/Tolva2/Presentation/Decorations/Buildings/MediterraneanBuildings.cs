namespace Tolva2.Presentation;

/// <summary>Bright houses with flat tiled roofs, bell towers and domes.</summary>
static class MediterraneanBuildings
{
    static readonly BuildingMaterial Material = new(
        "Mediterranean",
        Walls: "#FFE7B8",
        SecondWalls: "#FFFFFF",
        Beams: "#E3B083",
        Roofs: ["#F0704A", "#3F8FD8", "#FFFFFF"]
    );

    const string Arcade = "M 20 80 V 70 Q 25 63 30 70 V 80 M 54 80 V 70 Q 59 63 64 70 V 80";

    public static readonly BuildingStyle All = new(
        House: Material.Make(
            "house",
            walls: "M 15 42 h 54 v 38 h -54 Z",
            roof: "M 7 42 L 16 30 H 68 L 77 42 Z",
            windows: [(22, 51), (38.5f, 51), (55, 51)],
            door: (37, 65),
            beams: Arcade,
            tiles: "M 20 30 L 16 44 M 31 30 L 29 44 M 42 30 V 44 M 53 30 L 55 44 M 64 30 L 68 44"
        ),
        Cottage: Material.Make(
            "cottage",
            walls: "M 14 56 h 34 v 24 h -34 Z M 44 38 h 24 v 42 h -24 Z",
            roof: "M 7 56 L 14 46 H 44 V 56 Z M 38 38 L 45 28 H 67 L 74 38 Z",
            windows: [(30, 65), (52, 47), (52, 64)],
            door: (17, 65),
            tiles: "M 18 44 L 16 60 M 27 44 L 26 60 M 36 44 V 60 M 50 26 L 48 42 M 62 26 L 64 42"
        ),
        Tower: Material.Make(
            "bell tower",
            walls: "M 31 26 h 22 v 54 h -22 Z",
            roof: "M 23 27 L 42 10 L 61 27 Z M 27 48 h 30 v 2 h -30 Z",
            windows: [(34, 35), (43, 35)],
            door: (37, 65)
        ),
        Church: Material.Make(
            "church",
            walls: "M 30 56 h 46 v 24 h -46 Z M 43 40 h 20 v 12 h -20 Z M 9 26 h 17 v 54 h -17 Z",
            roof: "M 26 57 L 32 48 H 74 L 80 57 Z M 40 41 Q 40 19 53 17 Q 66 19 66 41 Z M 3 27 L 17.5 9 L 32 27 Z",
            windows: [(14, 36), (14, 54), (35, 65), (64, 65)],
            door: (48, 65),
            tiles: "M 47 18 Q 43 30 45 44 M 59 18 Q 63 30 61 44",
            trim: "M 53 16 V 9 M 50 12 H 56"
        ),
        Castle: Material.Make(
            "castle",
            walls: "M 14 52 h 56 v 28 h -56 Z M 5 38 h 16 v 42 h -16 Z M 63 38 h 16 v 42 h -16 Z M 31 26 h 22 v 36 h -22 Z",
            roof: "M 3 38 L 13 25 L 25 38 Z M 59 38 L 71 25 L 81 38 Z M 28 27 Q 28 8 42 6 Q 56 8 56 27 Z M 24 53 L 30 45 H 54 L 60 53 Z",
            windows: [(9.5f, 48), (67.5f, 48), (38.5f, 33), (26, 62), (51, 62)],
            door: (37, 65),
            tiles: "M 36 8 Q 32 18 34 30 M 48 8 Q 52 18 50 30"
        ),
        Mill: Material.Make(
            "windmill",
            walls: "M 25 80 L 28 44 h 28 L 59 80 Z",
            roof: "M 23 44 L 42 24 L 61 44 Z",
            windows: [(38.5f, 52)],
            door: (37, 65),
            trim: "M 14 34 H 70 M 28 10 L 56 58 M 56 10 L 28 58",
            trimWidth: 5
        )
    );
}

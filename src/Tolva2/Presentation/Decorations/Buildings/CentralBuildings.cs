namespace Tolva2.Presentation;

/// <summary>White half-timbered houses with steep tiled roofs, and a castle with pointed towers.</summary>
static class CentralBuildings
{
    static readonly BuildingMaterial Material = new(
        "Central",
        Walls: "#FFFFFF",
        SecondWalls: "#FFFFFF",
        Beams: "#D9B294",
        Roofs: ["#FF7A59", "#FFD166", "#58B7E6", "#F7F9FF"]
    );

    public static readonly BuildingStyle All = new(
        House: Material.Make(
            "house",
            walls: "M 17 50 h 50 v 30 h -50 Z",
            roof: "M 9 50 L 22 24 H 62 L 75 50 Z",
            windows: [(23, 59), (54, 59)],
            door: (37, 65),
            beams: "M 17 71 H 34 M 50 71 H 67",
            tiles: "M 14 41 H 70 M 18 33 H 66"
        ),
        Cottage: Material.Make(
            "cottage",
            walls: "M 21 50 h 42 v 30 h -42 Z",
            roof: "M 12 50 L 42 21 L 72 50 Z",
            windows: [(25, 59)],
            door: (41, 65),
            beams: "M 57 57 V 80",
            tiles: "M 20 42 H 64"
        ),
        Tower: Material.Make(
            "tower",
            walls: "M 29 36 h 26 v 44 h -26 Z",
            roof: "M 20 36 L 42 5 L 64 36 Z",
            windows: [(38, 46)],
            door: (37, 65),
            tiles: "M 28 26 H 56"
        ),
        Church: Material.Make(
            "church",
            walls: "M 32 54 h 44 v 26 h -44 Z M 11 38 h 21 v 42 h -21 Z",
            roof: "M 6 37 L 21 6 L 37 37 Z M 38 53 L 44 36 H 74 L 81 53 Z",
            windows: [(18, 47), (18, 62), (64, 62)],
            door: (45, 65),
            tiles: "M 12 27 H 30 M 40 45 H 80"
        ),
        Castle: Material.Make(
            "castle",
            walls: "M 16 52 h 52 v 28 h -52 Z M 8 40 h 13 v 40 h -13 Z M 63 40 h 13 v 40 h -13 Z M 32 30 h 20 v 36 h -20 Z",
            roof: "M 4 38 L 14.5 18 L 25 38 Z M 59 38 L 69.5 18 L 80 38 Z M 27 28 L 42 5 L 57 28 Z",
            windows: [(11, 50), (66, 50), (38.5f, 40), (25, 62), (52, 62)],
            door: (37, 65),
            beams: "M 24 55 H 60"
        ),
        Mill: Material.Make(
            "windmill",
            walls: "M 29 80 L 35 42 h 14 L 55 80 Z",
            roof: "M 31 41 Q 42 20 53 41 Z",
            windows: [(38.5f, 50)],
            door: (37, 65),
            trim: "M 42 36 L 66 12 M 42 36 L 66 60 M 42 36 L 18 60 M 42 36 L 18 12",
            trimWidth: 8
        )
    );
}

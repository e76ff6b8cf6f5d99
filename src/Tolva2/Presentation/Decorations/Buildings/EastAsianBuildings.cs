namespace Tolva2.Presentation;

/// <summary>Houses with curved roofs, pagodas, and a castle that rises in tiers.</summary>
static class EastAsianBuildings
{
    static readonly BuildingMaterial Material = new(
        "East Asian",
        Walls: "#FFF8EC",
        SecondWalls: "#FFFFFF",
        Beams: "#E0705A",
        Roofs: ["#3FCFA6", "#F25B44", "#FFD166"]
    );

    /// <summary>White walls above grey stone.</summary>
    static readonly BuildingMaterial Castle = Material with { Beams = "#A9A6BC" };

    public static readonly BuildingStyle All = new(
        House: Material.Make(
            "house",
            walls: "M 17 52 h 50 v 28 h -50 Z",
            roof: "M 3 45 Q 18 46 24 26 H 60 Q 66 46 81 45 Q 76 54 64 53 H 20 Q 8 54 3 45 Z",
            windows: [(23, 62), (54, 62)],
            door: (37, 65),
            beams: "M 18 56 V 80 M 66 56 V 80",
            tiles: "M 32 24 Q 30 42 25 56 M 42 24 V 56 M 52 24 Q 54 42 59 56"
        ),
        Cottage: Material.Make(
            "cottage",
            walls: "M 22 54 h 40 v 26 h -40 Z",
            roof: "M 7 49 Q 34 46 42 22 Q 50 46 77 49 Q 72 57 60 56 H 24 Q 12 57 7 49 Z",
            windows: [(27, 64)],
            door: (42, 65),
            beams: "M 23 58 V 80 M 61 58 V 80"
        ),
        Tower: Material.Make(
            "pagoda",
            walls: "M 26 62 h 32 v 18 h -32 Z M 29 40 h 26 v 14 h -26 Z M 33 20 h 18 v 14 h -18 Z",
            roof: "M 10 54 Q 24 55 29 50 H 55 Q 60 55 74 54 Q 69 60 61 59 H 23 Q 15 60 10 54 Z"
                + " M 15 33 Q 27 34 32 30 H 52 Q 57 34 69 33 Q 64 39 57 38 H 27 Q 20 39 15 33 Z"
                + " M 19 14 Q 36 14 42 4 Q 48 14 65 14 Q 60 20 54 19 H 30 Q 24 20 19 14 Z",
            windows: [],
            door: (37, 66),
            trim: "M 42 8 V 4"
        ),
        Church: Material.Make(
            "temple",
            walls: "M 14 62 h 56 v 18 h -56 Z M 22 32 h 40 v 16 h -40 Z",
            roof: "M 3 53 Q 16 54 21 46 H 63 Q 68 54 81 53 Q 76 60 67 59 H 17 Q 8 60 3 53 Z"
                + " M 8 24 Q 24 25 31 8 H 53 Q 60 25 76 24 Q 70 32 60 31 H 24 Q 14 32 8 24 Z",
            windows: [(22, 69), (55, 69)],
            door: (37, 65),
            beams: "M 15 66 V 80 M 33 66 V 80 M 51 66 V 80 M 69 66 V 80 M 23 38 V 46 M 35 38 V 46 M 49 38 V 46 M 61 38 V 46",
            tiles: "M 36 6 Q 34 22 29 34 M 48 6 Q 50 22 55 34",
            trim: "M 30 8 L 26 5 M 54 8 L 58 5"
        ),
        Castle: Castle.Make(
            "castle",
            walls: "M 3 80 Q 12 76 14 68 H 70 Q 72 76 81 80 Z M 17 56 h 50 v 12 h -50 Z M 24 34 h 36 v 14 h -36 Z M 31 16 h 22 v 12 h -22 Z",
            roof: "M 3 51 Q 16 52 21 46 H 63 Q 68 52 81 51 Q 76 57 67 56 H 17 Q 8 57 3 51 Z"
                + " M 11 30 Q 24 31 29 26 H 55 Q 60 31 73 30 Q 68 36 60 35 H 24 Q 16 36 11 30 Z"
                + " M 19 12 Q 33 12 37 5 H 47 Q 51 12 65 12 Q 60 18 53 17 H 31 Q 24 18 19 12 Z",
            windows: [],
            door: (37, 65),
            beams: "M 14 69 H 34 M 50 69 H 70 M 10 76 H 34 M 50 76 H 74",
            trim: "M 37 5 L 34 3 M 47 5 L 50 3"
        ),
        Mill: Material.Make(
            "gate",
            walls: "M 19 78 h 8 v 2 h -8 Z M 57 78 h 8 v 2 h -8 Z",
            roof: "M 2 26 Q 18 27 24 15 H 60 Q 66 27 82 26 Q 77 34 66 33 H 18 Q 7 34 2 26 Z",
            windows: [],
            trim: "M 23 40 V 76 M 61 40 V 76 M 15 50 H 69",
            trimWidth: 7
        )
    );
}

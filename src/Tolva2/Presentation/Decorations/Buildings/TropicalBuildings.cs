namespace Tolva2.Presentation;

/// <summary>Huts on stilts and a wooden fort with roofs of palm leaves, and a stepped temple.</summary>
static class TropicalBuildings
{
    static readonly BuildingMaterial Material = new(
        "Tropical",
        Walls: "#D79A62",
        SecondWalls: "#FFE9C6",
        Beams: "#B08478",
        Roofs: ["#FFD36B", "#7ED06A", "#FFF3CF"]
    );

    static readonly BuildingMaterial Stone = Material with
    {
        Name = "Tropical stone",
        Walls = "#F3E6CC",
        SecondWalls = "#FFFFFF",
    };

    public static readonly BuildingStyle All = new(
        House: Material.Make(
            "house",
            walls: "M 18 48 h 48 v 22 h -48 Z M 20 70 h 4 v 10 h -4 Z M 60 70 h 4 v 10 h -4 Z",
            roof: "M 4 50 Q 20 40 26 18 H 58 Q 64 40 80 50 L 72 49 L 66 55 L 58 50 L 50 56 L 42 50 L 34 56 L 26 50 L 18 55 L 12 49 Z",
            windows: [(24, 58), (53, 58)],
            door: (37, 57),
            beams: "M 17 71 H 67",
            tiles: "M 32 16 Q 30 34 22 46 M 42 16 V 46 M 52 16 Q 54 34 62 46"
        ),
        Cottage: Material.Make(
            "round hut",
            walls: "M 22 54 h 40 v 26 h -40 Z",
            roof: "M 7 56 Q 32 42 42 12 Q 52 42 77 56 L 69 55 L 62 61 L 54 56 L 47 62 L 42 57 L 37 62 L 30 56 L 22 61 L 15 55 Z",
            windows: [(27, 66)],
            door: (40, 65),
            tiles: "M 40 20 Q 36 42 24 54 M 44 20 Q 48 42 60 54"
        ),
        Tower: Material.Make(
            "lookout",
            walls: "M 27 36 h 30 v 16 h -30 Z M 28 52 h 4 L 28 80 h -4 Z M 52 52 h 4 L 60 80 h -4 Z",
            roof: "M 15 36 Q 36 26 42 3 Q 48 26 69 36 L 61 36 L 55 41 L 48 36 L 42 42 L 36 36 L 29 41 L 23 36 Z",
            windows: [(38.5f, 43)],
            beams: "M 25 53 H 59 M 30 58 L 56 72 M 54 58 L 28 72"
        ),
        Church: Material.Make(
            "meeting hall",
            walls: "M 12 54 h 60 v 26 h -60 Z",
            roof: "M 2 58 Q 14 42 8 12 Q 24 26 42 26 Q 60 26 76 12 Q 70 42 82 58 L 74 56 L 66 62 L 58 57 L 50 63 L 42 58 L 34 63 L 26 57 L 18 62 L 10 56 Z",
            windows: [(19, 66), (58, 66)],
            door: (37, 65),
            tiles: "M 20 24 Q 24 42 15 54 M 42 28 V 54 M 64 24 Q 60 42 69 54"
        ),
        Castle: Material.Make(
            "fort",
            walls: "M 28 34 h 28 v 26 h -28 Z M 6 34 h 14 v 46 h -14 Z M 64 34 h 14 v 46 h -14 Z"
                + " M 19 80 V 60 L 23 54 L 27 60 L 31 54 L 35 60 L 38.5 54 L 42 60 L 45.5 54 L 49 60 L 53 54 L 57 60 L 61 54 L 65 60 V 80 Z",
            roof: "M 18 39 Q 36 30 42 3 Q 48 30 66 39 L 58 38 L 50 43 L 42 39 L 34 43 L 26 38 Z"
                + " M -1 38 Q 10 30 13 12 Q 16 30 27 38 L 20 37 L 13 41 L 6 37 Z M 57 38 Q 68 30 71 12 Q 74 30 85 38 L 78 37 L 71 41 L 64 37 Z",
            windows: [(9.5f, 47), (67.5f, 47), (38.5f, 46)],
            door: (37, 65),
            beams: "M 20 69 H 35 M 49 69 H 64"
        ),
        Mill: Material.Make(
            "granary",
            walls: "M 28 44 L 24 66 H 60 L 56 44 Z M 28 66 h 5 v 14 h -5 Z M 51 66 h 5 v 14 h -5 Z",
            roof: "M 10 46 Q 34 38 42 8 Q 50 38 74 46 L 66 46 L 58 52 L 50 47 L 42 53 L 34 47 L 26 52 L 18 46 Z",
            windows: [(38.5f, 56)],
            beams: "M 22 67 H 62"
        )
    );

    /// <summary>A temple of Central America, with steps that lead to its top.</summary>
    public static readonly PlantPicture SteppedTemple = Stone.Make(
        "great temple",
        walls: "M 3 70 h 78 v 10 h -78 Z M 14 58 h 56 v 12 h -56 Z M 20 46 h 44 v 12 h -44 Z M 26 34 h 32 v 12 h -32 Z M 31 20 h 22 v 14 h -22 Z"
            + " M 4 50 h 10 v 22 h -10 Z M 70 50 h 10 v 22 h -10 Z",
        roof: "M 23 20 Q 38 16 42 3 Q 46 16 61 20 Z M 2 50 Q 8.5 44 9.5 32 Q 10.5 44 17 50 Z M 67 50 Q 73.5 44 74.5 32 Q 75.5 44 82 50 Z M 38 40 H 46 L 49 75 H 35 Z",
        windows: [(38.5f, 27)],
        beams: "M 3 71 H 81 M 14 59 H 70 M 20 47 H 64 M 26 35 H 58",
        tiles: "M 30 46 H 54 M 30 52 H 54 M 30 58 H 54 M 30 64 H 54 M 30 70 H 54"
    );
}

using Tolva2.Ui;
using static Tolva2.Presentation.FestivePictures;
using static Tolva2.Scenery.DecorationPictures;

namespace Tolva2.Presentation;

/// <summary>What an <see cref="IslandView"/> shows: the ground, and what stands on it from back to front.</summary>
/// <param name="Props">
/// Each picture with the point on which it stands, relative to the middle of the island, and its scale.
/// </param>
public sealed record Island(
    Picture Ground,
    params (Picture Picture, Vector2 Foot, float Scale)[] Props
)
{
    /// <summary>Festive stage between market stalls, for special offers.</summary>
    public static Island Market =>
        new(
            IslandGround.Make("Market", "#FFF3D6", "#D9B27A", drawing =>
                IslandGround.DrawStage(drawing, Palette.Danger)
            ),
            (Garland(), new(0, 85), 1),
            (Stall(Palette.Danger), new(-345, 60), 1.5f),
            (Stall(Palette.PlayerBlue), new(345, 60), 1.5f),
            (Palm(), new(-405, -45), 1.3f),
            (Bush(), new(400, -65), 0.8f)
        );

    /// <summary>Stage between trees and flags, for a new character or a new rank.</summary>
    /// <param name="colour">Colour of the stage and the flags. For a new hero, it is the colour of the land that the hero wins.</param>
    public static Island MakeStage(Colour colour) =>
        new(
            IslandGround.Make($"Stage {colour.ToHex()}", "#B4E58C", "#B98A50", drawing =>
                IslandGround.DrawStage(drawing, colour)
            ),
            (Tree(), new(-290, 140), 1.5f),
            (Palm(), new(305, 135), 1.6f),
            (Banner(colour), new(-405, 15), 1.6f),
            (Banner(colour), new(395, 15), 1.6f),
            (Bush(), new(-350, -100), 0.9f),
            (Bush(), new(365, -90), 0.8f)
        );

    /// <summary>Sandy island with palms and treasure chests, for rewards.</summary>
    public static Island Treasure =>
        new(
            IslandGround.Make("Treasure", "#FFE2A0", "#D59A55", IslandGround.DrawMeadow),
            (Palm(), new(-290, 130), 1.2f),
            (Palm(), new(305, 125), 1.3f),
            (Bush(), new(165, 165), 0.8f),
            (Icons.Chest("#3D9BFF"), new(-300, -25), 1.3f),
            (Icons.Chest("#A65BFF"), new(300, -40), 1.5f),
            (Palm(), new(-390, 10), 1.7f)
        );

    /// <summary>Race track with flags, for the race for the most kills.</summary>
    public static Island RaceTrack =>
        new(
            IslandGround.Make("Race track", "#9FDB86", "#5E9E6C", IslandGround.DrawTrack),
            (Tree(), new(-312, 143), 1),
            (Tree(), new(318, 138), 1.1f),
            (Bush(), new(-215, 175), 0.7f),
            (FinishFlag(), new(-433, 10), 1.3f),
            (FinishFlag(), new(420, 45), 1.3f)
        );

    /// <summary>Arena with the land of two teams, the first one at the left.</summary>
    public static Island MakeArena(Colour left, Colour right) =>
        new(
            IslandGround.Make(
                $"Arena {left.ToHex()} {right.ToHex()}",
                Palette.Ground,
                Palette.GroundSide,
                drawing => IslandGround.DrawTeamLands(drawing, left, right)
            )
        );

    /// <summary>Land of the team that has won, with a golden stage for its prize.</summary>
    public static Island MakeWinnersLand(Colour team) =>
        new(
            IslandGround.Make(
                $"Winners {team.ToHex()}",
                Palette.Ground,
                Palette.GroundSide,
                drawing =>
                {
                    IslandGround.DrawTeamLands(drawing, team, team);
                    IslandGround.DrawPrizeStage(drawing, team);
                }
            )
        );

    /// <summary>Dark ground with a ring of lava.</summary>
    public static Island MakeLavaRing(
        params (Picture Picture, Vector2 Foot, float Scale)[] props
    ) => new(IslandGround.Make("Lava", "#7A5A78", "#44233F", IslandGround.DrawLavaRing), props);

    /// <summary>Island with the plants of a time of the year.</summary>
    /// <param name="name">One of "Winter", "Spring", "Summer" and "Autumn".</param>
    public static Island MakeSeasonal(string name, Colour ground, Colour side)
    {
        var (plant, secondPlant) = name switch
        {
            "Winter" => (Fir(), Rock()),
            "Summer" => (Palm(), Parasol()),
            "Autumn" => (AutumnTree(), Bush()),
            _ => (Tree(), Bush()),
        };
        return new(
            IslandGround.Make(name, ground, side, IslandGround.DrawMeadow),
            (plant, new(-290, 130), 1.3f),
            (plant, new(300, 125), 1.4f),
            (secondPlant, new(-395, 10), 1.1f),
            (secondPlant, new(390, 0), 1.1f)
        );
    }
}

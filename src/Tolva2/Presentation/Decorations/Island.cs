using Tolva2.Scenery;
using Tolva2.Ui;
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
    public static Island Market => MakeStage(Palette.Danger);
    public static Island Treasure => MakeStage(Palette.Gold);
    public static Island RaceTrack => MakeStage(Palette.PlayerBlue);
    public static Island LavaPodium => MakeStage(Palette.Danger);

    /// <summary>Round stage between two palms, on which a character or prize stands.</summary>
    public static Island MakeStage(Colour colour) =>
        new(
            IslandGround.MakeStage(colour),
            (Palm(), new(-330, 110), 1.6f),
            (Palm(), new(330, 110), 1.6f)
        );
}

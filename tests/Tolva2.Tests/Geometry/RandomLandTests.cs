using Tolva2.Geometry;

namespace Tolva2.Tests.Geometry;

/// <summary>Plays random matches in arenas of many shapes, and checks that all land keeps a valid outline.</summary>
public class RandomLandTests
{
    const int LoopsPerMatch = 400;

    static readonly string[] Arenas =
    [
        "M 70 0 L 50 50 0 70 -50 50 -70 0 -50 -50 0 -70 50 -50", // a disc
        "M 70 -20 L 60 30 20 55 -20 40 -60 60 -80 10 -50 -40 0 -25 40 -55", // a bean
        "M 20 80 L -40 70 -80 20 -80 -30 -40 -75 20 -80 -20 -40 -35 0 -20 40", // a crescent
        "M 90 0 L 30 15 50 80 0 35 -50 80 -30 15 -90 0 -30 -15 -50 -80 0 -35 50 -80 30 -15", // a star
        "M 60 80 L -60 80 -50 40 -12 0 -50 -40 -60 -80 60 -80 50 -40 12 0 50 40", // an hourglass
        "M 30 80 L -20 80 -25 0 -60 -10 -90 -50 -60 -85 10 -85 45 -40 40 20", // a boot
        "M 110 12 L 40 25 -30 10 -110 25 -110 -15 -40 -25 30 -10 110 -25", // a narrow island
        "M 80 80 L -80 80 -80 -80 80 -80 80 -45 -40 -45 -40 45 80 45", // a hook
        "M 20 85 L -20 85 -20 20 -85 20 -85 -20 -20 -20 -20 -85 20 -85 20 -20 85 -20 85 20 20 20", // a cross
        "M 85 85 L -85 85 -85 -85 85 -85 85 40 -35 40 -35 -35 30 -35 30 0 0 0 0 15 55 15 55 -60 -60 -60 -60 60 85 60", // a spiral
    ];

    [Fact, Trait(Program.Length, Program.Long)]
    public void Land_keeps_a_valid_outline_while_characters_win_and_lose_it_2000_times() =>
        Play(moveCount: 2_000);

    /// <summary>Takes long, so it runs only with the option "-explicit only".</summary>
    [Fact(Explicit = true)]
    public void Land_keeps_a_valid_outline_while_characters_win_and_lose_it_100000_times() =>
        Play(moveCount: 100_000);

    static void Play(int moveCount)
    {
        for (var seed = 1ul; moveCount > 0; seed++)
        {
            var arena = Arenas[seed % (ulong)Arenas.Length];
            var match = new RandomLandMatch(CountrySmoother.Smooth(TestShapes.Points(arena)), seed);
            for (var i = 0; i < LoopsPerMatch; i++)
                try
                {
                    match.PlayLoop();
                }
                catch (Exception e)
                {
                    throw new InvalidOperationException($"Seed {seed}, loop {i}", e);
                }
            moveCount -= match.MoveCount;
        }
    }
}

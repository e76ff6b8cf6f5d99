namespace Tolva2.TeamBattle;

/// <summary>The scores of both teams, and the number of their players online.</summary>
public sealed record TeamBattleData(
    int RedLivePlayers,
    int BlueLivePlayers,
    int TheirScore,
    int OurScore
)
{
    public float OurScoreFraction => OurScore / (float)(OurScore + TheirScore);
}

/// <summary>
/// Simulates the scores of both teams, as if many people were playing. The scores rise during the event, and the player's team
/// wins in the end.
/// </summary>
public static class TeamBattleScores
{
    const int LivePlayers = 10000;
    const int FinalWinningScore = 1000;
    const int FinalWinningScoreVariance = 200;
    const float ScoresMaxVariance = 0.2f;
    const float ScoresMinVariance = 0.03f;

    /// <summary>Largest rise between two points of a score curve. On average, one step in ten does not rise.</summary>
    const float MaxCurveStep = 0.01f;

    static readonly Curve Winning = GenerateCurve(new(1));
    static readonly Curve Losing = GenerateCurve(new(2));

    /// <summary>Players online during the event, in units of <see cref="LivePlayers"/>. There are fewer at night.</summary>
    static readonly Curve BluePlayers = new(
        (0, 0.9f),
        (0.2f, 1.6f),
        (0.4f, 2.8f),
        (0.6f, 1.4f),
        (0.85f, 3.1f),
        (1, 2.2f)
    );

    static readonly Curve RedPlayers = new(
        (0, 1.1f),
        (0.2f, 1.3f),
        (0.4f, 2.9f),
        (0.6f, 1.7f),
        (0.85f, 2.8f),
        (1, 2.4f)
    );

    /// <summary>Returns the scores at a certain time of the event.</summary>
    /// <param name="seed">Random seed of this event. It was picked when the player chose a team.</param>
    /// <param name="localPlayerScore">Points that the player has won. They are added to the team's score.</param>
    public static TeamBattleData SimulateScores(
        DateTime now,
        DateTime start,
        DateTime end,
        int seed,
        int localPlayerScore
    )
    {
        var dice = new Dice((ulong)seed);
        var time = (float)(now - start).TotalSeconds / (float)(end - start).TotalSeconds;
        var winner = dice.Next(
            FinalWinningScore - FinalWinningScoreVariance,
            FinalWinningScore + FinalWinningScoreVariance
        );
        var loser = dice.Next(
            winner - (int)(winner * ScoresMaxVariance),
            winner - (int)(winner * ScoresMinVariance)
        );
        var hasBegun = now > start;
        return new(
            RedLivePlayers: (int)(RedPlayers.Evaluate(time) * LivePlayers),
            BlueLivePlayers: (int)(BluePlayers.Evaluate(time) * LivePlayers),
            TheirScore: hasBegun ? Math.Max(2, (int)(Losing.Evaluate(time) * loser)) : 2,
            OurScore: localPlayerScore
                + (hasBegun ? Math.Max(1, (int)(Winning.Evaluate(time) * winner)) : 1)
        );
    }

    /// <summary>Returns a random curve that rises from 0 to 1 in small steps.</summary>
    static Curve GenerateCurve(Dice dice)
    {
        List<float> values = [0];
        while (values[^1] < 1)
        {
            var step = dice.Next(10) == 9 ? 0 : dice.Between(0, MaxCurveStep);
            values.Add(Math.Min(1, values[^1] + step));
        }
        return new([
            .. values.Select((value, i) => new Curve.Key(i / (values.Count - 1f), value, 0, 0)),
        ]);
    }
}

namespace Tolva2.TeamBattle;

/// <summary>Where the two teams stand.</summary>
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
/// The scores of all who play in the two teams, though nobody else does. They rise over the weekend as the seed of the player
/// says, and his team always comes out ahead.
/// </summary>
public static class TeamBattleScores
{
    const int LivePlayers = 10000;
    const int FinalWinningScore = 1000;
    const int FinalWinningScoreVariance = 200;
    const float ScoresMaxVariance = 0.2f;
    const float ScoresMinVariance = 0.03f;

    /// <summary>Each step of a way to the top; one in ten rests.</summary>
    const float MaxCurveStep = 0.01f;

    static readonly Curve Winning = GenerateCurve(new(1));
    static readonly Curve Losing = GenerateCurve(new(2));

    /// <summary>In units of <see cref="LivePlayers"/>: they come in the evening and sleep at night.</summary>
    static readonly Curve RedPlayers = new(
        (0, 0.9f),
        (0.2f, 1.6f),
        (0.4f, 2.8f),
        (0.6f, 1.4f),
        (0.85f, 3.1f),
        (1, 2.2f)
    );

    static readonly Curve BluePlayers = new(
        (0, 1.1f),
        (0.2f, 1.3f),
        (0.4f, 2.9f),
        (0.6f, 1.7f),
        (0.85f, 2.8f),
        (1, 2.4f)
    );

    /// <param name="seed">Drawn when the player chose his team.</param>
    /// <param name="localPlayerScore">What he has won himself.</param>
    public static TeamBattleData Simulate(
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
            (int)(BluePlayers.Evaluate(time) * LivePlayers),
            (int)(RedPlayers.Evaluate(time) * LivePlayers),
            TheirScore: hasBegun ? Math.Max(2, (int)(Losing.Evaluate(time) * loser)) : 2,
            OurScore: localPlayerScore
                + (hasBegun ? Math.Max(1, (int)(Winning.Evaluate(time) * winner)) : 1)
        );
    }

    /// <summary>A rise from 0 to 1 in small steps.</summary>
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

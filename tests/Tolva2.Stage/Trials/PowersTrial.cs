namespace Tolva2.Stage;

/// <summary>Many matches in which everybody has two powers that chance has drawn.</summary>
static class PowersTrial
{
    public static int Run(int matches) =>
        MatchesTrial.Play(matches, "until HomeScreenView; powerful");
}

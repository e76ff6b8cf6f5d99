using System.Globalization;

namespace Tolva2.Stage;

/// <summary>Long trials that prove something about the whole, as "name:value".</summary>
static class Trials
{
    public static int Run(string trial)
    {
        var (name, value) = trial.Split(':', 2) is [var first, var second]
            ? (first, second)
            : (trial, "");
        switch (name)
        {
            case "kills":
                return KillTrial.Run(int.Parse(value, CultureInfo.InvariantCulture));
            case "matches":
                return MatchesTrial.Run(int.Parse(value, CultureInfo.InvariantCulture));
            case "memory":
                return MemoryTrial.Run(int.Parse(value, CultureInfo.InvariantCulture));
            case "damage":
                return DamageTrial.Run(int.Parse(value, CultureInfo.InvariantCulture));
            case "damaged":
                return DamageTrial.RunPart(value);
            case "nights":
                return NightsTrial.Run(int.Parse(value, CultureInfo.InvariantCulture));
            case "prizes":
                return PrizeTrial.Run(int.Parse(value, CultureInfo.InvariantCulture));
            case "write":
                KillTrial.WriteForever(value);
                return 0;
            default:
                Console.Error.WriteLine($"There is no trial '{name}'");
                return 2;
        }
    }
}

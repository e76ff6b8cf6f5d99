using Tolva2.Debugging;

namespace Tolva2.Match;

/// <summary>
/// Spawns bots faster the more land the player owns. Spawn intervals and chances are configurable. Between matches, or if the
/// configuration is invalid, the base class spawns the bots.
/// </summary>
public sealed class BotSpawnPerProgressController : AbstractBotsController
{
    /// <summary>
    /// Seconds at the start of a match from the world map in which the base class spawns the bots, to fill the arena quickly.
    /// </summary>
    const float NewCountryFillSeconds = 3;

    readonly CachedService<DefaultBotsController> _default = new();
    readonly CachedService<GameplayController> _match = new();
    readonly Lazy<bool> _areConfigPercentsValid = new(Config.CheckPercentValues);

    float? _lastSpawnTime;

    public static bool IsEnabled => FeatureManager.Configuration.BotSpawnPerProgress.IsEnabled;

    public bool IsActive =>
        _match.TryGet() is { IsInGame: true } match
        && !(match.IsPlayFromWorldMap && match.MatchDurationInSeconds < NewCountryFillSeconds)
        && _areConfigPercentsValid.Value;

    float Percent => _match.TryGet() is { IsInGame: true, MainPlayer: { } me } ? me.ZonePercent : 0;

    int BotCount => ZoneManager.Get().GetNbPlayers(excludePlayer: true, excludePending: IsActive);

    static BotSpawnPerProgressConfig Config =>
        FeatureManager.Configuration.BotSpawnPerProgress.Config;

    public override int GetMaxBotCount() => _default.Get().GetMaxBotCount();

    public override void TrySpawnBot()
    {
        if (!IsActive)
            base.TrySpawnBot();
        else if (ShouldSpawnBot())
            ZoneManager
                .Get()
                .SpawnPlayer(
                    new()
                    {
                        IsBot = true,
                        UseSpawnDelay = false,
                        UseSpawnChance = false,
                    }
                );
    }

    public override void DrawDebuggerMenu(FieldGroup group)
    {
        if (!_areConfigPercentsValid.Value)
            group.LabelField("", () => "Incorrect percent values !");
        else
            group.ToggleField(
                "Show Bots UI",
                DebugReadout.IsShown,
                isShown => DebugReadout.Show(isShown ? GetDebugText : null),
                () => DebugReadout.IsShown
            );
    }

    /// <summary>
    /// Whether to spawn a bot now, which is partly random. The interval also runs while the arena is full, so the next free place
    /// can be filled at once.
    /// </summary>
    bool ShouldSpawnBot()
    {
        _lastSpawnTime ??= Clock.Time;
        if (
            BotCount >= GetMaxBotCount()
            || Clock.Time - _lastSpawnTime < Config.GetBotSpawnInterval(Percent)
        )
            return false;
        _lastSpawnTime = Clock.Time;
        return Dice.Game.Next() <= Config.GetBotSpawnRate(Percent);
    }

    string GetDebugText() =>
        $"Bots: {BotCount} of {GetMaxBotCount()}, once {PeakConcurrentBots}\n"
        + (
            IsActive
                ? $"Rate: {Config.GetBotSpawnRate(Percent):F2}\nInterval: {Config.GetBotSpawnInterval(Percent):F2}\nat {Percent:F1}%"
                : "not by progress now"
        );
}

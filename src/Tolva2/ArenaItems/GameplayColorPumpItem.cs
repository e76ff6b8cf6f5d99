using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.ArenaItems;

/// <summary>The pump of the classic match.</summary>
public sealed class GameplayColorPumpItem : GenericColorPumpItem<Player>
{
    public static readonly Template Template = TemplateOf(() => new GameplayColorPumpItem());

    readonly CachedService<ZoneManager> _players = new();

    protected override void Report(Player player)
    {
        TrackingHelper.TrackColorPumpUse(
            player.IsLocalPlayer,
            player.ZonePercent,
            _players.Get().PlayersLeft() - 1,
            Mode?.MatchDurationInSeconds ?? 0
        );
        base.Report(player);
    }
}

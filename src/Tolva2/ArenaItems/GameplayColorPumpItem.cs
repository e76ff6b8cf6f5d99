using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.ArenaItems;

/// <summary>Colour pump of the normal game mode: a building that wins land for the character inside.</summary>
public sealed class GameplayColorPumpItem : GenericColorPumpItem<Player>
{
    public static readonly Template Template = MakePumpTemplate(() => new GameplayColorPumpItem());

    readonly CachedService<ZoneManager> _players = new();

    protected override void TrackPumpUse(Player player)
    {
        TrackingHelper.TrackColorPumpUse(
            player.IsLocalPlayer,
            player.ZonePercent,
            _players.Get().PlayersLeft() - 1,
            CurrentGameMode?.MatchDurationInSeconds ?? 0
        );
        base.TrackPumpUse(player);
    }
}

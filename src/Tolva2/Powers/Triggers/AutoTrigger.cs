using Tolva2.Characters;
using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>
/// Activates charged powers automatically. The player's powers start at once. Bots roll dice now and then while somebody is near,
/// and activate their powers after some time in any case.
/// </summary>
public sealed class AutoTrigger(CharacterController character) : IPowersTrigger
{
    /// <summary>Least number of seconds between two random decisions of a bot whether to use its powers.</summary>
    const float MinCoolDown = 0.25f;

    readonly CachedService<ZoneManager> _players = new();
    readonly CharactersConfiguration _rules = ServiceController
        .Get<CharactersManager>()
        .CharactersConfiguration;

    float _lastRoll;

    public PowersTriggerType TriggerType => PowersTriggerType.Auto;

    public bool IsActivated()
    {
        var own = character.Player;
        if (own is { IsDead: true } or { IsPumping: true })
            return false;
        if (own.IsLocalPlayer)
            return true;
        if (!IsLocalPlayerGracePeriodOver())
            return false;
        var chargedAt = character.PowerController.ChargeCompleteTime;
        if (Clock.Time - chargedAt > _rules.BotsTimeCapSinceCharged)
            return true;
        var coolDown = Math.Max(_rules.BotsDiceRollCoolDown, MinCoolDown);
        if (Clock.Time - Math.Max(chargedAt, _lastRoll) < coolDown)
            return false;
        _lastRoll = Clock.Time;
        return RollActivation(own);
    }

    public void Dispose() { }

    /// <summary>Whether the player has been in the match for long enough, so that bots may use their powers.</summary>
    bool IsLocalPlayerGracePeriodOver() =>
        _players.Get() is { MainPlayer: not null, MainPlayerInGameDuration: >= 0 and var since }
        && Clock.Time - since >= _rules.BotsMainPlayerInGameDuration;

    bool RollActivation(PlayerBase bot)
    {
        foreach (var other in _players.Get().Players)
        {
            if (other == bot || other.IsDead)
                continue;
            if (Vector3.Distance(other.Position, bot.Position) > _rules.BotsMaxDistanceFromPlayer)
                continue;
            var chance = other.IsLocalPlayer
                ? _rules.BotsDiceRollChanceForMainPlayer
                : _rules.BotsDiceRollChance;
            if (Dice.Game.Chance(chance))
                return true;
        }
        return false;
    }
}

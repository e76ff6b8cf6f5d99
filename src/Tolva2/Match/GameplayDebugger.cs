using Tolva2.ArenaItems;
using Tolva2.Debugging;

namespace Tolva2.Match;

/// <summary>Ends a match in any way, gives power-ups, and keeps the player alive.</summary>
public sealed class GameplayDebugger : IService, IDebuggable, IDisposable
{
    const float UsualPercent = 40;

    /// <summary>So much does a player have who is caught somewhere.</summary>
    const int LeastPercent = 5;
    const int MostPercent = 55;

    readonly CachedService<GameplayController> _match = new();
    readonly CachedService<ZoneManager> _zones = new();

    bool _isPlayerInvincible;
    bool _isShieldHidden;

    Player? Player => _match.Get() is { IsInGame: true, MainPlayer: { } player } ? player : null;

    public void OnServiceInitialize()
    {
        if (_zones.TryGet() is { } zones)
            zones.PlayerSpawn += Protect;
        ServiceController.TryGet<TolvaDebugger>()?.Add(this, "Gameplay", order: -100);
    }

    public void Dispose()
    {
        if (_zones.TryGet() is { } zones)
            zones.PlayerSpawn -= Protect;
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ToggleField("Invincible Player", _isPlayerInvincible, isInvincible =>
            Protect(isInvincible, _isShieldHidden)
        );
        group.ToggleField("Hide Shield?", _isShieldHidden, isHidden =>
            Protect(_isPlayerInvincible, isHidden)
        );
        if (Player is null)
        {
            group.LabelField("", () => "There is more to do in a match");
            return;
        }
        group.FloatField("Die with %", UsualPercent, DieWith);
        group.ButtonField($"Die with Random ({LeastPercent}-{MostPercent})%", () =>
            DieWith(Dice.Game.Next(LeastPercent, MostPercent))
        );
        foreach (var bonus in PowerUps.UsableInMatch)
            group.ButtonField($"Pickup {bonus.TitleName}", () => PickUp(bonus));
        group.ButtonField("Fill everything", () => Player?.FillArena());
        group.LabelField("Still to come", () =>
            string.Join(", ", ServiceController.TryGet<SpawnManager>()?.QueuedIds ?? [])
        );
    }

    void Protect(bool isInvincible, bool isShieldHidden)
    {
        (_isPlayerInvincible, _isShieldHidden) = (isInvincible, isShieldHidden);
        if (_match.Get().MainPlayer is { } player)
            Protect(player);
    }

    void Protect(Player player)
    {
        if (player.IsLocalPlayer)
            player.SetInvincible(_isPlayerInvincible, isShown: !_isShieldHidden);
    }

    void DieWith(float percent) => _match.Get().FinishGame(percent, win: false, Player);

    void PickUp(BonusBase bonus)
    {
        if (Player is { } player)
            PowerupController.RequestPowerupPickup(bonus, player, price: null);
    }
}

using Tolva2.ArenaItems;
using Tolva2.Debugging;

namespace Tolva2.Match;

/// <summary>Debug menu that ends a match, gives power-ups, and makes the player invincible.</summary>
public sealed class GameplayDebugger : IService, IDebuggable, IDisposable
{
    const float DefaultPercent = 40;

    const int MinPercent = 5;
    const int MaxPercent = 55;

    readonly CachedService<GameplayController> _match = new();
    readonly CachedService<ZoneManager> _zones = new();

    bool _isPlayerInvincible;
    bool _isShieldHidden;

    Player? Player => _match.Get() is { IsInGame: true, MainPlayer: { } player } ? player : null;

    public void OnServiceInitialize()
    {
        _zones.Get().PlayerSpawn += ApplyInvincibility;
        ServiceController.Get<TolvaDebugger>().Add(this, "Gameplay", order: -100);
    }

    public void Dispose()
    {
        if (_zones.TryGet() is { } zones)
            zones.PlayerSpawn -= ApplyInvincibility;
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ToggleField("Invincible Player", _isPlayerInvincible, isInvincible =>
            ApplyInvincibility(isInvincible, _isShieldHidden)
        );
        group.ToggleField("Hide Shield?", _isShieldHidden, isHidden =>
            ApplyInvincibility(_isPlayerInvincible, isHidden)
        );
        if (Player is null)
        {
            group.LabelField("", () => "There is more to do in a match");
            return;
        }
        group.FloatField("Die with %", DefaultPercent, LoseMatchWithPercent);
        group.ButtonField($"Die with Random ({MinPercent}-{MaxPercent})%", () =>
            LoseMatchWithPercent(Dice.Game.Next(MinPercent, MaxPercent))
        );
        foreach (var bonus in PowerUps.UsableInMatch)
            group.ButtonField($"Pickup {bonus.TitleName}", () => PickUp(bonus));
        group.ButtonField("Fill everything", () => Player?.TakeWholeArena());
        group.LabelField("Still to come", () =>
            string.Join(", ", ServiceController.Get<SpawnManager>().QueuedSpawneeIds)
        );
    }

    void ApplyInvincibility(bool isInvincible, bool isShieldHidden)
    {
        (_isPlayerInvincible, _isShieldHidden) = (isInvincible, isShieldHidden);
        if (_match.Get().MainPlayer is { } player)
            ApplyInvincibility(player);
    }

    void ApplyInvincibility(Player player)
    {
        if (player.IsLocalPlayer)
            player.SetInvincible(_isPlayerInvincible, showsShield: !_isShieldHidden);
    }

    void LoseMatchWithPercent(float percent) =>
        _match.Get().FinishGame(percent, win: false, Player);

    void PickUp(BonusBase bonus)
    {
        if (Player is { } player)
            PowerupController.RequestPowerupPickup(bonus, player, price: null);
    }
}

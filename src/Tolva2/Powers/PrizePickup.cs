using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.Powers;

/// <summary>Pickup with coins, gems or a treasure that a power has put into the arena.</summary>
public sealed class PrizePickup : AttractableSpawnable
{
    const float Radius = 1.4f;

    bool _isGone;

    /// <summary>Sets whether characters can collect the prize now.</summary>
    public bool IsOpen
    {
        set => Get<CircleCollider>()!.Enabled = value && !_isGone;
    }

    public required Func<PlayerBase, bool> CanBeTakenBy { get; init; }

    /// <summary>Puts a prize into the arena. The power must call <see cref="OnDespawn"/> when the match ends.</summary>
    /// <param name="colour">Colour of the land of the power's owner, to show whose power has brought the prize.</param>
    public static PrizePickup Spawn(
        SceneObject parent,
        Picture picture,
        Colour colour,
        Vector2 position,
        Func<PlayerBase, bool> canBeTakenBy
    )
    {
        var thing = new SceneObject("Prize", parent) { Layer = MatchPhysicsLayers.Pickup };
        thing.Add(new CircleCollider { Radius = Radius });
        thing.Add(new PickupView { Icon = picture, Colour = colour });
        var prize = thing.Add(new PrizePickup { CanBeTakenBy = canBeTakenBy });
        prize.OnSpawn(position);
        return prize;
    }

    /// <summary>Adds a prize to the player's balance at once, so that the player keeps it however the match ends.</summary>
    public static void GrantPrize(string tapId, Placement placement)
    {
        var amount = ServiceController.Get<EconomyController>().GetTap(tapId);
        CurrenciesController.AddCurrency(
            amount,
            placement,
            hudOptions: CurrencyHudOptions.NoAnimation
        );
        FlyingCurrencyText.Show(amount);
    }

    /// <summary>Removes the prize with an animation, unless it has been collected.</summary>
    public override void OnDespawn()
    {
        if (!_isGone)
            DisableAndDestroy(isTaken: false);
    }

    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (
            _isGone
            || other.Object.Get<PlayerBase>() is not { IsStarted: true, IsDead: false } player
            || !CanBeTakenBy(player)
        )
            return;
        DisableAndDestroy(isTaken: true);
        if (player.IsLocalPlayer)
        {
            Feedback.Play("Coin_Counter");
            Feedback.Play(HapticGroups.Unlock);
        }
        RaiseCollected();
    }

    void DisableAndDestroy(bool isTaken)
    {
        _isGone = true;
        IsOpen = false;
        Get<PickupView>()!.ShrinkAndDestroy(isTaken);
    }
}

using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>A prize that the player can pick up during the bonus game.</summary>
public sealed class BonusGamePrizeView : Spawnable
{
    const float Radius = 2.4f;

    /// <summary>Height from which a new prize falls into the arena, in canvas units.</summary>
    const float FallHeight = 900;
    const float FallSeconds = 0.5f;
    const float PickupSeconds = 0.12f;

    BonusGamePrizeType _type;

    bool IsChest =>
        _type
            is BonusGamePrizeType.CoinChest
                or BonusGamePrizeType.GemChest
                or BonusGamePrizeType.SkinChest;

    string PickupSoundName =>
        _type switch
        {
            _ when IsChest => "BonusGame_ChestPickup",
            BonusGamePrizeType.Gems => "Gem_Counter",
            BonusGamePrizeType.SkipIt => "SkipIts_Counter",
            BonusGamePrizeType.Clock => "Notification",
            _ => "Coin_Pickup",
        };

    public static Template MakePrizeTemplate(BonusGamePrizeType type, Picture icon) =>
        new(() =>
        {
            var prize = new SceneObject($"{type}") { Layer = MatchPhysicsLayers.Pickup };
            prize.Add(new CircleCollider { Radius = Radius });
            prize.Add(new PickupView { Icon = icon, Colour = GetPrizeColour(type) });
            prize.Add(new BonusGamePrizeView { _type = type });
            return prize;
        });

    public override void OnSpawn(Vector2 place)
    {
        base.OnSpawn(place);
        var view = Get<PickupView>()!;
        Tweens
            .FromTo(FallHeight, 0, FallSeconds, lift => view.HeightOffset = lift)
            .Ease(Ease.InQuad)
            .WithTarget(view);
    }

    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (other.Object.Get<Player>() is not { IsLocalPlayer: true })
            return;
        own.Enabled = false;
        Feedback.Play(PickupSoundName);
        Feedback.Play(
            IsChest ? HapticGroups.GameplayPickupLarge : HapticGroups.GameplayPickupSmall
        );
        Get<PickupView>()!.ShrinkAndDestroy();
        Object.MoveTo(other.Object.Position, PickupSeconds);
        RaiseCollected();
    }

    static Colour GetPrizeColour(BonusGamePrizeType type) =>
        type switch
        {
            BonusGamePrizeType.Gems => "#8BE8FF",
            BonusGamePrizeType.XP => "#9FE4FF",
            BonusGamePrizeType.Clock => Palette.Green,
            _ => Palette.Gold,
        };
}

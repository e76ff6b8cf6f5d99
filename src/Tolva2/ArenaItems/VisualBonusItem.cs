using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>A power-up that lies in the arena. Bots that touch it make it disappear, but only the player can use it.</summary>
public sealed class VisualBonusItem(PickupView view) : AttractableSpawnable
{
    const float Radius = 1.4f;
    const float PriceBelow = 1.9f;

    public static readonly Template[] Templates =
    [
        .. PowerUps.UsableInMatch.Select(MakePowerUpTemplate),
    ];

    static readonly (Template Template, BonusBase PowerUp)[] TemplatesWithPowerUps =
    [
        .. Templates.Zip(PowerUps.UsableInMatch),
    ];

    /// <summary>Template of the power-up that the current quest asks for, or null. If it is not null, no others spawn.</summary>
    public static Template? QuestPowerUpTemplate =>
        Array.Find(TemplatesWithPowerUps, static pair => pair.PowerUp.IsRequiredByQuest).Template;

    readonly CachedService<BonusManager> _bonuses = new();
    readonly CachedService<ZoneManager> _players = new();

    NameLabel? _priceTag;

    /// <summary>Price for picking up the power-up, or null if a popup offers the power-up instead.</summary>
    CurrencyAmount? _price;

    public required BonusBase BonusData { get; init; }

    /// <summary>Whether the power-up is shown. One with a price is hidden while the player has an active power-up.</summary>
    bool IsVisible => _price is null || _bonuses.Get().GetCurrentPowerup(LocalPlayer) is null;

    bool IsAffordable => _price is null || PowerupController.CanUsePowerup(LocalPlayer, _price);

    Player? LocalPlayer => _players.Get().MainPlayer;

    public static Template MakePowerUpTemplate(BonusBase bonus) =>
        new(() =>
        {
            var thing = new SceneObject(bonus.Name) { Layer = MatchPhysicsLayers.Pickup };
            thing.Add(new CircleCollider { Radius = Radius });
            var view = thing.Add(new PickupView { Icon = bonus.Icon, Colour = bonus.Color });
            thing.Add(new VisualBonusItem(view) { BonusData = bonus });
            return thing;
        });

    protected override void OnCreated()
    {
        _price = PowerupController.RollPickupPrice();
        if (_price is { Currency: not Currency.FREE } price)
            ShowPrice(price);
    }

    /// <summary>Turns the power-up grey and its price red while the player cannot afford the power-up.</summary>
    protected override void OnUpdate()
    {
        if (_price is null)
            return;
        var (isVisible, isUsable) = (IsVisible, IsAffordable);
        view.Show(isVisible, isUsable);
        _priceTag?.Tint = (isUsable ? Colour.White : Palette.Danger).WithAlpha(isVisible ? 1 : 0);
    }

    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (!IsVisible || other.Object.Get<Player>() is not { IsDead: false } player)
            return;
        if (IsAffordable)
            OnPickedUpBy(player, own);
        else if (player.IsLocalPlayer)
            GameplayTrackingHelper.TrackUnaffordablePowerup($"{BonusData.PowerUpType}");
    }

    void OnPickedUpBy(Player player, Collider ownCollider)
    {
        ownCollider.Enabled = false;
        view.ShrinkAndDestroy();
        RaiseCollected();
        if (!player.IsLocalPlayer)
            return;
        Feedback.Play(HapticGroups.Unlock);
        PowerupController.RequestPowerupPickup(BonusData, player, _price);
    }

    void ShowPrice(CurrencyAmount price)
    {
        var label = new SceneObject("Price", Object) { LocalPosition = new(0, -PriceBelow, 0) };
        _priceTag = label.Add(
            new NameLabel
            {
                Text = $"{price.Quantity}",
                ProfilePicture = UiKit.GetCurrencyIcon(price.Currency),
                ShowsProfilePicture = true,
                RenderQueue = ArenaRenderQueues.Name,
            }
        );
    }
}

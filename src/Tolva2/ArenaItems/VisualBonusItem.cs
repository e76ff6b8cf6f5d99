using Tolva2.Boot;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>A power-up that lies in the arena. Whoever runs over it takes it away, but only the player can use it.</summary>
public sealed class VisualBonusItem : AttractableSpawnable
{
    const float Radius = 1.4f;
    const float PriceBelow = 1.9f;

    public static readonly Template[] Templates = [.. PowerUps.OfMatch.Select(TemplateOf)];

    readonly CachedService<BonusManager> _bonuses = new();
    readonly CachedService<ZoneManager> _players = new();

    PickupView _view = null!;
    NameLabel? _priceTag;

    /// <summary>Nothing where the player is asked first.</summary>
    CurrencyAmount? _price;
    bool _isVisible = true;
    bool _isUsable = true;

    public required BonusBase BonusData { get; init; }

    public static Template TemplateOf(BonusBase bonus) =>
        new(() =>
        {
            var thing = new SceneObject(bonus.Name) { Layer = MatchLayers.Pickup };
            thing.Add(new CircleCollider { Radius = Radius });
            thing.Add(
                new PickupView
                {
                    Plate = PickupView.PlateOf(bonus.Color),
                    Sign = bonus.Icon,
                    Colour = bonus.Color,
                }
            );
            thing.Add(new VisualBonusItem { BonusData = bonus });
            return thing;
        });

    protected override void OnCreated()
    {
        _view = Get<PickupView>()!;
        _price = PowerupController.DrawPickupPrice();
        if (_price is { Currency: not Currency.FREE } price)
            ShowPrice(price);
    }

    /// <summary>Where power-ups are paid without a question, one sees beforehand which can be had.</summary>
    protected override void OnUpdate()
    {
        if (_price is null)
            return;
        var player = _players.TryGet()?.MainPlayer;
        _isVisible = _bonuses.TryGet()?.GetCurrentPowerup(player) is null;
        _isUsable = PowerupController.CanUsePowerup(player, _price);
        _view.Show(_isVisible, _isUsable);
        _priceTag?.Tint = (_isUsable ? Colour.White : Palette.Danger).WithAlpha(_isVisible ? 1 : 0);
    }

    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (!_isVisible || other.Object.Get<Player>() is not { IsDead: false } player)
            return;
        if (_isUsable)
            GoTo(player, own);
        else if (player.IsLocalPlayer)
            GameplayTrackingHelper.TrackPowerupUnusable($"{BonusData.PowerUpType}");
    }

    void GoTo(Player player, Collider own)
    {
        own.Enabled = false;
        _view.Leave();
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
                Face = Kit.IconOf(price.Currency),
                ShowsFace = true,
                Queue = ArenaQueues.Name,
            }
        );
    }
}

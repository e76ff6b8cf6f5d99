using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>
/// Pickup that offers to charge the player's powers in return for waiting a few seconds. A player without powers can grow
/// instead.
/// </summary>
public sealed class BreakTimePickup : Spawnable
{
    const float Radius = 1.4f;

    public static readonly Template Template = new(() =>
    {
        var thing = new SceneObject("Break Time") { Layer = MatchPhysicsLayers.Pickup };
        thing.Add(new CircleCollider { Radius = Radius });
        thing.Add(new PickupView { Icon = LightningBolt, Colour = Palette.Amber });
        thing.Add(new BreakTimePickup());
        return thing;
    });

    readonly CachedService<PowerOwnersRegistry> _powers = new();

    public static Spawnee MakeSpawnee() =>
        new("breaktime", Template)
        {
            CountPerLevel = 1,
            FirstTimeAppearance = FeatureManager
                .Configuration
                .CharacterPowers
                .Config
                .FirstTimeAppearance,
            RepositionIfInZone = true,
        };

    /// <summary>
    /// Whether the player has powers that need charging, or no powers at all. While the game restarts, the service that knows the
    /// powers can be missing.
    /// </summary>
    bool IsUsableByLocalPlayer =>
        _powers.TryGet()?.LocalPlayerCharacter
            is null
                or { PowerController: { IsCharged: false, IsActive: false } };

    protected override void OnUpdate() =>
        Get<PickupView>()!.Show(isVisible: true, IsUsableByLocalPlayer);

    protected override void OnContactBegan(Collider own, Collider other) =>
        TryOpenBreakTimePopup(own, other);

    protected override void OnContactStayed(Collider own, Collider other) =>
        TryOpenBreakTimePopup(own, other);

    void TryOpenBreakTimePopup(Collider own, Collider other)
    {
        if (
            !IsUsableByLocalPlayer
            || other.Object.Get<Player>() is not { IsLocalPlayer: true, IsDead: false }
            || ServiceController.Get<UIController>().OpenPopup<PowersBreakTimePopupView>()
                is not { } popup
        )
            return;
        own.Enabled = false;
        if (_powers.Get().LocalPlayerCharacter is { } character)
            popup.SetData(character.Config.Class, PowersBreakTimePopupView.PopupType.ChargeFaster);
        else
            popup.SetData(default, PowersBreakTimePopupView.PopupType.SuperSize);
        Get<PickupView>()!.ShrinkAndDestroy();
        RaiseCollected();
    }

    internal static Picture LightningBolt =>
        Picture.GetOrMake("Break Time Bolt", 100, 100, drawing =>
        {
            var bolt = Shape.Parse("M 60 4 L 18 56 H 46 L 36 97 L 84 40 H 54 Z");
            drawing.Stroke(bolt, "#8A4A17", 8);
            drawing.Fill(bolt, "#FFE27A", Palette.Amber);
        });
}

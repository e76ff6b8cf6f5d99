using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>
/// A small building that paints for whoever runs into it: the character hides inside while three circles, each larger than
/// the last, become its land. It can be used once.
/// </summary>
public sealed class GameplayColorPumpItem : Spawnable
{
    const float Radius = 1.7f;
    const float PumpSeconds = 0.7f;
    const float FarewellSeconds = 1;

    static readonly float[] PaintedRadii = [4, 7, 10];

    public static readonly Template Template = new(() =>
    {
        var thing = new SceneObject("Colour Pump") { Layer = MatchLayers.Pickup };
        thing.Add(new CircleCollider { Radius = Radius });
        thing.Add(new ColorPumpView());
        thing.Add(new GameplayColorPumpItem());
        return thing;
    });

    readonly CachedService<MainCameraController> _camera = new();

    readonly CachedService<ZoneManager> _players = new();

    bool _isUsed;

    ColorPumpView View => field ??= Get<ColorPumpView>()!;

    protected override void OnStart() => View.Tint = ColourOf(_players.TryGet()?.MainPlayer);

    /// <summary>Bots use it where the player can see that; elsewhere it is just gone.</summary>
    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (_isUsed || other.Object.Get<Player>() is not { IsDead: false } player)
            return;
        _isUsed = true;
        own.Enabled = false;
        if (player.IsLocalPlayer || _camera.TryGet()?.Camera.IsInView(Position) == true)
            PaintFor(player).Forget("Pumping colour");
        else
            Object.Destroy();
        RaiseCollected();
    }

    async Task PaintFor(Player player)
    {
        player.SetHidden(hideCrown: true, hideName: true);
        try
        {
            Report(player);
            View.Tint = ColourOf(player);
            View.Pump();
            if (player.IsLocalPlayer)
                Feedback.Play("Color_Pump");
            // No land yet, but an open trail is closed.
            Paint(player, []);
            foreach (var radius in PaintedRadii)
            {
                await Wait.Seconds(PumpSeconds).WhileAlive(this);
                if (!this.IsAlive() || !player.IsAlive() || player.IsDead)
                    break;
                View.Pump();
                Paint(player, VectorExtends.GetCirclePoints(Position.XY(), radius), radius);
            }
        }
        finally
        {
            Leave(player);
        }
    }

    static void Paint(Player player, Vector2[] shape, float radius = 0)
    {
        player.DrawGivenShape(
            shape,
            showFlyingText: radius == PaintedRadii[^1],
            killPlayersInsideCreatedZone: true
        );
        if (!player.IsLocalPlayer)
            return;
        Feedback.Play(radius == 0 ? HapticGroups.Impact : HapticGroups.PumpTowerPump);
        if (radius > 0)
            player.Get<PaintParticlesManager>()?.PlayPumpTowerParticles(radius);
    }

    /// <summary>Whatever happened, nobody stays inside.</summary>
    void Leave(Player player)
    {
        if (player.IsAlive() && !player.IsDead)
            player.SetVisible();
        if (!this.IsAlive())
            return;
        View.Leave(FarewellSeconds);
        Call.After(FarewellSeconds, Object.Destroy, owner: this);
    }

    void Report(Player player)
    {
        TrackingHelper.TrackColorPumpUse(
            player.IsLocalPlayer,
            player.ZonePercent,
            _players.Get().PlayersLeft() - 1,
            ServiceController.TryGet<GameplayController>()?.MatchDurationInSeconds ?? 0
        );
        if (!player.IsLocalPlayer)
            return;
        EventBus.FireTowerUsed(null);
        ServiceController
            .TryGet<MissionProgressController>()
            ?.RegisterProgress(MissionMetrics.Towers, 1);
    }

    static Colour ColourOf(Player? player) => player?.SkinModel?.ZoneColor ?? Palette.You;
}

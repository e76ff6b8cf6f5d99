using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>
/// A small building that works for whoever runs into it, once: the character hides inside while it does something stroke by stroke.
/// A pump paints: three circles, each larger than the last, become land.
/// </summary>
public abstract class GenericColorPumpItem<TPlayer> : Spawnable
    where TPlayer : PlayerBase
{
    const float Radius = 1.7f;
    const float SoundDelay = 0.2f;
    const float FarewellSeconds = 1;

    readonly CachedService<MainCameraController> _camera = new();

    bool _isUsed;

    /// <summary>One circle after the other.</summary>
    public IReadOnlyList<float> PaintedRadii { get; init; } = [4, 7, 10];

    /// <summary>From one circle to the next.</summary>
    public float PumpSeconds { get; init; } = 0.7f;

    protected IGameModeController? Mode => IGameModeController.Current;

    ColorPumpView View => field ??= Get<ColorPumpView>()!;

    PumpGroundView Ground => field ??= Get<PumpGroundView>()!;

    protected ColoredAreaOfEffectView Preview => field ??= Get<ColoredAreaOfEffectView>()!;

    bool IsSeen => _camera.TryGet()?.Camera.SeenAt().Overlaps(View.Bounds) == true;

    /// <summary>Without one it has the colour of whoever uses it.</summary>
    protected virtual Colour? OwnColour => null;

    protected virtual string Sound => "Color_Pump";

    static PumpTowerReskinConfig Look => FeatureManager.Configuration.PumpTowerReskin.Config;

    /// <summary>The building with all that one sees of it.</summary>
    protected static Template TemplateOf(
        Func<GenericColorPumpItem<TPlayer>> makePump,
        TowerType kind = TowerType.ColorPumpTower
    ) =>
        new(() =>
        {
            var thing = new SceneObject("Colour Pump") { Layer = MatchLayers.Pickup };
            thing.Add(new CircleCollider { Radius = Radius });
            thing.Add(new PumpGroundView());
            thing.Add(new ColoredAreaOfEffectView());
            thing.Add(new ColorPumpView { Kind = kind });
            thing.Add(makePump());
            return thing;
        });

    protected virtual bool Admits(TPlayer player) => true;

    /// <summary>It is being used.</summary>
    protected virtual void Report(TPlayer player)
    {
        if (!player.IsLocalPlayer)
            return;
        EventBus.FireTowerUsed(CharactersManager.Played);
        ServiceController
            .TryGet<MissionProgressController>()
            ?.RegisterProgress(MissionMetrics.Towers, 1);
    }

    /// <summary>What a stroke does for whoever is inside.</summary>
    protected virtual void Act(TPlayer player, int stroke)
    {
        player.DrawGivenShape(
            VectorExtends.GetCirclePoints(Position.XY(), PaintedRadii[stroke]),
            showFlyingText: IsLast(stroke),
            killPlayersInsideCreatedZone: true
        );
        if (player.IsLocalPlayer)
            player.Get<PaintParticlesManager>()?.PlayPumpTowerParticles(PaintedRadii[stroke]);
    }

    protected bool IsLast(int stroke) => stroke == PaintedRadii.Count - 1;

    protected override void OnStart() => SetColour(Mode?.MainPlayer?.LandColour ?? Palette.You);

    /// <summary>Bots use it where the player can see that; elsewhere it is just gone.</summary>
    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (
            _isUsed
            || other.Object.Get<TPlayer>() is not { IsDead: false } player
            || !Admits(player)
        )
            return;
        _isUsed = true;
        own.Enabled = false;
        if (player.IsLocalPlayer || IsSeen)
            WorkFor(player).Forget("Using a building");
        else
            Object.Destroy();
        RaiseCollected();
    }

    async Task WorkFor(TPlayer player)
    {
        player.SetHidden(hideCrown: Look.IsEnabled, hideName: Look.IsEnabled);
        try
        {
            Take(player);
            // No land yet, but an open trail is closed.
            player.DrawGivenShape([], showFlyingText: false, killPlayersInsideCreatedZone: true);
            FeelStroke(player, HapticGroups.Impact);
            for (var stroke = 0; stroke < PaintedRadii.Count; stroke++)
            {
                if (!await Wait.Seconds(PumpSeconds).WhileAlive(this))
                    return;
                DoStroke(player, stroke);
            }
        }
        finally
        {
            Leave(player);
        }
    }

    void Take(TPlayer player)
    {
        Report(player);
        SetColour(player.LandColour);
        Ground.Take();
        View.Pump();
        if (player.IsLocalPlayer)
            Call.After(SoundDelay, () => Feedback.Play(Sound), Pace.Unscaled, owner: this);
        // That of a bot is a warning.
        Preview.Setup(player.IsLocalPlayer ? player.LandColour : Palette.Danger);
        ShowReach(nextStroke: 0);
    }

    /// <summary>The strokes go on where the character has died meanwhile, but do nothing.</summary>
    void DoStroke(TPlayer player, int stroke)
    {
        var radius = PaintedRadii[stroke];
        View.Pump();
        Ground.Widen((stroke + 1f) / PaintedRadii.Count);
        if (Look.IsEnabled)
            Ground.MakeWave(radius);
        if (!IsLast(stroke))
            ShowReach(stroke + 1);
        if (!player.IsAlive() || player.IsDead)
            return;
        Act(player, stroke);
        if (!IsLast(stroke))
            FeelStroke(player, HapticGroups.PumpTowerPump);
    }

    /// <summary>Either how far the next stroke will reach, or from the start how far the last one will.</summary>
    void ShowReach(int nextStroke)
    {
        if (Look is { IsEnabled: true, UseAOE: true })
            Preview.SetScale(PaintedRadii[Look.ScalingAOE ? nextStroke : PaintedRadii.Count - 1]);
    }

    static void FeelStroke(TPlayer player, HapticGroups stroke)
    {
        if (player.IsLocalPlayer)
            Feedback.Play(stroke);
    }

    /// <summary>Whatever happened, nobody stays inside.</summary>
    void Leave(TPlayer player)
    {
        if (player.IsAlive() && !player.IsDead)
            player.SetVisible();
        if (!this.IsAlive())
            return;
        Feedback.Play(HapticGroups.PumpTowerPump);
        Preview.ResetScale();
        Ground.Leave();
        View.Leave();
        Call.After(FarewellSeconds, Object.Destroy, owner: this);
    }

    void SetColour(Colour ofUser)
    {
        var colour = OwnColour ?? ofUser;
        View.SetColour(colour);
        Ground.Tint = colour;
    }
}

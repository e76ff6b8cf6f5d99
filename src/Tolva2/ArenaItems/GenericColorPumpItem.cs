using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>
/// Base class of a colour pump: a building in the arena in which a character can hide, once. While the character is inside, the
/// pump works in several strokes, and each stroke turns a larger circle of ground into land of that character.
/// </summary>
public abstract class GenericColorPumpItem<TPlayer> : Spawnable
    where TPlayer : PlayerBase
{
    const float Radius = 1.7f;
    const float SoundDelay = 0.2f;
    const float FarewellSeconds = 1;

    readonly CachedService<MainCameraController> _camera = new();

    bool _isUsed;

    /// <summary>Radius that each stroke of the pump reaches, in world units. One entry for each stroke.</summary>
    public IReadOnlyList<float> PaintedRadii { get; init; } = [4, 7, 10];

    /// <summary>Seconds between two strokes of the pump.</summary>
    public float PumpSeconds { get; init; } = 0.7f;

    protected IGameModeController? Mode => IGameModeController.Current;

    ColorPumpView View => field ??= Get<ColorPumpView>()!;

    PumpGroundView Ground => field ??= Get<PumpGroundView>()!;

    protected ColoredAreaOfEffectView Preview => field ??= Get<ColoredAreaOfEffectView>()!;

    bool IsSeen => _camera.TryGet()?.Camera.SeenAt().Overlaps(View.Bounds) == true;

    /// <summary>Fixed colour of the pump, or null if the pump takes the colour of the character that enters.</summary>
    protected virtual Colour? OwnColour => null;

    protected virtual string Sound => "Color_Pump";

    static PumpTowerReskinConfig Look => FeatureManager.Configuration.PumpTowerReskin.Config;

    /// <summary>Returns a template (prefab) for a pump, with its collider and everything that draws it.</summary>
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

    /// <summary>Called when a character enters the pump. Counts the visit for missions and analytics.</summary>
    protected virtual void Report(TPlayer player)
    {
        if (!player.IsLocalPlayer)
            return;
        EventBus.FireTowerUsed(CharactersManager.Played);
        ServiceController
            .TryGet<MissionProgressController>()
            ?.RegisterProgress(MissionMetrics.Towers, 1);
    }

    /// <summary>Applies the effect of one stroke of the pump. By default, paints land for the character inside.</summary>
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

    /// <summary>Starts the pump when a character enters. If a bot enters off-screen, the pump only disappears.</summary>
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
            // With an empty shape, this call only turns the trail that the character has drawn so far into land.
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
        // The land that a bot's pump will paint is dangerous for the player, so it is marked in red.
        Preview.Setup(player.IsLocalPlayer ? player.LandColour : Palette.Danger);
        ShowReach(nextStroke: 0);
    }

    /// <summary>Animates one stroke of the pump, and calls <see cref="Act"/> for its effect if the character is alive.</summary>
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

    /// <summary>Marks on the ground how far the pump's next stroke reaches, or its final one if ScalingAOE is off.</summary>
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

    /// <summary>Shows the character again and removes the pump. Runs even after an error, so nobody stays hidden.</summary>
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

using Tolva2.Boot;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>
/// A small building that paints for whoever runs into it: the character hides inside while three circles, each larger than
/// the last, become its land. It can be used once.
/// </summary>
public abstract class GenericColorPumpItem<TPlayer> : Spawnable
    where TPlayer : PlayerBase
{
    const float Radius = 1.7f;
    const float SoundDelay = 0.2f;
    const float FarewellSeconds = 1;

    readonly CachedService<MainCameraController> _camera = new();

    readonly CachedService<GameFlowController> _gameFlow = new();

    bool _isUsed;

    /// <summary>One circle after the other.</summary>
    public IReadOnlyList<float> PaintedRadii { get; init; } = [4, 7, 10];

    /// <summary>From one circle to the next.</summary>
    public float PumpSeconds { get; init; } = 0.7f;

    protected IGameModeController? Mode => _gameFlow.TryGet()?.CurrentGameMode;

    ColorPumpView View => field ??= Get<ColorPumpView>()!;

    PumpGroundView Ground => field ??= Get<PumpGroundView>()!;

    ColoredAreaOfEffectView Preview => field ??= Get<ColoredAreaOfEffectView>()!;

    bool IsSeen => _camera.TryGet()?.Camera.SeenAt().Overlaps(View.Bounds) == true;

    static PumpTowerReskinConfig Look => FeatureManager.Configuration.PumpTowerReskin.Config;

    /// <summary>The building with all that one sees of it.</summary>
    protected static Template TemplateOf(Func<GenericColorPumpItem<TPlayer>> makePump) =>
        new(() =>
        {
            var thing = new SceneObject("Colour Pump") { Layer = MatchLayers.Pickup };
            thing.Add(new CircleCollider { Radius = Radius });
            thing.Add(new PumpGroundView());
            thing.Add(new ColoredAreaOfEffectView());
            thing.Add(new ColorPumpView());
            thing.Add(makePump());
            return thing;
        });

    /// <summary>It is being used.</summary>
    protected abstract void Report(TPlayer player);

    protected override void OnStart() => SetColour(Mode?.MainPlayer?.LandColour ?? Palette.You);

    /// <summary>Bots use it where the player can see that; elsewhere it is just gone.</summary>
    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (_isUsed || other.Object.Get<TPlayer>() is not { IsDead: false } player)
            return;
        _isUsed = true;
        own.Enabled = false;
        if (player.IsLocalPlayer || IsSeen)
            PaintFor(player).Forget("Pumping colour");
        else
            Object.Destroy();
        RaiseCollected();
    }

    async Task PaintFor(TPlayer player)
    {
        player.SetHidden(hideCrown: true, hideName: true);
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
                Paint(player, stroke);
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
            Call.After(SoundDelay, () => Feedback.Play("Color_Pump"), Pace.Unscaled, owner: this);
        // That of a bot is a warning.
        Preview.Setup(player.IsLocalPlayer ? player.LandColour : Palette.Danger);
        ShowReach(nextStroke: 0);
    }

    /// <summary>The strokes go on where the character has died meanwhile, but paint nothing.</summary>
    void Paint(TPlayer player, int stroke)
    {
        var radius = PaintedRadii[stroke];
        var isLast = stroke == PaintedRadii.Count - 1;
        View.Pump();
        Ground.Pump(radius, (stroke + 1f) / PaintedRadii.Count);
        if (!isLast)
            ShowReach(stroke + 1);
        if (!player.IsAlive() || player.IsDead)
            return;
        player.DrawGivenShape(
            VectorExtends.GetCirclePoints(Position.XY(), radius),
            showFlyingText: isLast,
            killPlayersInsideCreatedZone: true
        );
        if (player.IsLocalPlayer)
            player.Get<PaintParticlesManager>()?.PlayPumpTowerParticles(radius);
        if (!isLast)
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

    void SetColour(Colour colour)
    {
        View.SetColour(colour);
        Ground.Tint = colour;
    }
}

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
    public IReadOnlyList<float> PumpStrokeRadii { get; init; } = [4, 7, 10];

    public float SecondsPerPumpStroke { get; init; } = 0.7f;

    protected IGameModeController? CurrentGameMode => IGameModeController.Current;

    ColorPumpView View => field ??= Get<ColorPumpView>()!;

    PumpGroundEffectsView GroundEffects => field ??= Get<PumpGroundEffectsView>()!;

    protected ColoredAreaOfEffectView ReachPreview => field ??= Get<ColoredAreaOfEffectView>()!;

    bool IsOnScreen => _camera.Get().Camera.GetVisibleBounds().Overlaps(View.Bounds);

    /// <summary>Fixed colour of the pump, or null if the pump takes the colour of the character that enters.</summary>
    protected virtual Colour? FixedColour => null;

    protected virtual string ActivationSoundName => "Color_Pump";

    static PumpTowerReskinConfig ReskinConfig =>
        FeatureManager.Configuration.PumpTowerReskin.Config;

    /// <summary>Returns a template (prefab) for a pump, with its collider and everything that draws it.</summary>
    protected static Template MakePumpTemplate(
        Func<GenericColorPumpItem<TPlayer>> makePump,
        TowerType kind = TowerType.ColorPumpTower
    ) =>
        new(() =>
        {
            var thing = new SceneObject("Colour Pump") { Layer = MatchPhysicsLayers.Pickup };
            thing.Add(new CircleCollider { Radius = Radius });
            thing.Add(new PumpGroundEffectsView());
            thing.Add(new ColoredAreaOfEffectView());
            thing.Add(new ColorPumpView { TowerType = kind });
            thing.Add(makePump());
            return thing;
        });

    protected virtual bool CanBeUsedBy(TPlayer player) => true;

    /// <summary>Called when a character enters the pump. Counts the visit for missions and analytics.</summary>
    protected virtual void TrackPumpUse(TPlayer player)
    {
        if (!player.IsLocalPlayer)
            return;
        EventBus.FireTowerUsed(CharactersManager.SelectedHero);
        ServiceController
            .Get<MissionProgressController>()
            .RegisterProgress(MissionMetrics.Towers, 1);
    }

    /// <summary>Applies the effect of one stroke of the pump. By default, paints land for the character inside.</summary>
    protected virtual void ApplyPumpStroke(TPlayer player, int strokeIndex)
    {
        player.DrawGivenShape(
            VectorExtends.GetCirclePoints(Position.XY(), PumpStrokeRadii[strokeIndex]),
            showFlyingText: IsLastPumpStroke(strokeIndex),
            killPlayersInsideCreatedZone: true
        );
        if (player.IsLocalPlayer)
            player
                .Get<PaintParticlesManager>()
                ?.PlayPumpTowerParticles(PumpStrokeRadii[strokeIndex]);
    }

    protected bool IsLastPumpStroke(int strokeIndex) => strokeIndex == PumpStrokeRadii.Count - 1;

    protected override void OnStart() =>
        SetColourUnlessFixed(CurrentGameMode?.MainPlayer?.LandColour ?? Palette.PlayerBlue);

    /// <summary>Starts the pump when a character enters. If a bot enters off-screen, the pump only disappears.</summary>
    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (
            _isUsed
            || other.Object.Get<TPlayer>() is not { IsDead: false } player
            || !CanBeUsedBy(player)
        )
            return;
        _isUsed = true;
        own.Enabled = false;
        if (player.IsLocalPlayer || IsOnScreen)
            RunPump(player).Forget("Running a colour pump or tower");
        else
            Object.Destroy();
        RaiseCollected();
    }

    async Task RunPump(TPlayer player)
    {
        player.SetHidden(hideCrown: ReskinConfig.IsEnabled, hideName: ReskinConfig.IsEnabled);
        try
        {
            StartPumping(player);
            // With an empty shape, this call only turns the trail that the character has drawn so far into land.
            player.DrawGivenShape([], showFlyingText: false, killPlayersInsideCreatedZone: true);
            PlayHapticForLocalPlayer(player, HapticGroups.Impact);
            for (var stroke = 0; stroke < PumpStrokeRadii.Count; stroke++)
            {
                if (!await Wait.Seconds(SecondsPerPumpStroke).CancelIfDestroyed(this))
                    return;
                PerformPumpStroke(player, stroke);
            }
        }
        finally
        {
            FinishPumping(player);
        }
    }

    void StartPumping(TPlayer player)
    {
        TrackPumpUse(player);
        SetColourUnlessFixed(player.LandColour);
        GroundEffects.ReplaceArrowsWithDisc();
        View.Pump();
        if (player.IsLocalPlayer)
            DelayedCall.After(
                SoundDelay,
                () => Feedback.Play(ActivationSoundName),
                TimeSource.Unscaled,
                owner: this
            );
        // The land that a bot's pump will paint is dangerous for the player, so it is marked in red.
        ReachPreview.Setup(player.IsLocalPlayer ? player.LandColour : Palette.Danger);
        ShowPumpStrokeReach(nextStrokeIndex: 0);
    }

    /// <summary>Animates one stroke of the pump, and calls <see cref="ApplyPumpStroke"/> for its effect if the character is alive.</summary>
    void PerformPumpStroke(TPlayer player, int strokeIndex)
    {
        var radius = PumpStrokeRadii[strokeIndex];
        View.Pump();
        GroundEffects.WidenDisc((strokeIndex + 1f) / PumpStrokeRadii.Count);
        if (ReskinConfig.IsEnabled)
            GroundEffects.PlayExpandingWave(radius);
        if (!IsLastPumpStroke(strokeIndex))
            ShowPumpStrokeReach(strokeIndex + 1);
        if (!player.IsAlive() || player.IsDead)
            return;
        ApplyPumpStroke(player, strokeIndex);
        if (!IsLastPumpStroke(strokeIndex))
            PlayHapticForLocalPlayer(player, HapticGroups.PumpTowerPump);
    }

    /// <summary>Marks on the ground how far the pump's next stroke reaches, or its final one if ScalingAOE is off.</summary>
    void ShowPumpStrokeReach(int nextStrokeIndex)
    {
        if (ReskinConfig is { IsEnabled: true, UseAOE: true })
            ReachPreview.SetScale(
                PumpStrokeRadii[
                    ReskinConfig.ScalingAOE ? nextStrokeIndex : PumpStrokeRadii.Count - 1
                ]
            );
    }

    static void PlayHapticForLocalPlayer(TPlayer player, HapticGroups haptic)
    {
        if (player.IsLocalPlayer)
            Feedback.Play(haptic);
    }

    /// <summary>Shows the character again and removes the pump. Runs even after an error, so nobody stays hidden.</summary>
    void FinishPumping(TPlayer player)
    {
        if (player.IsAlive() && !player.IsDead)
            player.SetVisible();
        if (!this.IsAlive())
            return;
        Feedback.Play(HapticGroups.PumpTowerPump);
        ReachPreview.ResetScale();
        GroundEffects.HideDisc();
        View.ShrinkAndHide();
        DelayedCall.After(FarewellSeconds, Object.Destroy, owner: this);
    }

    void SetColourUnlessFixed(Colour userColour)
    {
        var colour = FixedColour ?? userColour;
        View.SetColour(colour);
        GroundEffects.Tint = colour;
    }
}

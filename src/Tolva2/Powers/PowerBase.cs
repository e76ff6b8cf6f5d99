using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Presentation;

namespace Tolva2.Powers;

public enum PowerEffectType
{
    /// <summary>The power does everything at the moment of its activation.</summary>
    Instance = 0,

    /// <summary>The power stays active for the time that is set for its hero.</summary>
    Timer = 1,
}

/// <summary>
/// Base class for powers: abilities of a hero that must be charged before each use. <see cref="OnPowerActivated"/> is also called
/// when a power ends for any reason, so that the power can undo its changes there.
/// </summary>
public abstract class PowerBase(CharacterController character)
{
    const float LandUnderOwnerRadius = 1;
    const float PreviewLineWidth = 0.14f;
    const float PreviewOpacity = 0.6f;

    ColoredAreaOfEffectView? _preview;

    /// <summary>Raised with true when the power starts, and with false when it ends.</summary>
    public event Action<PowerBase, bool>? PowerActivated;

    public abstract PowerType Type { get; }

    public abstract PowerEffectType EffectType { get; }

    /// <summary>How long after the activation a kill is still reported as made with powers, in seconds.</summary>
    public virtual float TrackingDelay => 1;

    public bool IsActive { get; private set; }

    /// <summary>Whether the power is suspended because its owner is dead, but may be revived.</summary>
    public bool IsPaused { get; private set; }

    public CharacterController Character { get; } = character;

    protected PlayerBase Owner => Character.Player;

    protected Vector2 OwnerPosition => Owner.Position.XY();

    protected Vector2 OwnerHeading => Owner.Object.Up.XY();

    /// <summary>Parent of effects that stay on the ground where they started, instead of following the owner.</summary>
    internal static SceneObject GroundEffectsContainer =>
        ServiceController
            .Get<GameplayContainerController>()
            .GetContainer(GameplayContainerController.ContainerEnum.Gameplay);

    public void Activate(bool isActive)
    {
        IsActive = isActive;
        _preview?.ResetScale();
        OnPowerActivated(isActive);
        Safely.Raise(PowerActivated, this, isActive);
        if (isActive && Owner.IsLocalPlayer)
            ServiceController
                .Get<MissionProgressController>()
                .RegisterProgress(MissionMetrics.Powerups, 1);
    }

    public void Pause(bool isPaused)
    {
        IsPaused = isPaused;
        OnPowerPaused(isPaused);
    }

    public void Update(float deltaTime)
    {
        if (IsActive && !IsPaused)
            OnPowerUpdated(deltaTime);
    }

    /// <summary>Paints a small piece of land under the owner. The open trail behind the owner becomes land too.</summary>
    protected void PaintLandUnderOwner() =>
        Owner.DrawGivenShape(
            VectorExtends.GetCirclePoints(OwnerPosition, LandUnderOwnerRadius),
            showFlyingText: false,
            killPlayersInsideCreatedZone: true
        );

    /// <summary>Adds particles around a character, in its colour. They are off until the power switches them on.</summary>
    protected static PlayerVfxInstanceView AddParticles(
        CharacterController character,
        Template template
    )
    {
        var effect = template.Instantiate<PlayerVfxInstanceView>(character.EffectsContainer);
        effect.SetColor(character.MainColor);
        effect.SetEmissionEnabled(false);
        return effect;
    }

    /// <summary>Adds a mark on the ground around a character: a disc, or a sector if arcDegrees is below 360.</summary>
    /// <param name="isDangerous">Whether the power hurts or kills other characters in the area.</param>
    protected static ColoredAreaOfEffectView AddAreaView(
        CharacterController character,
        bool isDangerous,
        float arcDegrees = 360
    ) =>
        new SceneObject("Area of Power", character.EffectsContainer).Add(
            new ColoredAreaOfEffectView
            {
                ArcDegrees = arcDegrees,
                Tint = isDangerous
                    ? ColoredAreaOfEffectView.GetDangerColour(character.Player)
                    : character.MainColor,
            }
        );

    /// <summary>Shows how far the charged power will reach, until it is activated.</summary>
    /// <param name="forwardOffset">How far in front of the owner the centre of the area lies, in world units.</param>
    protected void ShowRangePreview(float radius, float arcDegrees = 360, float forwardOffset = 0)
    {
        if (!FeatureManager.Configuration.CharacterPowers.Config.ShowAreaOfEffect)
            return;
        _preview ??= new SceneObject($"Reach of {Type}", Character.EffectsContainer).Add(
            new ColoredAreaOfEffectView
            {
                ArcDegrees = arcDegrees,
                HasFill = false,
                ForwardOffset = forwardOffset,
                RimWidth = PreviewLineWidth,
                Tint = Character.MainColor.WithAlpha(PreviewOpacity),
            }
        );
        _preview.SetScale(radius);
    }

    /// <summary>Called with true when the power starts, and with false when it ends.</summary>
    protected virtual void OnPowerActivated(bool isActive) { }

    protected virtual void OnPowerPaused(bool isPaused) { }

    /// <summary>Called in every frame while the power is active and not paused.</summary>
    protected virtual void OnPowerUpdated(float deltaTime) { }

    /// <summary>Called when the power has been charged, for example to show its range.</summary>
    protected internal virtual void OnChargeComplete() { }

    /// <summary>
    /// Called when the owner loses the power, after the power has ended. Must remove everything that is not in the
    /// EffectsContainer of the owner.
    /// </summary>
    protected internal virtual void OnPowerDestroyed() { }
}

/// <summary>Base class for powers with settings, which data/powers.json contains for each level.</summary>
public abstract class PowerBase<TSettings>(CharacterController character, TSettings settings)
    : PowerBase(character)
    where TSettings : PowerSettingsBase
{
    /// <summary>Settings of the power at its current level.</summary>
    public TSettings Settings { get; } = settings;
}

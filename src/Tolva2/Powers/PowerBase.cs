using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Presentation;

namespace Tolva2.Powers;

public enum PowerEffectType
{
    /// <summary>All is done in the moment in which it is released.</summary>
    Instance = 0,

    /// <summary>Lasts as long as its character says.</summary>
    Timer = 1,
}

/// <summary>
/// Something that a character can do once it is charged. A power changes the match through its owner, and takes everything back
/// when it ends: that it does in <see cref="OnPowerActivated"/>, which is always told.
/// </summary>
public abstract class PowerBase
{
    const float LandUnderOwnerRadius = 1;

    ColoredAreaOfEffectView? _preview;

    /// <summary>It began (true) or ended.</summary>
    public event Action<PowerBase, bool>? PowerActivated;

    public abstract PowerType Type { get; }

    public abstract PowerEffectType EffectType { get; }

    /// <summary>It kills or hurts whoever comes into its area, which looks like that.</summary>
    protected virtual bool ShowsAreaAsDangerous => false;

    /// <summary>So long after its release a kill still counts as made with it.</summary>
    public virtual float TrackingDelay => 1;

    public bool IsActive { get; private set; }

    /// <summary>Its owner is dead, but may come back.</summary>
    public bool IsPaused { get; private set; }

    public CharacterController Character { get; private set; } = null!;

    /// <summary>Who has it.</summary>
    protected PlayerBase Owner => Character.Player;

    /// <summary>Where its owner is, and where that runs.</summary>
    protected Vector2 OwnerPosition => Owner.Position.XY();

    protected Vector2 OwnerHeading => Owner.Object.Up.XY();

    /// <summary>What the effects on the ground hang in, since they stay where they began.</summary>
    protected static SceneObject GroundEffectsContainer =>
        ServiceController
            .Get<GameplayContainerController>()
            .GetContainer(GameplayContainerController.ContainerEnum.Gameplay);

    public void Initialize(CharacterController character)
    {
        Character = character;
        OnPowerInitialized();
    }

    public void Activate(bool isActive)
    {
        IsActive = isActive;
        _preview?.ResetScale();
        OnPowerActivated(isActive);
        Safely.Raise(PowerActivated, this, isActive);
        if (isActive && Owner.IsLocalPlayer)
            ServiceController
                .TryGet<MissionProgressController>()
                ?.RegisterProgress(MissionMetrics.Powerups, 1);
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

    /// <summary>A small piece of land below its owner, who is at home there.</summary>
    protected void PaintLandUnderOwner() =>
        Owner.DrawGivenShape(
            VectorExtends.GetCirclePoints(OwnerPosition, LandUnderOwnerRadius),
            showFlyingText: false,
            killPlayersInsideCreatedZone: true
        );

    /// <summary>Particles around its owner, in the owner's colour. They come when the power says so.</summary>
    protected PlayerVfxInstanceView AddParticlesToOwner(Template template)
    {
        var effect = template.Instantiate<PlayerVfxInstanceView>(Character.EffectsContainer);
        effect.SetColor(Character.MainColor);
        effect.SetEmissionEnabled(false);
        return effect;
    }

    /// <summary>Wind around its owner while that is fast.</summary>
    protected SpeedLinesView AddSpeedLinesToOwner()
    {
        var rush = new SceneObject("Rush", Character.EffectsContainer).Add(
            new SpeedLinesView
            {
                StarParticles = AddParticlesToOwner(PowerParticleEffects.SpeedParticles),
            }
        );
        rush.SetColor(Character.MainColor);
        return rush;
    }

    /// <summary>An area around its owner: a disc, or with a spread a part of one, in front of it.</summary>
    protected ColoredAreaOfEffectView AddAreaViewAroundOwner(
        float arcDegrees = 360,
        float forwardOffset = 0,
        bool hasFill = true
    )
    {
        var area = new SceneObject($"Area of {Type}", Character.EffectsContainer).Add(
            new ColoredAreaOfEffectView
            {
                ArcDegrees = arcDegrees,
                ForwardOffset = forwardOffset,
                HasFill = hasFill,
                HasDangerRim = ShowsAreaAsDangerous,
            }
        );
        area.Setup(Character.MainColor);
        return area;
    }

    /// <summary>A rim shows how far it will reach, until it is released.</summary>
    protected void ShowRangePreview(float radius, float arcDegrees = 360, float forwardOffset = 0)
    {
        if (FeatureManager.Configuration.CharacterPowers.Config.ShowAreaOfEffect)
            (
                _preview ??= AddAreaViewAroundOwner(arcDegrees, forwardOffset, hasFill: false)
            ).SetScale(radius);
    }

    /// <summary>Called once: the place to make what one will see of it.</summary>
    protected virtual void OnPowerInitialized() { }

    /// <summary>It begins (true) or ends. The end may be told more than once.</summary>
    protected virtual void OnPowerActivated(bool isActive) { }

    protected virtual void OnPowerPaused(bool isPaused) { }

    /// <summary>Called in each frame while it works.</summary>
    protected virtual void OnPowerUpdated(float deltaTime) { }

    /// <summary>It was charged in this frame: the place for a preview.</summary>
    protected internal virtual void OnChargeComplete() { }

    /// <summary>Its owner has left the match, or plays somebody else. It has ended by then, and its effects go by themselves.</summary>
    protected internal virtual void OnPowerDestroyed() { }
}

/// <summary>A power whose numbers stand in a row of data/powers.json.</summary>
public abstract class PowerBase<TSettings> : PowerBase
    where TSettings : PowerSettingsBase
{
    /// <summary>Of its level.</summary>
    public TSettings Settings { get; init; } = null!;
}

using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Scenery;

namespace Tolva2.Powers;

/// <summary>
/// Mine that flies to its place and stays there. It paints land if its owner steps on it, and kills everybody else.
/// </summary>
public sealed class SpawnablePaintMine(
    PlayerBase owner,
    Vector2 target,
    CircleCollider circle,
    ColoredAreaOfEffectView mark,
    TimerRingView dial
) : Spawnable
{
    const float UnitsPerSecond = 10;
    const float FlightHeight = 3 * ArenaScale.CanvasUnitsPerWorldUnit;
    const float Radius = 1.2f;
    const float SecondsToTick = 0.25f;

    readonly float _distance = Vector2.Distance(owner.Position.XY(), target);

    public PlayerBase Owner { get; } = owner;

    /// <summary>Whether the mine is still flying, or waiting for somebody to step on it.</summary>
    public bool IsIntact => !circle.IsDestroyed;

    /// <summary>Sets the fraction of time left that the ring around the mine shows, from 1 to 0.</summary>
    public float TimeLeft
    {
        set => dial.TimeLeft = value;
    }

    public static SpawnablePaintMine Throw(
        PlayerBase owner,
        Vector2 target,
        Picture icon,
        SceneObject container
    )
    {
        var thing = new SceneObject("Paint Mine", container) { Layer = MatchPhysicsLayers.Power };
        thing.Position = owner.Position;
        var circle = thing.Add(new CircleCollider { Radius = Radius, Enabled = false });
        var dial = thing.Add(
            new TimerRingView
            {
                Radius = Radius,
                Tint = owner.LandColour,
                Enabled = false,
            }
        );
        thing.Add(new PickupView { Icon = icon, Colour = owner.LandColour });
        var mark = new SceneObject("Mark", container) { Position = target.WithZ(0) }.Add(
            new ColoredAreaOfEffectView()
        );
        mark.Setup(ColoredAreaOfEffectView.GetDangerColour(owner));
        mark.SetScale(Radius);
        return thing.Add(new SpawnablePaintMine(owner, target, circle, mark, dial));
    }

    /// <summary>Removes the mine without harm, because the power of another character has touched it.</summary>
    public void Defuse() => OnDespawn();

    public override void OnDespawn()
    {
        if (IsIntact)
            DisableAndDestroy(isTriggered: false);
    }

    protected override void OnPhysicsStep()
    {
        if (circle is not { IsDestroyed: false, Enabled: false })
            return;
        Position = Position.MoveTowards(target.WithZ(0), UnitsPerSecond * Clock.Step);
        var left = Vector2.Distance(Position.XY(), target);
        var hasLanded = circle.Enabled = dial.Enabled = left == 0;
        Get<PickupView>()!.HeightOffset = hasLanded
            ? 0
            : FlightHeight * MathF.Sin(left / _distance * MathF.PI);
    }

    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (other.Get<PlayerBase>() is not { IsDead: false } player || !IsIntact)
            return;
        DisableAndDestroy(isTriggered: true);
        if (player == Owner)
        {
            if (player.IsLocalPlayer)
                PlayMineTriggeredFeedback();
            RaiseCollected();
        }
        else if (player.CanBeHurt)
            player.Die(
                deathReason: DeathReason.paint_mines_power,
                killer: Owner,
                checkOverlapBeforeTakingZone: true
            );
    }

    void DisableAndDestroy(bool isTriggered)
    {
        circle.Destroy();
        mark.Object.Destroy();
        Get<PickupView>()!.ShrinkAndDestroy(isTaken: isTriggered);
    }

    /// <summary>Plays a sound and a vibration for the player's step on the mine, and a moment later for its explosion.</summary>
    static void PlayMineTriggeredFeedback()
    {
        PlaySoundAndHaptic("ZoneCaptured");
        DelayedCall.After(
            SecondsToTick,
            static () => PlaySoundAndHaptic("GM_Tick"),
            TimeSource.Unscaled
        );

        static void PlaySoundAndHaptic(string sound)
        {
            Feedback.Play(sound);
            Feedback.Play(HapticGroups.UiDefaultClick);
        }
    }
}

using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Draws a killed opponent that follows its killer, at half its size, in a bubble of the killer's paint. It hides while it passes
/// another character or the killer's name.
/// </summary>
public sealed class TrainWagonView : Component
{
    const float Size = 0.5f;

    /// <summary>Larger eyes than those of other characters, so that the small figure still has a face.</summary>
    const float EyeScale = 1.3f;
    const float BounceStrength = 0.35f;
    const float BounceSeconds = 0.75f;

    /// <summary>How much lighter the bubble is than the killer's land, on which it must be visible.</summary>
    const float BubbleLightness = 0.45f;

    /// <summary>Distance from the killer's name at which the opponent hides, in world units.</summary>
    const float DistanceFromName = 0.5f;

    /// <summary>Distance from the middle of other characters at which the opponent hides, in world units.</summary>
    const float DistanceFromCharacters = 2.2f;

    const float HideSeconds = 0.12f;

    readonly CharacterView _body = new()
    {
        RenderQueue = ArenaRenderQueues.GroundObject,
        EyeScale = EyeScale,
    };

    readonly PaintBubbleView _paint = new(PaintBubbleView.Paint)
    {
        RenderQueue = ArenaRenderQueues.GroundObject,
    };

    readonly PaintBubbleView _rim = new(PaintBubbleView.Rim)
    {
        RenderQueue = ArenaRenderQueues.GroundObject,
    };

    PlayerVfxInstanceView _trail = null!;

    public required EnemyTrainData Victim { get; init; }

    public required PlayerBase Killer { get; init; }

    bool CoversNameOfKiller =>
        Killer.UIContainer.AliveOrNull() is PlayerHudView { Object.IsActive: true } tag
        && tag.NameArea.Overlaps(Bounds.Around(Position.XY(), DistanceFromName));

    bool IsNearOtherCharacter
    {
        get
        {
            if (IGameModeController.Current?.Characters is not { } characters)
                return false;
            // A foreach loop would allocate memory in every frame.
            for (var i = 0; i < characters.Count; i++)
                if (
                    characters[i] is { IsDead: false } other
                    && other != Killer
                    && Vector2.Distance(other.Position.XY(), Position.XY()) < DistanceFromCharacters
                )
                    return true;
            return false;
        }
    }

    /// <summary>
    /// Makes the opponent swell for a moment, after a delay in seconds. Restarts an animation that is still running.
    /// </summary>
    public void PlayBounce(float delay)
    {
        Tweens.Kill(Object);
        Object.LocalScale = Victim.InitialScale * Size;
        Object.PunchScale(BounceStrength * Size, BounceSeconds).Delay(delay);
    }

    /// <summary>Plays a burst of particles. Called when the opponent has just been added to the train.</summary>
    public void PlayJoinEffect()
    {
        var burst = MatchParticleEffects.LoopBurstTiny.Instantiate<PlayerVfxInstanceView>(Object);
        burst.SetColor(Victim.TrailColor);
        burst.Play();
    }

    protected override void OnCreated()
    {
        Object.LocalScale = Victim.InitialScale * Size;
        _body.Tint = Victim.SkinModel?.SkinColor ?? Victim.TrailColor;
        _body.Skin = Victim.SkinModel?.Pictures;
        Object.Add(_paint);
        Object.Add(_rim);
        Object.Add(_body);
        _trail = MatchParticleEffects.TrainWagon.Instantiate<PlayerVfxInstanceView>(Object);
        _trail.SetColor(Victim.TrailColor);
    }

    protected override void OnLateUpdate()
    {
        _body.Heading = Object.Up.XY();
        if (!Killer.IsAlive())
            return;
        _paint.Tint = Killer.LandColour.Lighter(BubbleLightness);
        var isVisible = !CoversNameOfKiller && !IsNearOtherCharacter;
        _trail.Object.IsActive = isVisible;
        _body.PulseScale = _body.PulseScale.MoveTowards(
            isVisible ? 1 : 0,
            Clock.Delta / HideSeconds
        );
        _paint.Scale = _rim.Scale = _body.PulseScale * Object.LocalScale.X / Size;
    }
}

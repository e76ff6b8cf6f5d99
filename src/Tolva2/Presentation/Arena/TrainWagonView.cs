using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Skins;

namespace Tolva2.Presentation;

/// <summary>Draws a killed opponent that follows its killer, at half its size.</summary>
public sealed class TrainWagonView : Component
{
    const float Size = 0.5f;

    /// <summary>Larger eyes than those of other characters, so that the small figure still has a face.</summary>
    const float EyeScale = 1.3f;
    const float BounceStrength = 0.35f;
    const float BounceSeconds = 0.75f;

    readonly CharacterView _body = new()
    {
        RenderQueue = ArenaRenderQueues.GroundObject,
        EyeScale = EyeScale,
        HasThinOutline = true,
    };

    public required EnemyTrainData Victim { get; init; }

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
        Object.Add(_body);
        MatchParticleEffects
            .TrainWagon.Instantiate<PlayerVfxInstanceView>(Object)
            .SetColor(Victim.TrailColor);
    }

    protected override void OnLateUpdate() => _body.Heading = Object.Up.XY();
}

using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Skins;

namespace Tolva2.Presentation;

/// <summary>A victim as one sees it behind its killer: half as large, and looking where it is pulled.</summary>
public sealed class TrainWagonView : Component
{
    const float Size = 0.5f;
    const float BounceStrength = 0.35f;
    const float BounceSeconds = 0.75f;

    CharacterView _body = null!;

    public required EnemyTrainData Victim { get; init; }

    /// <summary>Swells for a moment, whatever it was doing.</summary>
    public void PlayBounce(float delay)
    {
        Tweens.Kill(Object);
        Object.LocalScale = Victim.InitialScale * Size;
        Object.PunchScale(BounceStrength * Size, BounceSeconds).Delay(delay);
    }

    /// <summary>It has just joined in.</summary>
    public void PlayJoinEffect()
    {
        var burst = MatchParticleEffects.LoopBurstTiny.Instantiate<PlayerVfxInstanceView>(Object);
        burst.SetColor(Victim.TrailColor);
        burst.Play();
    }

    protected override void OnCreated()
    {
        Object.LocalScale = Victim.InitialScale * Size;
        _body = Object.Add(
            new CharacterView
            {
                RenderQueue = ArenaRenderQueues.Body,
                Tint = Victim.SkinModel?.SkinColor ?? Victim.TrailColor,
                Skin = Victim.SkinModel?.Pictures,
            }
        );
        MatchParticleEffects
            .TrainWagon.Instantiate<PlayerVfxInstanceView>(Object)
            .SetColor(Victim.TrailColor);
    }

    protected override void OnLateUpdate() => _body.Heading = Object.Up.XY();
}

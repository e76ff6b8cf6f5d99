using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.CharacterUi;

/// <summary>Golden light rays that shine behind a hero for a moment when it reaches a new level.</summary>
sealed class LevelUpRaysView : Element
{
    const float RaysSize = 1700;
    const float TurnSeconds = 20;
    const float GrowSeconds = 0.35f;
    const float FadeSeconds = 2.4f;

    readonly Image _rays;

    public LevelUpRaysView(UiKit kit)
        : base("Level Up Rays")
    {
        Add(_rays = kit.TurningLightRays(RaysSize, TurnSeconds).On(Middle));
        (_rays.Tint, _rays.Alpha) = (Palette.Gold, 0);
    }

    public void Play()
    {
        Tweens.Kill(_rays);
        (_rays.Object.LocalScale, _rays.Alpha) = (Vector3.Zero, 1);
        _rays.GrowTo(1, GrowSeconds, Ease.OutBack);
        _rays.FadeTo(0, FadeSeconds).Ease(Ease.InQuad);
    }

    public void Stop()
    {
        Tweens.Kill(_rays);
        _rays.Alpha = 0;
    }
}

using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Powers;

public sealed class BetterVisionPowerSettings : PowerSettingsBase
{
    [JsonProperty("zo")]
    public float ZoomOut { get; init; } = 1.2f;

    public override string UpgradableParameterValue => Format(ZoomOut);
}

/// <summary>Power that zooms the camera out, so that the player sees more of the arena.</summary>
public sealed class BetterVisionPower(
    CharacterController character,
    BetterVisionPowerSettings settings
) : PowerBase<BetterVisionPowerSettings>(character, settings)
{
    const float ZoomSeconds = 0.4f;

    readonly PlayerVfxInstanceView _stars = AddParticles(character, PowerParticleEffects.Stars);
    readonly BetterVisionScreenView? _screen = character.Player.IsLocalPlayer
        ? AddScreenEdgeGlow(character.MainColor)
        : null;

    public override PowerType Type => PowerType.BetterVision;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected override void OnPowerActivated(bool isActive)
    {
        _stars.SetEmissionEnabled(isActive);
        _screen.AliveOrNull()?.Activate(isActive);
        if (Owner.IsLocalPlayer)
            ServiceController
                .Get<CameraZoom>()
                .EnhanceVision(isActive ? Settings.ZoomOut : null, ZoomSeconds);
    }

    protected internal override void OnPowerDestroyed() => _screen.AliveOrNull()?.Object.Destroy();

    static BetterVisionScreenView? AddScreenEdgeGlow(Colour colour)
    {
        var glow = ServiceController
            .Get<UIController>()
            .GetScreenSync<GameScreenView>()
            ?.Add(new BetterVisionScreenView(colour));
        glow?.Object.SiblingIndex = 0;
        return glow;
    }
}

/// <summary>Glow at the edges of the screen while <see cref="BetterVisionPower"/> is active.</summary>
public sealed class BetterVisionScreenView : FullWidthElement
{
    const float FadeSeconds = 0.4f;
    const float MaxAlpha = 0.45f;

    public BetterVisionScreenView(Colour colour)
        : base("Better Vision")
    {
        var edge = Add(new Image("Edge"));
        edge.Picture = ScreenEdgeGlow;
        edge.Tint = colour;
        edge.FillParent();
        (Alpha, IgnoresPointer) = (0, true);
    }

    public void Activate(bool isActive)
    {
        Tweens.Kill(this);
        Tweens
            .FromTo(Alpha, isActive ? MaxAlpha : 0, FadeSeconds, alpha => Alpha = alpha)
            .WithTarget(this);
    }

    static Picture ScreenEdgeGlow =>
        Picture.GetOrMake("Better Vision", 108, 192, drawing =>
            drawing.FillRadialGradient(Shape.Circle(54, 96, 170), Colour.Clear, Colour.White)
        );
}

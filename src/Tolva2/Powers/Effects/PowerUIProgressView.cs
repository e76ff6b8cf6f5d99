using Tolva2.Characters;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>
/// Round gauge beside the name of a character that shows how far its powers are charged, or how long they still last. The
/// player's gauge is always visible, those of bots only while their powers are charged or active.
/// </summary>
public sealed class PowerUIProgressView(NameLabel hint, PlayerVfxInstanceView sparkle) : Visual
{
    public const string PoolKey = "PowersUI";

    /// <summary>Radius of the gauge in canvas units (UI pixels), like the other sizes of the gauge.</summary>
    const float Radius = 31;
    const float RingRadius = 25;
    const float RingWidth = 8;
    const float BadgeSize = 36;
    const float GapToName = 14;

    const float RimWidth = 5;

    /// <summary>How high the hint floats above the name of the character, in world units.</summary>
    const float HintDistanceAboveName = 1.1f;

    const float ShowDelay = 1;
    const float ShowSeconds = 0.3f;

    /// <summary>Scale of the gauge right after the powers were activated. It then grows back to 1.</summary>
    const float ScaleAfterActivation = 0.7f;
    const float DropSeconds = 0.3f;

    /// <summary>How much the gauge grows in each pulse while the powers are charged, as a fraction of its size.</summary>
    const float PulseGrowth = 0.05f;
    const float BreathSeconds = 0.8f;
    const float HintDelay = 3;
    const float HintSeconds = 0.2f;

    /// <summary>
    /// How many times the hint that explains how to activate powers appears with every charge. From then on, it appears only once
    /// each time the game is started.
    /// </summary>
    const int HintsToLearn = 6;

    const string HintsKey = "PowerUIProgressView.TimesTextShown";

    static readonly Colour UnchargedColour = "#8C97B8";

    public static readonly Template Template = new(() =>
    {
        var gauge = new SceneObject("Power Gauge");
        var hint = new SceneObject("Hint", gauge).Add(
            new NameLabel { RenderQueue = ArenaRenderQueues.Name }
        );
        hint.Object.LocalPosition = new(0, HintDistanceAboveName, 0);
        var sparkle = PowerParticleEffects.Sparkle.Instantiate<PlayerVfxInstanceView>(gauge);
        gauge.Add(new PowerUIProgressView(hint, sparkle) { RenderQueue = ArenaRenderQueues.Name });
        return gauge;
    });

    static bool _wasHintShown;

    CharacterController? _character;

    /// <summary>Name of the character, which moves aside to make room for the gauge. Null if the gauge stands alone.</summary>
    NameLabel? _name;
    DelayedCall? _nextHint;

    /// <summary>The device that the hint names, or null while no hint is shown.</summary>
    InputDevice? _hintDevice;
    bool _isShown;
    bool _isCharged;
    float _presence;
    float _beat = 1;

    public override Bounds Bounds => Bounds.Around(Position.XY(), 3);

    static int TimesHintShown
    {
        get => Preferences.GetInt(HintsKey);
        set => Preferences.Set(HintsKey, value);
    }

    PowersController Powers => _character!.PowerController;

    /// <summary>Filled fraction of the gauge: the time left while the powers are active, otherwise their charge.</summary>
    float FillFraction =>
        Powers.IsActive ? Powers.ActiveTimeLeftFraction : Math.Min(Powers.ChargeFraction, 1);

    /// <summary>Shows the powers of the given character from now on. Null hides the gauge.</summary>
    public void Follow(CharacterController? character)
    {
        HideActivationHint();
        _character = character;
        _name?.FreeWidth = 0;
        _name = Object.Parent?.Get<NameLabel>();
        _isShown = false;
        _isCharged = false;
        _presence = 0;
        _beat = 1;
        Tweens.Kill(this);
        sparkle.SetEmissionEnabled(false, instantly: true);
    }

    protected override void OnCreated() => Localization.Changed += UpdateActivationHintText;

    protected override void OnDestroyed()
    {
        Localization.Changed -= UpdateActivationHintText;
        base.OnDestroyed();
    }

    protected override void OnUpdate()
    {
        if (_character is null)
            return;
        var player = _character.Player;
        SetGaugeVisible(
            player is { IsStarted: true, IsDead: false, IsPumping: false }
                && (player.IsLocalPlayer || Powers.IsCharged || Powers.IsActive)
        );
        _name?.FreeWidth = _presence * (2 * Radius + GapToName);
        UpdateChargedEffects(Powers.IsCharged);
        if (_hintDevice != Input.LastDevice)
            UpdateActivationHintText();
    }

    protected override void Draw(DrawList list)
    {
        if (_character is null || _presence <= 0)
            return;
        var breath = Powers.IsCharged
            ? 1 + PulseGrowth * (1 - MathF.Cos(Clock.Time / BreathSeconds * MathF.Tau)) / 2
            : 1;
        var scale = Object.WorldScale.X;
        var size = _presence * _beat * breath * scale / ArenaScale.CanvasUnitsPerWorldUnit;
        var x = _name is null ? 0 : _name.EndX - Radius * _presence;
        var centre = Position.XY() + new Vector2(x * scale / ArenaScale.CanvasUnitsPerWorldUnit, 0);
        var look = _character.Config.Class;
        var isReady = Powers.IsCharged || Powers.IsActive;
        if (Powers.IsCharged)
            list.AddDisc(centre, (Radius + RimWidth) * size, Colour.White);
        list.AddDisc(centre, Radius * size, Palette.Ink.WithAlpha(0.85f));
        list.AddRing(centre, RingRadius * size, RingWidth * size, Colour.White.WithAlpha(0.18f));
        list.AddArc(centre, RingRadius * size, RingWidth * size, look.Colour, FillFraction);
        list.Add(
            [
                look.Badge.MakeQuad(
                    new(-BadgeSize / 2, -BadgeSize / 2, BadgeSize, BadgeSize),
                    Colour.White
                ),
            ],
            Matrix3x2.CreateScale(size) * Matrix3x2.CreateTranslation(centre),
            isReady ? Colour.White : UnchargedColour
        );
    }

    void SetGaugeVisible(bool isShown)
    {
        if (isShown == _isShown)
            return;
        _isShown = isShown;
        Tweens
            .To(() => _presence, value => _presence = value, isShown ? 1 : 0, ShowSeconds)
            .Ease(isShown ? Ease.OutBack : Ease.InBack)
            .Delay(isShown ? ShowDelay : 0)
            .WithTarget(this);
    }

    void UpdateChargedEffects(bool isCharged)
    {
        sparkle.SetEmissionEnabled(
            _isShown && (isCharged || _character!.PowersCharger is { Multiplier: > 1 })
        );
        if (isCharged == _isCharged)
            return;
        _isCharged = isCharged;
        HideActivationHint();
        if (isCharged)
            ScheduleActivationHint();
        else
            Tweens
                .FromTo(ScaleAfterActivation, 1, DropSeconds, value => _beat = value)
                .Ease(Ease.OutBack)
                .WithTarget(this);
    }

    void ScheduleActivationHint()
    {
        if (
            _character!.PowersTrigger is ManualTrigger
            && (!_wasHintShown || TimesHintShown < HintsToLearn)
        )
            _nextHint = DelayedCall.After(
                HintDelay,
                ShowActivationHint,
                TimeSource.Unscaled,
                owner: this
            );
    }

    void ShowActivationHint()
    {
        if (_character?.PowersTrigger is not ManualTrigger)
            return;
        TimesHintShown++;
        _wasHintShown = TimesHintShown >= HintsToLearn;
        _hintDevice = Input.LastDevice;
        UpdateActivationHintText();
        hint.Object.ScaleTo(1, HintSeconds, Ease.OutBack);
    }

    /// <summary>Translates the hint again if it is shown now, because the device or the language has changed.</summary>
    void UpdateActivationHintText()
    {
        if (_hintDevice is null || _character?.PowersTrigger is not ManualTrigger trigger)
            return;
        _hintDevice = Input.LastDevice;
        hint.Text = LocalizationManager.GetTranslation(trigger.ActivationHintTranslationKey);
    }

    void HideActivationHint()
    {
        _nextHint?.Cancel();
        _hintDevice = null;
        Tweens.Kill(hint.Object);
        hint.Object.LocalScale = Vector3.Zero;
    }
}

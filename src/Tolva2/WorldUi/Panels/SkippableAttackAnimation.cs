using Tolva2.Audio;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WorldUi;

/// <summary>
/// Animation of an opponent's attack, shown over the log: a shield breaks, the golden shield holds, or the player loses a
/// country. A click skips it.
/// </summary>
sealed class SkippableAttackAnimation : Button
{
    const float FadeSeconds = 0.1f;
    const float HitSeconds = 0.35f;
    const float FallSeconds = 1;

    // A log with a single attack is hardly higher than these pictures.
    const float ShieldSize = 170;
    static readonly Vector2 FlagSize = new(216, 144);

    static readonly Vector2 FallAside = new(110, -110);

    readonly Image _back;
    readonly Image _leftHalf;
    readonly Image _rightHalf;
    readonly Image _whole;

    public SkippableAttackAnimation(UiKit kit)
        : base("Anywhere")
    {
        Add(_back = new Image("Shade"));
        _back.Picture = ControlPictures.RoundedBox(Colour.White.WithAlpha(0.9f), 30);
        _back.FillParent();
        Add(_leftHalf = kit.Icon(GetHalfShieldPicture(isLeft: true), ShieldSize).On(Middle));
        Add(_rightHalf = kit.Icon(GetHalfShieldPicture(isLeft: false), ShieldSize).On(Middle));
        Add(_whole = kit.Icon(Icons.Shield, ShieldSize).On(Middle));
        Object.IsActive = false;
    }

    public async Task FadeIn(WorldV3AttackLogEntryModel entry)
    {
        Object.IsActive = true;
        foreach (var part in (Image[])[_leftHalf, _rightHalf, _whole])
        {
            Tweens.Kill(part);
            (part.AnchoredPosition, part.Object.LocalDegreesAboutZ, part.Alpha) = (default, 0, 1);
            part.Object.LocalScale = Vector3.One;
        }
        _leftHalf.Object.IsActive = _rightHalf.Object.IsActive = false;
        _whole.Picture =
            entry.Type == WorldAttackLogEntryTypes.Attack
                ? Icons.Shield
                : WorldActivityLogEntryView.GetIcon(entry);
        _whole.SetSize(
            entry.Type == WorldAttackLogEntryTypes.Takeover ? FlagSize : new Vector2(ShieldSize)
        );
        Alpha = 0;
        _ = this.FadeTo(1, FadeSeconds);
        await _whole.PopIn();
    }

    public void PlayShieldBreakAnimation()
    {
        Feedback.Play(HapticGroups.Impact);
        Feedback.Play("FlagHit");
        _whole.Object.IsActive = false;
        foreach (var (half, aside) in new[] { (_leftHalf, -1), (_rightHalf, 1) })
        {
            half.Object.IsActive = true;
            half.GlideTo(FallAside * new Vector2(aside, 1), FallSeconds).Ease(Ease.InQuad);
            Tweens
                .FromTo(0, -aside * 35, FallSeconds, angle =>
                    half.Object.LocalDegreesAboutZ = angle
                )
                .WithTarget(half)
                .On(TimeSource.Unscaled);
            half.FadeTo(0, FallSeconds).Ease(Ease.InQuad);
        }
    }

    public void PlayAttackBlockedAnimation()
    {
        Feedback.Play(HapticGroups.Impact);
        Feedback.Play("Coin_Counter");
        _whole.PunchScale(-0.2f, HitSeconds).On(TimeSource.Unscaled);
        _whole.Shine(Icons.GoldenShield);
    }

    public void PlayFlagLostAnimation()
    {
        Feedback.Play("FlagSwoosh");
        _whole.GlideTo(new(0, FallAside.Y), FallSeconds).Ease(Ease.InBack);
        _whole.FadeTo(0, FallSeconds).Ease(Ease.InQuad);
    }

    public async Task FadeOut()
    {
        await this.FadeTo(0, FadeSeconds);
        Object.IsActive = false;
    }

    static Picture GetHalfShieldPicture(bool isLeft) =>
        Picture.GetOrMake(
            $"Half a shield {isLeft}",
            100,
            100,
            drawing =>
            {
                const float side = 60;
                Vector2[] crack =
                [
                    new(50, -8),
                    new(60, 22),
                    new(42, 44),
                    new(58, 62),
                    new(48, 108),
                ];
                var outer = isLeft ? -side : 100 + side;
                drawing.DrawInside(Shape.Polygon([.. crack, new(outer, 108), new(outer, -8)]), () =>
                    Icons.DrawShield(drawing)
                );
            },
            overhang: 8
        );
}

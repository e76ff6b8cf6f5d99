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
    const float FallHeight = 110;

    /// <summary>Not higher than a row, because the log may have only one.</summary>
    const float ShieldSize = 124;
    static readonly Vector2 FlagSize = new(168, 112);

    readonly Image _picture;

    public SkippableAttackAnimation(UiKit kit)
        : base("Anywhere")
    {
        this.AddBackground(ControlPictures.RoundedBox(Colour.White.WithAlpha(0.9f), 30));
        Add(_picture = kit.Icon(Icons.Shield, ShieldSize).On(Middle));
        Object.IsActive = false;
    }

    /// <summary>Shows what the opponent attacks: a shield, or the flag of a country.</summary>
    public async Task FadeIn(WorldV3AttackLogEntryModel entry)
    {
        Object.IsActive = true;
        Tweens.Kill(_picture);
        _picture.AnchoredPosition = default;
        _picture.Alpha = 1;
        var isShield = entry.Type == WorldAttackLogEntryTypes.Attack;
        _picture.Picture = isShield ? Icons.Shield : WorldActivityLogEntryView.GetIcon(entry);
        _picture.SetSize(
            entry.Type == WorldAttackLogEntryTypes.Takeover ? FlagSize : new Vector2(ShieldSize)
        );
        Alpha = 0;
        _ = this.FadeTo(1, FadeSeconds);
        await _picture.PopIn();
    }

    public void PlayShieldBreakAnimation()
    {
        Feedback.Play(HapticGroups.Impact);
        Feedback.Play("FlagHit");
        _picture.Picture = Icons.LostShield;
        _picture.PunchScale(0.3f, HitSeconds).On(TimeSource.Unscaled);
    }

    public void PlayAttackBlockedAnimation()
    {
        Feedback.Play(HapticGroups.Impact);
        Feedback.Play("Coin_Counter");
        _picture.PunchScale(-0.2f, HitSeconds).On(TimeSource.Unscaled);
        _picture.Shine(Icons.GoldenShield);
    }

    public void PlayFlagLostAnimation()
    {
        Feedback.Play("FlagSwoosh");
        _picture.GlideTo(new(0, -FallHeight), FallSeconds).Ease(Ease.InBack);
        _picture.FadeTo(0, FallSeconds).Ease(Ease.InQuad);
    }

    public async Task FadeOut()
    {
        await this.FadeTo(0, FadeSeconds);
        Object.IsActive = false;
    }
}

using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Presentation;

namespace Tolva2.BattleRoyale;

/// <summary>Shows a health bar instead of the player's name while the player's character burns in the lava.</summary>
public sealed class BattleRoyaleHealthBarView : Component
{
    const string BurningSound = "TR_Health";

    /// <summary>How long the character must burn before its escape from the lava plays a sound.</summary>
    const float SecondsToRelief = 1;

    CharacterHealthbarView? _bar;
    float _shownAt;

    public required PlayerBase Player { get; init; }

    public required BattleRoyaleHealthModel HealthModel { get; init; }

    protected override void OnUpdate()
    {
        if (HealthModel.IsBurning && _bar is null)
            Show();
        else if (!HealthModel.IsBurning && _bar is not null)
            Hide();
        _bar?.HealthFraction = HealthModel.HealthFraction;
    }

    protected override void OnDisabled()
    {
        if (_bar is not null)
            Hide();
    }

    void Show()
    {
        if (Player.UIContainer is not { } tag)
            return;
        _bar = CharacterHealthbarView.Template.Instantiate<CharacterHealthbarView>(tag.Object);
        _bar.Show(Player);
        tag.Get<NameLabel>()?.Enabled = false;
        _shownAt = Clock.UnscaledTime;
        Feedback.Play(BurningSound);
    }

    void Hide()
    {
        _bar.AliveOrNull()?.Object.Destroy();
        _bar = null;
        Player.UIContainer?.Get<NameLabel>()?.Enabled = true;
        Feedback.Stop(BurningSound);
        if (!Player.IsDead && Clock.UnscaledTime - _shownAt >= SecondsToRelief)
            Feedback.Play("TR_Health_Out");
    }
}

using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.JourneyUi;

/// <summary>Button that opens the world league's leaderboard. It shows the player's rank and the number of new attacks.</summary>
public sealed class WorldLeagueLeaderboardButtonView : Element
{
    public const float ButtonSize = 190;
    const float PulseScale = 0.25f;
    const float PulseSeconds = 0.3f;

    readonly Label _position;
    readonly Element _badge;

    public WorldLeagueLeaderboardButtonView(UiKit kit)
        : base("League")
    {
        SetSize(new(ButtonSize));
        var button = new RaisedButton("Leaderboard", new(ButtonSize), Palette.Gold, () =>
            Safely.Raise(Click)
        );
        button.ContentPanel.IsHorizontal = false;
        button.ContentPanel.Spacing = -8;
        var style = TextStyles.On(Palette.Gold, 52) with { Wraps = false };
        _position = kit.PlainText("", style, ButtonSize - 30);
        button.With(kit.Icon(Icons.Crown, ButtonSize * 0.55f));
        button.With(_position);
        Add(button);
        _badge = kit.Badge(this, "");
        _badge.Object.IsActive = false;
    }

    public event Action? Click;

    public void SetEnabled(bool isEnabled, bool instantly)
    {
        if (instantly)
        {
            Tweens.Kill(this);
            Object.IsActive = isEnabled;
            Object.LocalScale = Vector3.One;
        }
        else if (isEnabled)
            this.PopIn();
        else
            this.ShrinkAndHide();
    }

    /// <summary>Shows how many attacks the player has not seen yet. 0 hides the badge.</summary>
    public void SetBadgeCount(int count)
    {
        _badge.Object.GetInChildren<Label>(includeInactive: true)!.Text = FormatAttackCount(count);
        _badge.Object.IsActive = count > 0;
        if (count > 1)
            _ = _badge.PunchScale(PulseScale, PulseSeconds).On(TimeSource.Unscaled);
    }

    /// <summary>Shows the player's rank.</summary>
    /// <param name="rank">The player's rank, where 0 is the first place.</param>
    public void SetPosition(int rank)
    {
        LocalizationParametersController.SetParameter("RANK", $"{rank + 1}");
        _position.Text = LocalizationManager.GetTranslation(
            rank < 3 ? $"LeagueRank_{rank + 1}" : "LeagueRank"
        );
    }

    internal static string FormatAttackCount(int attackCount) =>
        attackCount > 99 ? "99+" : $"{attackCount}";
}

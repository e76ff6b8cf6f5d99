using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>What the player must do to unlock a skin that is not for sale, and how much of it is done.</summary>
/// <param name="Goal">Progress that unlocks the skin, or 0 if the progress cannot be counted.</param>
public sealed record SkinUnlockRequirement(string Description, int Progress = 0, int Goal = 0)
{
    readonly string _count = string.Create(Localization.NumberFormat, $"{Progress:N0}/{Goal:N0}");

    public bool HasGoal => Goal > 0;

    public bool IsMet => HasGoal && Progress >= Goal;

    public void ShowProgress(ProgressBar bar)
    {
        bar.SetFillFraction(HasGoal ? Progress / (float)Goal : 0);
        bar.Label.Text = _count;
    }
}

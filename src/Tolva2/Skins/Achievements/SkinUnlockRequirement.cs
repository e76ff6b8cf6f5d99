using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>What a player does to earn a skin that nobody sells, and how much of it is done.</summary>
/// <param name="Goal">0 where nothing can be counted.</param>
public sealed record SkinUnlockRequirement(string Description, int Progress = 0, int Goal = 0)
{
    /// <summary>One sees that something was done already.</summary>
    const float MinFillFraction = 0.08f;

    readonly string _count = string.Create(Localization.NumberFormat, $"{Progress:N0}/{Goal:N0}");

    public bool HasGoal => Goal > 0;

    public bool IsMet => HasGoal && Progress >= Goal;

    public void ShowProgress(ProgressBar bar)
    {
        bar.SetFillFraction(Progress > 0 ? Math.Max(MinFillFraction, Progress / (float)Goal) : 0);
        bar.Label.Text = _count;
    }
}

using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>What a player does to earn a skin that nobody sells, and how much of it is done.</summary>
/// <param name="Goal">0 where nothing can be counted.</param>
public sealed record SkinDeed(string Description, int Done = 0, int Goal = 0)
{
    /// <summary>One sees that something was done already.</summary>
    const float LeastShare = 0.08f;

    readonly string _count = string.Create(Localization.NumberFormat, $"{Done:N0}/{Goal:N0}");

    public bool IsCounted => Goal > 0;

    public bool IsDone => IsCounted && Done >= Goal;

    public void ShowOn(ProgressBar bar)
    {
        bar.SetFillFraction(Done > 0 ? Math.Max(LeastShare, Done / (float)Goal) : 0);
        bar.Label.Text = _count;
    }
}

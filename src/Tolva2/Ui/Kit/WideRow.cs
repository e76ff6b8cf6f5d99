namespace Tolva2.Ui;

/// <summary>A column whose elements are side by side while the window is wide.</summary>
sealed class WideRow : StackPanel
{
    /// <summary>Space between elements that are side by side.</summary>
    const float ColumnSpacing = 60;

    /// <summary>Space between elements that are below each other.</summary>
    const float RowSpacing = 24;

    internal WideRow()
        : base("WideRow") => (ChildAlignment, FollowsTextDirection) = (new(0.5f, 1), true);

    protected override void OnLayout()
    {
        IsHorizontal = PopupCard.IsWindowWide;
        Spacing = IsHorizontal ? ColumnSpacing : RowSpacing;
        base.OnLayout();
    }
}

namespace Tolva2.Ui;

/// <summary>A column whose elements are side by side while the window is wide.</summary>
sealed class WideRow : StackPanel
{
    const float ColumnSpacing = 24;
    const float RowSpacing = 60;

    internal WideRow()
        : base("WideRow") => (ChildAlignment, FollowsTextDirection) = (new(0.5f, 1), true);

    protected override void OnLayout()
    {
        IsHorizontal = PopupCard.IsWindowWide;
        Spacing = IsHorizontal ? RowSpacing : ColumnSpacing;
        base.OnLayout();
    }
}

using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The rows of a leaderboard in the HUD, on a dark plate that is as high as the rows in use.</summary>
public sealed class GameplayLeaderboardRows : StackPanel, IHasPlate
{
    public const int Count = 4;

    /// <summary>Width of the dark lines between the rows.</summary>
    const float LineWidth = 3;
    const float EdgeWidth = ControlPictures.HudRimWidth + LineWidth;

    /// <summary>
    /// How much faster the dark plate vanishes than the colours of the rows, which would look muddy with the plate behind them.
    /// </summary>
    const float PlateFadeFactor = 5;

    readonly GameplayLeaderboardRowView[] _rows = new GameplayLeaderboardRowView[Count];
    readonly Image _plate;
    readonly Image _rim;

    public GameplayLeaderboardRows(UiKit kit)
        : base("Rows")
    {
        (Spacing, Padding) = (LineWidth, EdgeWidth);
        const float cornerRadius = GameplayLeaderboardRowView.RowHeight / 2 + EdgeWidth;
        _plate = this.AddBackground(ControlPictures.HudPlate(cornerRadius));
        _rim = this.AddBackground(ControlPictures.HudRim(cornerRadius, LineWidth));
        for (var i = 0; i < Count; i++)
            Add(_rows[i] = new GameplayLeaderboardRowView(kit));
    }

    /// <summary>Size of the plate with all rows.</summary>
    public static Vector2 FullSize =>
        new(
            GameplayLeaderboardRowView.RowWidth + 2 * EdgeWidth,
            Count * (GameplayLeaderboardRowView.RowHeight + LineWidth) - LineWidth + 2 * EdgeWidth
        );

    public GameplayLeaderboardRowView this[int index] => _rows[index];

    /// <summary>Opacity of the dark plate and of the colours of all rows.</summary>
    public float PlateAlpha
    {
        get;
        set
        {
            field = value;
            UpdatePlate();
            foreach (var row in _rows)
                row.BackgroundAlpha = value;
        }
    } = 1;

    protected override void OnLayout()
    {
        base.OnLayout();
        UpdatePlate();
    }

    /// <summary>Hides the plate if no row is in use.</summary>
    void UpdatePlate()
    {
        var isInUse = Size.Y > 2 * EdgeWidth;
        var plateAlpha = Math.Max(0, 1 - (1 - PlateAlpha) * PlateFadeFactor);
        (_plate.Alpha, _rim.Alpha) = isInUse ? (plateAlpha, 1) : (0, 0);
    }
}

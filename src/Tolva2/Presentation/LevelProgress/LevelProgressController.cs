using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Owns the progress bar for the player's share of the arena, which is used during a match and after it.</summary>
public sealed class LevelProgressController : UnclippedCanvasElement, IService
{
    readonly LevelProgressView _levelProgressView;

    public LevelProgressController(UiKit kit)
        : base("Level Progress")
    {
        this.At(LevelProgressView.MiddleInMatch)
            .ScaleInWideWindow(WideWindowScaler.MaxScaleInMatch);
        Add(_levelProgressView = new LevelProgressView(kit));
    }

    /// <summary>Bar that is used instead of the plain one, for example a bar with prizes. Null to use the plain one.</summary>
    public ILevelProgressView? ReplacementView
    {
        get;
        set
        {
            field = value;
            _levelProgressView.Hide(instantly: true);
        }
    }

    public ILevelProgressView View => ReplacementView ?? _levelProgressView;

    public void Show(bool instantly) => View.Show(instantly);

    public void Hide(bool instantly) => View.Hide(instantly);
}

using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Keeps the bar of the painted share, which the match and the screens after it use in turn.</summary>
public sealed class LevelProgressController : UnclippedCanvasElement, IService
{
    LevelProgressView _levelProgressView = null!;

    /// <summary>A bar with more on it, which is used instead of the plain one as soon as it is there.</summary>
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

    public static LevelProgressController Make(UiKit kit, SceneObject parent)
    {
        var controller = New<LevelProgressController>("Level Progress", parent);
        controller
            .At(LevelProgressView.MiddleInMatch)
            .ScaleInWideWindow(WideWindowScaler.MaxScaleInMatch);
        controller.Add(
            controller._levelProgressView = LevelProgressView.Make<LevelProgressView>(kit)
        );
        return controller;
    }

    public void Show(bool instantly) => View.Show(instantly);

    public void Hide(bool instantly) => View.Hide(instantly);
}

using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.XPRoad;

/// <summary>List of all steps on the experience road, from top to bottom. A golden line shows the player's progress.</summary>
public sealed class XPRoadProgressView : ScrollView
{
    const float LineWidth = 46;

    readonly List<XPRoadStepView> _steps = [];
    readonly Image _line;

    /// <summary>Crown at the end of the line, which appears when the player has reached the last step.</summary>
    readonly Image _crown;

    public XPRoadProgressView(UiKit kit, XPRoadModel model, float width)
        : base("Road")
    {
        var road = new Element("Steps");
        road.SetSize(new(width, model.Steps.Count * XPRoadStepView.StepHeight));
        AddLine(Palette.Ink.WithAlpha(0.35f)).Height = road.Height - XPRoadStepView.StepHeight;
        _line = AddLine(Palette.Gold);
        _crown = road.Add(kit.Icon(Icons.Crown, 150));
        _crown.On(Vector2.Zero, XPRoadStepView.RoadX, XPRoadStepView.StepHeight / 2);
        foreach (var step in model.Steps)
        {
            var stepView = new XPRoadStepView(kit, step, width);
            _steps.Add(stepView);
            road.Add(stepView.At(Top, y: -step.Index * XPRoadStepView.StepHeight));
        }
        SetContent(road.FollowTextDirection());
        kit.ScrollBar(this);

        Image AddLine(Colour colour)
        {
            var line = new Image("Line") { Picture = ControlPictures.Pill(colour, LineWidth) };
            line.SetSize(new(LineWidth));
            // It begins at the middle of the first badge.
            return road.Add(
                line.At(
                    TopLeft,
                    XPRoadStepView.RoadX - LineWidth / 2,
                    -XPRoadStepView.StepHeight / 2
                )
            );
        }
    }

    public void SetData(XPRoadModel model, XPRoadStepModel current)
    {
        var isFinished = _crown.Object.IsActive = current == model.LastStep;
        Content!.Height = (_steps.Count + (isFinished ? 1 : 0)) * XPRoadStepView.StepHeight;
        foreach (var step in _steps)
            step.SetData(model, current);
    }

    /// <summary>Sets the length of the golden line, from 0 to 1. At the last step, it always reaches the crown.</summary>
    public void SetProgress(float progress) =>
        _line.Height =
            (_crown.Object.IsActive ? 1 : progress) * _steps.Count * XPRoadStepView.StepHeight;

    public XPRoadStepView GetRewardStepView(int index) => _steps[index];
}

using Tolva2.Audio;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.XPRoad;

/// <summary>List of all steps on the experience road, from top to bottom. A golden line shows the player's progress.</summary>
public sealed class XPRoadProgressView : ScrollView
{
    const float LineWidth = 46;
    const float Margin = 30;

    /// <summary>Space beside the steps for the frame of the current step and, with some distance, the scroll bar.</summary>
    const float SidePadding = 46;

    readonly List<XPRoadStepView> _steps = [];

    /// <summary>Length of the whole line, from the first badge to the last one or, if it is visible, to the cup.</summary>
    float _lineLength;
    readonly Image _ground;
    readonly Image _line;
    readonly Element _road;
    readonly Element _finish;

    public XPRoadProgressView(UiKit kit, XPRoadModel model, Vector2 size)
        : base("Road")
    {
        SetSize(size + new Vector2(2 * SidePadding, 0));
        _road = new Element("Steps");
        _ground = AddRoadLine(Palette.Ink.WithAlpha(0.35f));
        _line = AddRoadLine(Palette.Gold);
        foreach (var step in model.Steps)
        {
            var stepView = new XPRoadStepView(kit, step, size.X);
            _steps.Add(stepView);
            _road.Add(stepView.At(Top, y: -Margin - step.Index * XPRoadStepView.StepHeight));
        }
        _road.Add(_finish = new XPRoadFinishView(kit, size.X).At(Bottom, y: Margin));
        SetContent(_road.FollowTextDirection());
        kit.ScrollBar(this);
    }

    public void SetData(XPRoadModel model, XPRoadStepModel current)
    {
        SetFinishVisible(current == model.LastStep);
        foreach (var step in _steps)
            step.SetData(model, current);
    }

    /// <summary>Sets the length of the golden line, from 0 to 1. At the last step, it always reaches the cup.</summary>
    public void SetProgress(float progress)
    {
        var length = _finish.Object.IsActive
            ? _lineLength
            : progress * _steps.Count * XPRoadStepView.StepHeight;
        _line.SetSize(new(LineWidth, Math.Clamp(length, LineWidth, _lineLength)));
    }

    public XPRoadStepView GetRewardStepView(int index) => _steps[index];

    /// <summary>Scrolls to the cup at the end of the road and throws confetti.</summary>
    public async Task CelebrateRoadCompletion(float scrollSeconds)
    {
        await CentreOn(_finish, scrollSeconds);
        _finish.ThrowConfetti();
        Feedback.Play("ConfettiBig");
    }

    /// <summary>Shows or hides the cup behind the last step, and adapts the length of the road.</summary>
    void SetFinishVisible(bool isVisible)
    {
        var steps = _steps.Count * XPRoadStepView.StepHeight;
        _finish.Object.IsActive = isVisible;
        _road.SetSize(new(Width, steps + 2 * Margin + (isVisible ? _finish.Height : 0)));
        _lineLength = steps + LineWidth - (isVisible ? 0 : XPRoadStepView.StepHeight);
        _ground.SetSize(new(LineWidth, _lineLength));
    }

    /// <summary>Adds a vertical line that runs behind the badges.</summary>
    Image AddRoadLine(Colour colour)
    {
        var line = new Image("Line");
        line.Picture = ControlPictures.Pill(colour, LineWidth);
        _road.Add(line);
        line.AnchorToParent(
            new(0, 1),
            new(SidePadding + XPRoadStepView.RoadX - LineWidth / 2, -Margin - 60)
        );
        return line;
    }
}

using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.XPRoad;

/// <summary>The whole road, from the first step at the top to the last one, with a line that grows along it.</summary>
public sealed class XPRoadProgressView : ScrollView
{
    const float LineWidth = 46;
    const float Margin = 30;

    readonly List<XPRoadStepView> _steps = [];

    /// <summary>From the first badge to the last.</summary>
    float _length;
    Image _line = null!;
    Element _road = null!;

    public static XPRoadProgressView Make(Kit kit, XPRoadModel model, Vector2 size)
    {
        var view = New<XPRoadProgressView>("Road");
        view.SetSize(size);
        view._road = New<Element>("Steps");
        view._road.SetSize(new(size.X, model.Steps.Count * XPRoadStepView.StepHeight + 2 * Margin));
        view._length = (model.Steps.Count - 1) * XPRoadStepView.StepHeight + LineWidth;
        view.AddLine(Palette.Ink.WithAlpha(0.35f)).SetSize(new(LineWidth, view._length));
        view._line = view.AddLine(Palette.Gold);
        foreach (var step in model.Steps)
        {
            var stepView = XPRoadStepView.Make(kit, step, size.X);
            view._steps.Add(stepView);
            view._road.Add(stepView.At(Top, y: -Margin - step.Index * XPRoadStepView.StepHeight));
        }
        view.SetContent(view._road.InReadingOrder());
        kit.ScrollBar(view);
        return view;
    }

    public void SetData(XPRoadModel model, XPRoadStepModel current)
    {
        foreach (var step in _steps)
            step.SetData(model, current);
    }

    /// <summary>From 0 at the first badge to 1.</summary>
    public void SetProgress(float progress)
    {
        var way = progress * _steps.Count * XPRoadStepView.StepHeight;
        _line.SetSize(new(LineWidth, Math.Clamp(way, LineWidth, _length)));
    }

    public XPRoadStepView GetRewardStepView(int index) => _steps[index];

    /// <summary>It runs behind the badges.</summary>
    Image AddLine(Colour colour)
    {
        var line = New<Image>("Line");
        line.Picture = Surface.Pill(colour, LineWidth);
        _road.Add(line);
        line.Place(new(0, 1), new(XPRoadStepView.RoadX - LineWidth / 2, -Margin - 60));
        return line;
    }
}

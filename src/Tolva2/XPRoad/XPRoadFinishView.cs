using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.XPRoad;

/// <summary>The golden cup at the end of the experience road, for players who have reached the last step.</summary>
public sealed class XPRoadFinishView : Element
{
    const float FinishHeight = 300;
    const float CupSize = 280;
    const float PlateHeight = 190;
    const float CornerRadius = 56;

    public XPRoadFinishView(UiKit kit, float width)
        : base("Finish")
    {
        SetSize(new(width, FinishHeight));
        var plate = kit.Icon(ControlPictures.Panel(Palette.Gold, CornerRadius), PlateHeight);
        Add(plate);
        var margin = (FinishHeight - PlateHeight) / 2;
        plate.FillParent(new(XPRoadStepView.RoadX, margin, 0, margin));
        var textWidth = width - CupSize - 100;
        Add(
            kit.Text("HighestRank", TextStyles.On(Palette.Gold, 72), textWidth, 110)
                .On(new(1, 0.5f), -textWidth / 2 - 40, 6)
        );
        Add(kit.Icon(TrophyPicture, CupSize).On(new(0, 0.5f), XPRoadStepView.RoadX + 46));
        this.FollowTextDirection();
    }

    static Picture TrophyPicture => Picture.GetOrMake("Cup", 100, 100, drawing =>
        {
            Colour dark = "#B26A00";
            var handles = Shape.Parse("M 28 24 C 4 20 6 50 34 52 M 72 24 C 96 20 94 50 66 52");
            drawing.Stroke(handles, dark, 13);
            drawing.Stroke(handles, Palette.Gold, 6);
            var foot = Shape.Box(30, 80, 40, 12, 5);
            var cup = Shape
                .Parse(
                    "M 22 12 H 78 C 80 42 70 58 56 62 L 58 82 H 42 L 44 62 C 30 58 20 42 22 12 Z"
                )
                .With(foot);
            drawing.Stroke(cup, dark, 8);
            drawing.Fill(cup.Transformed(0, 3), dark);
            drawing.Fill(cup, Palette.Gold.Lighter(0.45f), Palette.Gold);
            drawing.Fill(Shape.Ellipse(50, 13, 28, 5), dark.Lighter(0.15f));
            drawing.Fill(Shape.Star(50, 36, 15, 7, 5), Colour.White);
            drawing.Stroke(
                Shape.Parse("M 30 22 C 30 34 32 42 37 48"),
                Colour.White.WithAlpha(0.6f),
                4
            );
        });
}

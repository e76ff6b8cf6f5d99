using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>What is solid of a figure, in the pose that the figure gives it.</summary>
sealed class FigureBody(Figure figure) : Visual
{
    public override Bounds Bounds => Bounds.Around(Position.XY(), 2);

    protected override void Draw(DrawList list)
    {
        var pose = figure.Pose * Object.ToWorldMatrix;
        list.Use(SkinSculpture.Clay);
        if (figure.PedestalColour is { } pedestal)
            list.Add(Pedestal.Mesh, figure.Ground * Object.ToWorldMatrix, pedestal);
        if (figure.Sculpture is { } sculpture)
            sculpture.AddTo(list, pose, figure.Colour, figure.Look);
        else
            list.Add(SkinSculpture.Cube, pose, figure.Colour);
    }
}

namespace Tolva2.Skins;

/// <summary>What is solid of a figure, in the pose that the figure gives it.</summary>
sealed class FigureBody(Figure figure) : Visual
{
    public override Bounds Bounds => Bounds.Around(Position.XY(), 2);

    /// <summary>How much of its colours is lost in white.</summary>
    internal void SetFlash(float share) => Overrides.Set("flash", share);

    protected override void Draw(DrawList list)
    {
        var pose = figure.Pose * Object.ToWorldMatrix;
        if (figure.PedestalColour is { } pedestal)
        {
            list.Use(SkinSculpture.Stone);
            list.Add(Pedestal.Mesh, figure.PoseOfPedestal * Object.ToWorldMatrix, pedestal);
        }
        SkinSculpture.AddTo(
            list,
            figure.Sculpture,
            pose,
            figure.Colour,
            figure.RimColour,
            figure.Look,
            figure.Crown
        );
    }
}

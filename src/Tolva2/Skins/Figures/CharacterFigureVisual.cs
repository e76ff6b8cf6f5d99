namespace Tolva2.Skins;

/// <summary>What is solid of a figure, in the pose that the figure gives it.</summary>
sealed class CharacterFigureVisual(CharacterFigure figure) : Visual
{
    public override Bounds Bounds => Bounds.Around(Position.XY(), 2);

    /// <summary>How much of its colours is lost in white.</summary>
    internal void SetFlash(float strength) => MaterialOverrides.Set("flash", strength);

    protected override void Draw(DrawList list)
    {
        var pose = figure.Pose * Object.ToWorldMatrix;
        if (figure.PedestalColour is { } pedestal)
        {
            list.SetMaterial(SkinMeshes.PropMaterial);
            list.Add(Pedestal.Mesh, figure.PedestalPose * Object.ToWorldMatrix, pedestal);
        }
        SkinMeshes.DrawCharacter(
            list,
            figure.Meshes,
            pose,
            figure.BodyColour,
            figure.OutlineColour,
            figure.PupilOffset,
            figure.Crown
        );
    }
}

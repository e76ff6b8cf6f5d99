namespace Tolva2.Skins;

/// <summary>Draws the 3D model of a <see cref="CharacterFigure"/>, and its pedestal.</summary>
sealed class CharacterFigureVisual(CharacterFigure figure) : Visual
{
    public override Bounds Bounds => Bounds.Around(Position.XY(), 2);

    /// <summary>Mixes the character's colours with white. 0 changes nothing, and 1 makes the character all white.</summary>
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
            figure.Crown,
            figure.CrownHeight
        );
    }
}

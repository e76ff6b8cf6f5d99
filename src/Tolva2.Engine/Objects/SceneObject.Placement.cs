namespace Tolva2.Engine;

/// <summary>
/// Position, rotation and scale of the object. Values relative to the parent are stored, and those in the world are computed.
/// </summary>
public sealed partial class SceneObject
{
    Vector3 _localPosition;
    Quaternion _localRotation = Quaternion.Identity;
    Vector3 _localScale = Vector3.One;
    Matrix4x4 _toWorld = Matrix4x4.Identity;
    Quaternion _rotation = Quaternion.Identity;
    bool _hasMoved;

    /// <summary>
    /// Changes when the object may have moved in the world. Further moves of a parent object count only once
    /// <see cref="ToWorldMatrix"/> has been read.
    /// </summary>
    public int PlacementVersion { get; private set; }

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (_localPosition == value)
                return;
            _localPosition = value;
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (_localRotation == value)
                return;
            _localRotation = value;
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale == value)
                return;
            _localScale = value;
            MarkMoved();
        }
    }

    public Vector3 Position
    {
        get => ToWorldMatrix.Translation;
        set => LocalPosition = Parent is null ? value : Parent.WorldToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            UpdateWorldPlacement();
            return _rotation;
        }
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>Scale in the world along the object's own axes. Not exact if a parent is both rotated and stretched.</summary>
    public Vector3 WorldScale
    {
        get
        {
            ref readonly var m = ref ToWorldMatrix;
            return new(
                new Vector3(m.M11, m.M12, m.M13).Length()
                    * MathF.Sign(_localScale.X == 0 ? 1 : _localScale.X),
                new Vector3(m.M21, m.M22, m.M23).Length()
                    * MathF.Sign(_localScale.Y == 0 ? 1 : _localScale.Y),
                new Vector3(m.M31, m.M32, m.M33).Length()
                    * MathF.Sign(_localScale.Z == 0 ? 1 : _localScale.Z)
            );
        }
    }

    /// <summary>Rotation around the z axis relative to the parent, in degrees counter-clockwise.</summary>
    public float LocalDegreesAboutZ
    {
        get => Maths.GetDegreesAboutZ(_localRotation);
        set => LocalRotation = Maths.RotationAboutZ(value);
    }

    public float DegreesAboutZ
    {
        get => Maths.GetDegreesAboutZ(Rotation);
        set => Rotation = Maths.RotationAboutZ(value);
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public ref readonly Matrix4x4 ToWorldMatrix
    {
        get
        {
            UpdateWorldPlacement();
            return ref _toWorld;
        }
    }

    public Vector3 LocalToWorld(Vector3 localPosition) =>
        Vector3.Transform(localPosition, ToWorldMatrix);

    public Vector3 WorldToLocal(Vector3 worldPosition) =>
        Matrix4x4.Invert(ToWorldMatrix, out var toLocal)
            ? Vector3.Transform(worldPosition, toLocal)
            : Vector3.Zero;

    void PlaceInWorld(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        Position = position;
        Rotation = rotation;
        var above = Parent?.WorldScale ?? Vector3.One;
        LocalScale = new(
            GetLocalScale(scale.X, above.X),
            GetLocalScale(scale.Y, above.Y),
            GetLocalScale(scale.Z, above.Z)
        );

        static float GetLocalScale(float worldScale, float parentScale) =>
            parentScale == 0 ? worldScale : worldScale / parentScale;
    }

    void MarkMoved()
    {
        PlacementVersion++;
        if (_hasMoved)
            return;
        _hasMoved = true;
        foreach (var child in _children)
            child.MarkMoved();
    }

    void UpdateWorldPlacement()
    {
        if (!_hasMoved)
            return;
        _hasMoved = false;
        _toWorld =
            Matrix4x4.CreateScale(_localScale)
            * Matrix4x4.CreateFromQuaternion(_localRotation)
            * Matrix4x4.CreateTranslation(_localPosition);
        _rotation = _localRotation;
        if (Parent is null)
            return;
        _toWorld *= Parent.ToWorldMatrix;
        _rotation = Parent.Rotation * _localRotation;
    }
}

using System.Numerics;

namespace CoachHop.Engine;

// The position, rotation and scale of an object. In the world, x goes to the right, y up from the floor and z along the floor, away from
// the viewer. In the interface, x and y are canvas units, and y goes up. Angles are in degrees and may exceed 360: x tips an object
// away from the viewer, y turns it clockwise as seen from above, and z rolls it counter-clockwise on the screen.
public sealed partial class SceneObject
{
    Vector3 localPosition, localAngles, localScale = Vector3.One;
    Matrix4x4 matrix, inverse;
    bool isMatrixValid, isInverseValid;

    /// <summary>
    /// The rectangle of an interface element, which is positioned relative to that of its parent. Null for other objects.
    /// </summary>
    public Box? Box { get; internal set; }

    /// <summary>The component that arranges the children, if there is one.</summary>
    internal Layout? Layout { get; set; }

    public Vector3 LocalPosition
    {
        get => Box == null ? localPosition : Box.LocalPosition(localPosition.Z);
        set
        {
            if (!IsAlive)
                return;
            localPosition = value;
            Box?.TakeLocalPosition(value);
            InvalidateMatrices();
        }
    }

    public Vector3 LocalAngles
    {
        get => localAngles;
        set
        {
            if (!IsAlive)
                return;
            localAngles = value;
            InvalidateMatrices();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (!IsAlive)
                return;
            localScale = value;
            InvalidateMatrices();
        }
    }

    public Quaternion LocalRotation
    {
        get => ToRotation(localAngles);
        set => LocalAngles = ToAngles(value);
    }

    public Vector3 Position
    {
        get => Matrix.Translation;
        set => LocalPosition = Parent == null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent == null ? LocalRotation : Quaternion.Normalize(Parent.Rotation * LocalRotation);
        set => LocalRotation = Parent == null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>The object's rotation in the world, in degrees.</summary>
    public Vector3 Angles
    {
        get => Parent == null ? localAngles : ToAngles(Rotation);
        set
        {
            if (Parent == null)
                LocalAngles = value;
            else
                Rotation = ToRotation(value);
        }
    }

    /// <summary>
    /// The object's scale in the world. It isn't exact if the object is turned and an object above it in the tree is stretched unevenly.
    /// </summary>
    public Vector3 WorldScale
    {
        get => Parent == null ? localScale : Parent.WorldScale * localScale;
        private set
        {
            var above = Parent?.WorldScale ?? Vector3.One;
            LocalScale = new(Divide(value.X, above.X), Divide(value.Y, above.Y), Divide(value.Z, above.Z));
        }
    }

    /// <summary>The matrix that converts from the object's own space to the world's.</summary>
    public Matrix4x4 Matrix
    {
        get
        {
            if (isMatrixValid)
                return matrix;
            matrix = Matrix4x4.CreateScale(localScale);
            if (localAngles != Vector3.Zero)
                matrix *= Matrix4x4.CreateFromQuaternion(LocalRotation);
            matrix.Translation = LocalPosition;
            if (Parent != null)
                matrix *= Parent.Matrix;
            isMatrixValid = true;
            return matrix;
        }
    }

    /// <summary>
    /// The matrix that converts from the world's space to the object's own. An object that is scaled to zero along an axis has no such
    /// matrix and gets the identity.
    /// </summary>
    public Matrix4x4 Inverse
    {
        get
        {
            if (isInverseValid)
                return inverse;
            if (!Matrix4x4.Invert(Matrix, out inverse))
                inverse = Matrix4x4.Identity;
            isInverseValid = true;
            return inverse;
        }
    }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, Matrix);
    public Vector3 ToLocal(Vector3 world) => Vector3.Transform(world, Inverse);

    /// <summary>
    /// Marks the matrices of this object and of everything below it as outdated. This stops at an object that is already marked, since
    /// everything below that is marked as well.
    /// </summary>
    internal void InvalidateMatrices()
    {
        if (!isMatrixValid)
            return;
        isMatrixValid = isInverseValid = false;
        foreach (var child in children)
            child.InvalidateMatrices();
    }

    static float Divide(float a, float b) => b == 0 ? a : a / b;

    static Quaternion ToRotation(Vector3 angles) => angles == Vector3.Zero
        ? Quaternion.Identity
        : Quaternion.CreateFromYawPitchRoll(
            float.DegreesToRadians(angles.Y), float.DegreesToRadians(angles.X), float.DegreesToRadians(angles.Z));

    static Vector3 ToAngles(Quaternion q)
    {
        var pitch = MathF.Asin(Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1));
        if (MathF.Abs(pitch) > MathF.PI / 2 - 0.001f)
            return new(float.RadiansToDegrees(pitch), float.RadiansToDegrees(2 * MathF.Atan2(q.Y, q.W)), 0);
        var yaw = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y));
        var roll = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        return new(float.RadiansToDegrees(pitch), float.RadiansToDegrees(yaw), float.RadiansToDegrees(roll));
    }
}

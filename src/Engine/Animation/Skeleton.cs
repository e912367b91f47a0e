using Mirevo.Engine.Drawing;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Animation;

/// <summary>
/// The bones of a person in the scene, kept as arrays. In each frame the clips give the pose, the solvers change it,
/// <see cref="Solved"/> tells so, and late updates may still turn single bones before the person is drawn.
/// </summary>
public sealed class Skeleton : Component
{
    private readonly List<PoseSolver> _solvers = [];
    private readonly List<MeshRenderer> _carried = [];
    private readonly Bone[] _bones;
    private readonly Pose _placed;
    private int _placedVersion = -1;

    public Skeleton(SkeletonData data)
    {
        Data = data;
        Animated = new Pose(data.Count);
        Pose = new Pose(data.Count);
        _placed = new Pose(data.Count);
        Animated.CopyFrom(data.Rest);
        Pose.CopyFrom(data.Rest);
        _bones = [.. Enumerable.Range(0, data.Count).Select(index => new Bone(this, index))];
    }

    /// <summary>After the solvers, before the late updates.</summary>
    public event Action? Solved;

    public SkeletonData Data { get; }

    /// <summary>Bones move even while no camera sees the person.</summary>
    public bool MovesUnseen { get; set; }

    /// <summary>Seen in the last frame, or new.</summary>
    internal bool ShouldMove
    {
        get
        {
            if (MovesUnseen || Version == 0)
                return true;
            foreach (var mesh in _carried)
            {
                if (mesh.IsVisible)
                    return true;
            }
            return false;
        }
    }

    /// <summary>Counts the changes of the pose.</summary>
    public int Version { get; private set; }

    public Bone this[string name] =>
        Find(name) ?? throw new InvalidOperationException($"{Object} has no bone \"{name}\".");

    /// <summary>What the clips gave; the solvers start from it.</summary>
    internal Pose Animated { get; }

    internal Pose Pose { get; }

    /// <summary>The pose in the person's own space.</summary>
    internal Pose Placed
    {
        get
        {
            if (_placedVersion != Version)
                Place();
            return _placed;
        }
    }

    public Bone? Find(string name) => Data.IndexOf(name) is >= 0 and var index ? _bones[index] : null;

    /// <summary>Makes what shows a mesh on these bones.</summary>
    public SkinnedMeshRenderer Carry(Skin skin)
    {
        var renderer = new SkinnedMeshRenderer { Bones = new SkinBinding(this, skin) };
        _carried.RemoveAll(static mesh => !mesh.Exists());
        _carried.Add(renderer);
        return renderer;
    }

    /// <summary>Brings the pose up to date at once instead of later in the frame.</summary>
    public void Solve()
    {
        Pose.CopyFrom(Animated);
        MarkChanged();
        foreach (var solver in _solvers)
            solver.Solve();
        Solved?.Invoke();
    }

    protected override void OnEnable() => World.Phases.InverseKinematics += SolveIfSeen;

    protected override void OnDisable() => World.Phases.InverseKinematics -= SolveIfSeen;

    internal Bone GetBone(int index) => _bones[index];

    internal void MarkChanged() => Version++;

    internal void Add(PoseSolver solver)
    {
        int index = _solvers.FindIndex(other => other.Order > solver.Order);
        _solvers.Insert(index < 0 ? _solvers.Count : index, solver);
    }

    internal void Remove(PoseSolver solver) => _solvers.Remove(solver);

    internal Matrix4x4 GetMatrix(int bone)
    {
        var matrix = Matrix4x4.CreateFromQuaternion(Placed.Rotations[bone]);
        matrix.Translation = Placed.Positions[bone];
        return matrix;
    }

    private void SolveIfSeen()
    {
        if (ShouldMove)
            Solve();
    }

    private void Place()
    {
        var (positions, rotations) = (_placed.Positions, _placed.Rotations);
        for (int i = 0; i < positions.Length; i++)
        {
            int parent = Data.Parents[i];
            positions[i] = Pose.Positions[i];
            rotations[i] = Pose.Rotations[i];
            if (parent < 0)
                continue;
            positions[i] = positions[parent] + Vector3.Transform(positions[i], rotations[parent]);
            rotations[i] = rotations[parent] * rotations[i];
        }
        _placedVersion = Version;
    }
}

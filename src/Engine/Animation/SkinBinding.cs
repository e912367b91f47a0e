using Mirevo.Engine.Drawing;

namespace Mirevo.Engine.Animation;

/// <summary>
/// A skin on a living skeleton: gives the matrices that a skinned mesh is drawn with. Bones are found by name, so a
/// garment fits every skeleton that has the bones it was made for.
/// </summary>
internal sealed class SkinBinding : IBoneSource
{
    private readonly Skeleton _skeleton;
    private readonly Skin _skin;
    private readonly int[] _bones;
    private readonly Matrix4x4[] _matrices;
    private int _version = -1;

    public SkinBinding(Skeleton skeleton, Skin skin)
    {
        _skeleton = skeleton;
        _skin = skin;
        _bones = [.. skin.Bones.Select(name => skeleton[name].Index)];
        _matrices = new Matrix4x4[_bones.Length];
    }

    public ReadOnlySpan<Matrix4x4> Matrices
    {
        get
        {
            if (_version != _skeleton.Version)
                Compute();
            return _matrices;
        }
    }

    private void Compute()
    {
        for (int i = 0; i < _bones.Length; i++)
            _matrices[i] = _skin.InverseBinds[i] * _skeleton.GetMatrix(_bones[i]);
        _version = _skeleton.Version;
    }
}

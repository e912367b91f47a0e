using System.Collections;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Packs;

namespace Mirevo.Avatars.Audience;

/// <content>Whom the view comes near to shows finer meshes, which hang on the same bones.</content>
public sealed partial class LODAvatar
{
    /// <summary>Both models have these.</summary>
    private static readonly string[] _meshes = ["Face", "Head", "Body"];

    private Routine? _refining;
    private SceneObject? _fine;
    private ShapeWeights? _fineFace;

    /// <summary>Where the finer meshes are. Null for who has none.</summary>
    public AssetReference? CloseUp { get; set; }

    /// <summary>They are in memory only until <see cref="HideCloseUp"/>.</summary>
    /// <returns>Ends when they are there.</returns>
    public Routine ShowCloseUp() => _refining is { IsDone: false } ? _refining : _refining = StartRoutine(RefineCR());

    public void HideCloseUp()
    {
        _refining?.Stop();
        if (_fine is null)
            return;
        _fine.Destroy();
        (_fine, _fineFace) = (null, null);
        foreach (string mesh in _meshes)
            Object.GetChild(mesh).ActiveSelf = true;
    }

    private IEnumerator RefineCR()
    {
        if (CloseUp is not { } file || _fine is not null)
            yield break;
        var load = AddressablesManager.Current.LoadModelAsync(file);
        yield return load;
        if (load.GetAwaiter().GetResult() is not { } model)
            yield break;
        _fine = model.InstantiateOn(Object.Get<Skeleton>());
        _fineFace = _fine.GetChild("Face").Get<SkinnedMeshRenderer>().Shapes;
        CopyFace();
        foreach (string mesh in _meshes)
            _fine.GetChild(mesh).ActiveSelf = false;
        foreach (string mesh in _meshes)
        {
            (_fine.GetChild(mesh).ActiveSelf, Object.GetChild(mesh).ActiveSelf) = (true, false);
            yield return null; // Each takes time when it is first seen.
        }
    }

    /// <summary>Both faces have the same shapes.</summary>
    private void CopyFace()
    {
        for (int i = 0; i < _fineFace?.Count; i++)
            _fineFace[i] = _shapes[i];
    }
}

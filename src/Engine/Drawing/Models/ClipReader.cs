using System.Runtime.InteropServices;
using System.Text.Json;
using Mirevo.Engine.Animation;
using SharpGLTF.Schema2;

namespace Mirevo.Engine.Drawing.Models;

/// <summary>
/// Reads the movements of a model's bones. The extras of its skin list them: glTF's own animations would take a hundred
/// objects for each, and most of the time that a person needs to load.
/// </summary>
internal sealed class ClipReader
{
    private readonly PackedRotation[] _turns;
    private readonly Vector3[] _places;
    private readonly Quaternion[] _rest;
    private int _turn;
    private int _place;

    private ClipReader(ModelRoot file, ClipList clips, SkeletonData skeleton)
    {
        var turns = file.LogicalAccessors[clips.Turns];
        var bytes = turns.SourceBufferView.Content.AsSpan(turns.ByteOffset, turns.Count * Marshal.SizeOf<PackedRotation>());
        _turns = MemoryMarshal.Cast<byte, PackedRotation>(bytes).ToArray();
        for (int i = 0; i < _turns.Length; i++)
            _turns[i] = Mirror.Rotation(_turns[i]);
        _places = [.. file.LogicalAccessors[clips.Places].AsVector3Array().Select(Mirror.Point)];
        _rest = skeleton.Rest.Rotations;
    }

    public static Clip[] ReadAll(ModelRoot file, SkeletonData skeleton)
    {
        if (file.LogicalSkins[0].Extras?["clips"]?.Deserialize<ClipList>(JsonSerializerOptions.Web) is not { } clips)
            return [];
        var reader = new ClipReader(file, clips, skeleton);
        return [.. clips.List.Select(reader.Read)];
    }

    private Clip Read(ClipEntry entry)
    {
        var start = _rest.ToArray();
        foreach (byte bone in entry.Held)
            start[bone] = _turns[_turn++].Unpacked;
        var turns = _turns.AsMemory(_turn, entry.Moments * entry.Turning.Length);
        var places = _places[_place..(_place + entry.Moments)];
        _turn += turns.Length;
        _place += entry.Moments;
        return new Clip(start, entry.Turning, turns, places) { Name = entry.Name, Length = entry.Length, Loops = entry.Loops };
    }

    /// <param name="Turns">The accessor with the rotations of all clips: for each its held bones, then its turning ones.</param>
    /// <param name="Places">The accessor with the places of the topmost bone.</param>
    private sealed record ClipList(int Turns, int Places, ClipEntry[] List);

    /// <param name="Moments">How many are stored.</param>
    /// <param name="Held">Bones that keep a rotation of the clip's own.</param>
    /// <param name="Turning">In ascending order. All others rest.</param>
    private sealed record ClipEntry(string Name, float Length, bool Loops, int Moments, byte[] Held, byte[] Turning);
}

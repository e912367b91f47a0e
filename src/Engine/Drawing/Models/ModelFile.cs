using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Mirevo.Engine.Drawing.Models;

/// <summary>Reads GLB files, on any thread.</summary>
public static class ModelFile
{
    /// <summary>A missing or broken file is logged and gives a magenta box.</summary>
    /// <param name="progress">From 0 to 1.</param>
    public static Model Load(string path, IProgress<float>? progress = null)
    {
        try
        {
            return Read(path, progress);
        }
        catch (Exception error) when (error is not OutOfMemoryException) // A damaged file makes its reader throw anything.
        {
            Log.Error("Drawing", $"Model {path} cannot be shown: {error.Message}");
            return StandIn(path);
        }
    }

    /// <summary>Reads off the main thread.</summary>
    public static Task<Model> LoadAsync(string path, IProgress<float>? progress = null) =>
        Task.Run(() => Load(path, progress));

    /// <summary>A file's nodes as it lists them, with "name", "translation" and "extras"; nothing else of it is read.</summary>
    public static IReadOnlyList<JsonNode> ReadNodes(string path)
    {
        using var file = new BinaryReader(File.OpenRead(path));
        file.BaseStream.Position = 12; // Behind the header comes the part in JSON, with its length and kind before it.
        int length = file.ReadInt32();
        file.ReadInt32();
        return [.. JsonNode.Parse(file.ReadBytes(length))?["nodes"]?.AsArray().OfType<JsonNode>() ?? []];
    }

    private static Model Read(string path, IProgress<float>? progress)
    {
        var file = ModelRoot.Load(path, new ReadSettings { Validation = ValidationMode.Skip });
        progress?.Report(0.5f); // Unpacking its parts takes as long again.
        var model = new ModelReader(file).Read(Path.GetFileNameWithoutExtension(path));
        progress?.Report(1);
        return model;
    }

    private static Model StandIn(string path) => new()
    {
        Name = Path.GetFileNameWithoutExtension(path),
        Nodes = [new ModelNode
        {
            Name = "Missing",
            Position = new Vector3(0, 0.25f, 0),
            Mesh = MeshShapes.Box(0.5f, 0.5f, 0.5f),
            Materials = [new Material(Shader.StandIn)],
        }],
        IsStandIn = true,
    };
}

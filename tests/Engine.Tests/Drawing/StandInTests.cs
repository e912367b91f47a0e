using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using SkiaSharp;

namespace Mirevo.Engine.Tests.Drawing;

public sealed class StandInTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Null content writes no file at all, while "" writes an empty one. The last case starts like
    /// a binary glTF file but breaks off inside its JSON.
    /// </summary>
    [Theory]
    [InlineData("missing.glb", null)]
    [InlineData("empty.glb", "")]
    [InlineData("text.glb", "This is no model.")]
    [InlineData("cut.glb", "glTF\u0002\0\0\0\u00ff\0\0\0\u00f0\0\0\0JSON{\"asset\":")]
    public Task AModelThatCannotBeReadIsAMagentaBox(string name, string? content) => Show(name, content, static path =>
    {
        var box = ModelFile.Load(path).Instantiate();
        box.Transform.Position = new Vector3(0, -0.25f, 2);
    });

    /// <summary>Whatever a failing disk has made of it, the room opens.</summary>
    [Fact]
    public void ADamagedModelGivesAModel()
    {
        byte[] whole = File.ReadAllBytes(Directory.GetFiles(ContentFolder.PathOf("rooms/props"), "*.glb").MinBy(static file => new FileInfo(file).Length)!);
        string path = Path.Combine(_folder, "damaged.glb");
        // The fixed seed repeats the same damage in each run, so a failure can be reproduced.
        var random = new Random(1);
        Log.Sink = static _ => { };
        for (int i = 0; i < 60; i++)
        {
            // A fresh copy each round keeps damage from piling up: at most 8 bytes differ from the
            // whole file.
            byte[] damaged = [.. whole];
            // Starting at 12 spares the file header. Even rounds hit any later byte, odd rounds
            // only the first 2000, where the JSON begins.
            for (int k = 0; k < 8; k++)
                damaged[random.Next(12, i % 2 == 0 ? damaged.Length : Math.Min(2000, damaged.Length))] = (byte)random.Next(256);
            File.WriteAllBytes(path, damaged);
            Assert.NotEmpty(ModelFile.Load(path).Nodes);
        }
        Log.Sink = null;
    }

    [Theory]
    [InlineData("missing.png", null)]
    [InlineData("text.png", "This is no picture.")]
    public Task ATextureThatCannotBeReadIsChequered(string name, string? content) => Show(name, content, static path =>
    {
        var quad = Studio.Show(MeshShapes.Quad(8, 8), Vector4.One);
        quad.Transform.Position += new Vector3(0.5f, 0.5f, 0); // Brings the middle of a square before the camera.
        quad.Materials[0].Texture = TextureFile.Load(path);
    });

    [Theory]
    [InlineData("missing.glsl", null)]
    [InlineData("broken.glsl", "void main() { nonsense }")]
    public Task AShaderThatCannotBeUsedIsMagenta(string name, string? content) => Show(name, content, static path =>
        Studio.Show(MeshShapes.Quad(), Vector4.One).Materials = [new Material(Shader.Load(path))]);

    private Task Show(string name, string? content, Action<string> show) => Studio.Run(studio =>
    {
        string path = Path.Combine(_folder, name);
        if (content is not null)
            File.WriteAllText(path, content);
        show(path);
        studio.RunFrame();
        using var picture = studio.Draw();
        // Two frames have run by now, so a problem reported in each frame would fail here.
        Assert.Contains(path, Assert.Single(studio.Lines).Text);
        // The middle of the 200 x 100 picture. The background is blue, so magenta can only come
        // from the object.
        Assert.Equal(SKColors.Magenta, picture.GetPixel(100, 50));
    });
}

/*
 * Checks how ContentPacks loads assets from mounted folders: JSON records with references to each
 * other, plain bytes, models, pictures and sounds. PackFixture supplies the packs, a folder to
 * write into and the log, and the constructor mounts the pack "unit" with two lessons that share
 * one script. A load is started with Packs.Load and may be read once its Completion is done; it
 * then has either an Asset or a Problem. Loads of the same asset share one object until all are
 * released.
 */
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Assets;

namespace Mirevo.Engine.Tests.Packs;

public sealed class AssetTests : IDisposable
{
    private readonly PackFixture _test = new();

    public AssetTests()
    {
        _test.Write("unit/first.json", """{"type": "Lesson", "script": "texts/hello.json", "room": "base:office.glb"}""");
        _test.Write("unit/second.json", """{"type": "Lesson", "script": "texts/hello.json", "room": "own.glb"}""");
        _test.Write("unit/texts/hello.json", """{"type": "LongScript", "lines": ["Hello", "Hello again"]}""");
        // Tests write more files after this and still find them, so mounting does not fix the list
        // of files.
        Packs.Mount("unit", Path.Combine(_test.Authored, "unit"));
    }

    private ContentPacks Packs => _test.Packs;

    public void Dispose() => _test.Dispose();

    [Fact]
    public async Task RecordsShareWhatTheyReferTo()
    {
        var first = (await LoadAsync<Lesson>("first.json")).Asset!;
        var second = (await LoadAsync<Lesson>("second.json")).Asset!;
        // The property asks for a Script, but "type" in the file chooses the derived record.
        Assert.Equal(["Hello", "Hello again"], Assert.IsType<LongScript>(first.Script).Lines);
        Assert.Same(first.Script, second.Script);
        // Asking for the base type must give the same object, not a second copy.
        Assert.Same(first.Script, (await LoadAsync<Script>("texts/hello.json")).Asset);
        Assert.Same(first, (await LoadAsync<Lesson>("first.json")).Asset);
        Assert.Equal(new AssetReference("base", "office.glb"), first.Room);
        // A path without a pack belongs to the pack of the record that names it. The room is only
        // a reference: own.glb was never written, and the lesson loads all the same.
        Assert.Equal(new AssetReference("unit", "own.glb"), second.Room);

        var fresh = Packs.LoadNew<Lesson>(new("unit", "first.json"));
        await fresh.Completion;
        Assert.NotSame(first, fresh.Asset);
        // LoadNew makes only the outer record anew, and what it refers to is still shared.
        Assert.Same(first.Script, fresh.Asset!.Script);
    }

    [Fact]
    public async Task RecordsMayHoldOthersAndReferInACircle()
    {
        // A record written in place needs no "type" and then takes the type of the property.
        _test.Write("unit/a.json", """{"type": "Lesson", "script": {"lines": ["Inside"]}, "next": "b.json"}""");
        _test.Write("unit/b.json", """{"type": "Lesson", "next": "a.json"}""");
        var lesson = (await LoadAsync<Lesson>("a.json")).Asset!;
        Assert.Equal(["Inside"], lesson.Script!.Lines);
        // Each lesson needs the other before it is complete, so loading must not wait in a circle,
        // and must lead back to the very same object.
        Assert.Same(lesson, lesson.Next!.Next);
    }

    /// <summary>
    /// Each case pairs a faulty text with a part of the message it must give. In the first, the
    /// message names the record and then the missing file it refers to.
    /// </summary>
    [Theory]
    [InlineData("""{"type": "Lesson", "script": "texts/gone.json"}""", "unit:bad.json: unit:texts/gone.json: Could not find")]
    [InlineData("""{"type": "Lesson", "script": "first.json"}""", "\"Lesson\" is no kind of Script")]
    [InlineData("""{"type": "Lecture"}""", "\"Lecture\" is no kind of Lesson")]
    [InlineData("""{"type": "Lesson", "script": "../../secret.json"}""", "leads out of its pack")]
    [InlineData("""{"type": "Lesson", "script": "other:hello.json"}""", "other:hello.json: this pack is not here")]
    [InlineData("""{"type": """, "line 1")]
    public async Task AFaultyRecordSaysWhatIsWrong(string text, string problem)
    {
        _test.Write("unit/bad.json", text);
        var load = await LoadAsync<Lesson>("bad.json");
        Assert.Null(load.Asset);
        Assert.Contains(problem, load.Problem, StringComparison.Ordinal);
        // One fault gives one line, even if it lies in a file the record refers to.
        Assert.Contains("unit:bad.json", Assert.Single(_test.Lines).Text, StringComparison.Ordinal);
    }

    [Fact]
    public async Task AnAssetIsReadOnceAndFreedWhenNobodyUsesIt()
    {
        int count = 0;
        Packs.Assets.AddLoader((path, progress) =>
        {
            progress.Report(0.5f);
            // The array's length is the number of the read, and count shows how often the loader
            // ran.
            return new byte[++count];
        });
        // Both loads start before either is awaited, so the second has to join the first one's
        // read.
        var (one, other) = (Load(), Load());
        await Task.WhenAll(one.Completion, other.Completion);
        Assert.Same(one.Asset, other.Asset);
        // The loader reported only 0.5, but a finished load stands at 1.
        Assert.Equal((1, 1), (count, other.Progress));

        one.Release();
        // Releasing one load empties that one only; the other keeps the asset alive.
        Assert.Null(one.Asset);
        Assert.NotNull(other.Asset);
        // A weak reference lets the test watch the array without keeping it alive.
        var used = new WeakReference(other.Asset);
        other.Release();
        // Collection takes its own time, so this tries for about a second and stops as soon as the
        // array is gone.
        for (int i = 0; i < 100 && used.IsAlive; i++)
        {
            GC.Collect();
            await Task.Delay(10, TestContext.Current.CancellationToken);
        }
        await Load().Completion;
        // A second read proves that the packs did not hold on to the released asset.
        Assert.Equal(2, count);

        AssetLoad<byte[]> Load() => Packs.Load<byte[]>(new("unit", "first.json"));
    }

    [Fact]
    public async Task ModelsPicturesAndSoundsAreKnownAndBrokenOnesFail()
    {
        Packs.Mount("content", ContentFolder.Root);
        var room = Packs.Load<Model>(new("content", "rooms/office.glb"));
        await room.Completion;
        Assert.Equal("office", room.Asset?.Name);
        var click = Packs.Load<AudioClip>(new("content", "sounds/click.wav"));
        await click.Completion;
        Assert.Equal("click", click.Asset?.Name);

        // The file has no ending, so it is the requested type that decides how it is read and
        // which problem is given.
        _test.Write("unit/broken", "Neither");
        Assert.Equal("the model is broken", (await LoadAsync<Model>("broken")).Problem);
        Assert.Equal("this is no PNG or JPEG picture", (await LoadAsync<Texture>("broken")).Problem);
        Assert.Equal("this is no WAV, Ogg Vorbis or MP3 file", (await LoadAsync<AudioClip>("broken")).Problem);
    }

    /// <summary>
    /// A failed load completes as well and does not throw: its Asset is null and its Problem says
    /// why.
    /// </summary>
    private async Task<AssetLoad<T>> LoadAsync<T>(string path) where T : class
    {
        var load = Packs.Load<T>(new("unit", path));
        await load.Completion;
        return load;
    }

    private sealed record Lesson : DataRecord
    {
        public Script? Script { get; init; }

        public Lesson? Next { get; init; }

        /// <summary>
        /// Unlike Script and Next, this stays a pack and a path and loads nothing.
        /// </summary>
        public AssetReference Room { get; init; }
    }

    private record Script : DataRecord
    {
        public IReadOnlyList<string> Lines { get; init; } = [];
    }

    /// <summary>
    /// Adds no members; it exists so that "type" has a derived record to choose.
    /// </summary>
    private sealed record LongScript : Script;
}

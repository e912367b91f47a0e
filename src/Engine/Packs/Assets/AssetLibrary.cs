using System.Collections.Concurrent;
using Mirevo.Engine.Audio.Files;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using SkiaSharp;

namespace Mirevo.Engine.Packs.Assets;

/// <summary>Reads one kind of asset from its file, off the main thread.</summary>
public delegate T AssetLoader<T>(string path, IProgress<float> progress);

/// <summary>Loads assets once and shares them among all who use them.</summary>
public sealed class AssetLibrary
{
    private readonly Func<AssetReference, string> _pathOf;
    private readonly Dictionary<Type, Delegate> _loaders = [];
    private readonly ConcurrentDictionary<(Type Kind, string Path), Task> _loading = [];

    // Weak: an asset is shared for as long as anybody uses it, and takes no memory afterwards.
    private readonly ConcurrentDictionary<(Type Kind, string Path), WeakReference<object>> _loaded = [];

    internal AssetLibrary(Func<AssetReference, string> pathOf)
    {
        _pathOf = pathOf;
        Records = new RecordLibrary(pathOf);
        AddLoader(static (path, progress) => ModelFile.Load(path, progress) is { IsStandIn: false } model
            ? model
            : throw new InvalidDataException("the model is broken"));
        AddLoader(static (path, _) => TextureFile.Decode(File.ReadAllBytes(path), mipmaps: true, repeats: false));
        AddLoader(static (path, _) => AudioFile.Load(path));
        AddLoader(static (path, _) => SKImage.FromEncodedData(path)?.ToRasterImage(ensurePixelData: true)
            ?? throw new InvalidDataException("this is no picture"));
    }

    public RecordLibrary Records { get; }

    /// <summary>Teaches another kind of asset, such as documents.</summary>
    public void AddLoader<T>(AssetLoader<T> loader) where T : class => _loaders[typeof(T)] = loader;

    internal Task<T> LoadAsync<T>(AssetReference reference, IProgress<float> progress) where T : class
    {
        if (typeof(T).IsAssignableTo(typeof(DataRecord)))
            return Task.Run(() => (T)(object)Records.Get(reference, typeof(T)));
        var key = (typeof(T), Path: _pathOf(reference));
        if (_loaded.TryGetValue(key, out var known) && known.TryGetTarget(out object? asset))
            return Task.FromResult((T)asset);
        if (_loading.TryGetValue(key, out var running))
            return (Task<T>)running;
        if (!_loaders.TryGetValue(typeof(T), out var loader))
            throw new InvalidOperationException($"{reference}: nothing loads a {typeof(T).Name}.");
        var task = RunAsync(key, () => ((AssetLoader<T>)loader)(key.Path, progress));
        _loading[key] = task;
        // Not in the task itself, which may have ended before it was noted here.
        task.ContinueWith(
            _ => _loading.TryRemove(key, out Task? _),
            CancellationToken.None,
            TaskContinuationOptions.ExecuteSynchronously,
            TaskScheduler.Default);
        return task;
    }

    private async Task<T> RunAsync<T>((Type Kind, string Path) key, Func<T> load) where T : class
    {
        var asset = await Task.Run(load);
        _loaded[key] = new WeakReference<object>(asset);
        return asset;
    }
}

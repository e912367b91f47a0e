namespace Mirevo.Engine.Packs.Assets;

/// <summary>An asset that is being loaded, and then the hold on it.</summary>
public sealed class AssetLoad<T> : IProgress<float> where T : class
{
    private volatile float _progress;
    private bool _isReleased;

    internal AssetLoad(AssetReference reference, Func<IProgress<float>, Task<T>> load)
    {
        Reference = reference;
        Completion = RunAsync(load);
    }

    public AssetReference Reference { get; }

    /// <summary>Null while it loads, after a failure, and once it is released.</summary>
    public T? Asset { get; private set; }

    /// <summary>0 to 1.</summary>
    public float Progress => _progress;

    public bool IsDone => Completion.IsCompleted;

    /// <summary>Why it failed, for the log; empty otherwise.</summary>
    public string Problem { get; private set; } = "";

    /// <summary>Ends with the load and never throws: look for the asset.</summary>
    public Task Completion { get; }

    /// <summary>Lets go of the asset. It leaves memory when nothing else uses it.</summary>
    public void Release()
    {
        _isReleased = true;
        Asset = null;
    }

    void IProgress<float>.Report(float value) => _progress = value;

    private async Task RunAsync(Func<IProgress<float>, Task<T>> load)
    {
        try
        {
            Asset = await load(this);
            _progress = 1;
            if (_isReleased)
                Asset = null;
        }
        catch (Exception error)
        {
            Problem = error.Message;
            Log.Error("Packs", $"{Reference} cannot be loaded: {error.Message}");
        }
    }
}

namespace Mirevo.Engine;

/// <summary>The subsystems of a world (renderer, mixer, input) by type. They are disposed with it, newest first.</summary>
public sealed class ServiceSet
{
    private readonly List<object> _services = [];

    public T Add<T>(T service) where T : class
    {
        if (Find<T>() is not null)
            throw new InvalidOperationException($"This world has a {typeof(T).Name} already.");
        _services.Add(service);
        return service;
    }

    /// <summary>For those that come and go with a scene. It is not disposed.</summary>
    public void Remove(object service) => _services.Remove(service);

    public T Get<T>() where T : class =>
        Find<T>() ?? throw new InvalidOperationException($"This world has no {typeof(T).Name}.");

    public T? Find<T>() where T : class
    {
        foreach (object service in _services)
        {
            if (service is T found)
                return found;
        }
        return null;
    }

    internal void Dispose()
    {
        for (int i = _services.Count - 1; i >= 0; i--)
            (_services[i] as IDisposable)?.Dispose();
        _services.Clear();
    }
}

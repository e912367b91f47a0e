namespace Mirevo.Menus.Hub;

/// <summary>A setting that counts as soon as it is chosen, and as it was before: for everybody, and now.</summary>
internal sealed class ChosenAtOnce(Setting key)
{
    private readonly string? _shown = ConfigManager.Get(key);
    private readonly string? _ofAll = ConfigManager.FindIn(Layer.Persistent, key);
    private readonly string? _now = ConfigManager.FindIn(Layer.Volatile, key);
    private readonly Layer _layer = ConfigManager.IsForNow(key) ? Layer.Learner : Layer.Volatile;

    public void TakeBack()
    {
        if (ConfigManager.Get(key) == _shown)
            return;
        ConfigManager.Unset(key, Layer.Combined);
        if (_ofAll is not null)
            ConfigManager.Set(key, _ofAll, Layer.Persistent);
        if (_now is not null)
            ConfigManager.Set(key, _now, _layer);
    }

    /// <summary>Others may use this computer, too, since it was chosen: then it is no longer for everybody.</summary>
    public void Keep()
    {
        string? chosen = ConfigManager.Get(key);
        if (chosen == _shown)
            return;
        TakeBack();
        ConfigManager.Set(key, chosen, Layer.Own);
    }
}

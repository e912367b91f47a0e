namespace Mirevo.Core.Settings;

/// <summary>A value of the configuration, of a kind below. Where a text is expected it stands for its key.</summary>
public abstract class Setting(string key)
{
    public string Key { get; } = key;

    /// <summary>
    /// The device has a value of its own from its first start on: the default, whatever the deployment option says, until
    /// the learner changes it.
    /// </summary>
    public bool IsOfDevice { get; init; }

    public static implicit operator string(Setting setting) => setting.Key;

    public void Unset(Layer layer) => ConfigManager.Unset(Key, layer);

    internal abstract void WriteDefault(Layer layer);
}

/// <summary>On or off.</summary>
/// <param name="byDefault">What it is when no layer has it.</param>
public sealed class FlagSetting(string key, bool byDefault = false) : Setting(key)
{
    public bool Value => ConfigManager.GetBool(Key, byDefault);

    public void Set(bool value, Layer layer = Layer.Volatile) => ConfigManager.SetBool(Key, value, layer);

    internal override void WriteDefault(Layer layer) => Set(byDefault, layer);
}

/// <param name="byDefault">What it is when no layer has it, or no number.</param>
public sealed class NumberSetting(string key, float byDefault) : Setting(key)
{
    public float Value => ConfigManager.GetNumber(Key, byDefault);

    public void Set(float value, Layer layer = Layer.Volatile) => ConfigManager.SetNumber(Key, value, layer);

    internal override void WriteDefault(Layer layer) => Set(byDefault, layer);
}

/// <param name="byDefault">What it is when no layer has it.</param>
public sealed class TextSetting(string key, string byDefault = "") : Setting(key)
{
    public string Value => ConfigManager.Get(Key) ?? byDefault;

    public void Set(string? value, Layer layer = Layer.Volatile) => ConfigManager.Set(Key, value, layer);

    internal override void WriteDefault(Layer layer) => Set(byDefault, layer);
}

using System.Globalization;

namespace Mirevo.Voice.Sounds;

/// <summary>Addresses a sound. Names and the numbers that callers keep for them can both be passed where one is asked for.</summary>
public readonly record struct SoundID(int Value)
{
    public static implicit operator SoundID(int value) => new(value);

    public static implicit operator SoundID(string name) => new(AudioController.NameToHash(name));

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}

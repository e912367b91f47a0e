using Mirevo.Engine.Audio.Mixing;
using Mirevo.Engine.Timing;

namespace Mirevo.Engine.Audio;

/// <summary>The volumes of all groups, and the room that is heard around the voices.</summary>
public sealed class AudioMixer
{
    /// <summary>From here down nothing is heard.</summary>
    public const float SilentDecibels = -80;

    private static readonly string[] _groupNames = Enum.GetNames<MixerGroup>();

    private static readonly Dictionary<string, RoomSound> _snapshots = new()
    {
        ["Dry"] = default,
        ["Small_Reverb"] = new RoomSound(Small: 1, Large: 0),
        ["Large_Reverb"] = new RoomSound(Small: 0, Large: 1),
    };

    private readonly TweenRunner _tweens;
    private readonly float[] _decibels = new float[_groupNames.Length];
    private RoomSound _room;

    internal AudioMixer(TweenRunner tweens) => _tweens = tweens;

    /// <param name="group">Name of a group, such as "Voices".</param>
    /// <returns>False if there is no such group.</returns>
    public bool SetVolume(string group, float decibels)
    {
        int index = Array.IndexOf(_groupNames, group);
        if (index < 0)
            return false;
        _decibels[index] = decibels;
        return true;
    }

    /// <returns>False if there is no such group.</returns>
    public bool TryGetVolume(string group, out float decibels)
    {
        int index = Array.IndexOf(_groupNames, group);
        decibels = index < 0 ? 0 : _decibels[index];
        return index >= 0;
    }

    /// <summary>Moves to another room: "Dry", "Small_Reverb" or "Large_Reverb".</summary>
    /// <returns>False if there is no such snapshot.</returns>
    public bool TransitionTo(string snapshot, float seconds)
    {
        if (!_snapshots.TryGetValue(snapshot, out var room))
            return false;
        var before = _room;
        _tweens.Kill(this);
        Tween.Float(0, 1, seconds, t => _room = RoomSound.Between(before, room, t)).For(this).Unscaled();
        return true;
    }

    internal void WriteTo(CueSheet sheet)
    {
        for (int i = 0; i < _decibels.Length; i++)
            sheet.Volumes[i] = ToAmplitude(DecibelsOf((MixerGroup)i));
        sheet.Room = _room;
    }

    /// <summary>The volume of the surroundings is set for their groups too: what both have in common counts once.</summary>
    private float DecibelsOf(MixerGroup group) => group switch
    {
        MixerGroup.Ambience or MixerGroup.Large_Reverb or MixerGroup.Small_Reverb =>
            Math.Min(_decibels[(int)group], _decibels[(int)MixerGroup.Environmental]),
        _ => _decibels[(int)group],
    };

    private static float ToAmplitude(float decibels) =>
        decibels <= SilentDecibels ? 0 : MathF.Pow(10, decibels / 20);
}

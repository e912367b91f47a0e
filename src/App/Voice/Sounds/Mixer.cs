using Mirevo.Core.Errors;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Timing;

namespace Mirevo.Voice.Sounds;

/// <summary>The three volumes that the learner sets, and fades of what they stand for.</summary>
public sealed class Mixer(AudioMixer audioMixer)
{
    public enum Group
    {
        Environmental,
        Voices,
        UI,
    }

    private static readonly string[] _surroundings = ["Environmental", "Ambience", "Large_Reverb", "Small_Reverb"];

    private readonly Dictionary<Group, Tween<float>> _fades = [];

    /// <summary>All groups and the rooms.</summary>
    public AudioMixer AudioMixer { get; } = audioMixer;

    public static MixerGroup GetAudioMixerGroup(Group group) => group switch
    {
        Group.Voices => MixerGroup.Voices,
        Group.Environmental => MixerGroup.Environmental,
        _ => MixerGroup.UI,
    };

    /// <summary>For fades: 0 to 1 as a straight line of decibels.</summary>
    public static float DBFromLinear(float linear) => Math.Clamp(linear, 0, 1) * 80 - 80;

    public static float LinearFromDB(float decibels) => Math.Clamp((decibels + 80) / 80, 0, 1);

    /// <summary>For the learner's settings: at 50 % half the amplitude is left.</summary>
    public static float CalculateDBFromLinear(float percent) =>
        percent <= 0 ? AudioMixer.SilentDecibels : 20 * MathF.Log10(Math.Min(percent, 100) / 100);

    public static float CalculateLinearFromDB(float decibels) => MathF.Pow(10, decibels / 20) * 100;

    /// <summary>The learner's setting in percent.</summary>
    public static float GetConfigVolumeForGroup(Group group) =>
        SettingOf(group)?.Value ?? 1;

    /// <summary>Keeps the learner's setting; <see cref="SetVolume"/> makes it heard.</summary>
    public static void SetConfigVolumeForGroup(Group group, float percent)
    {
        if (SettingOf(group) is not { } setting)
            return;
        setting.Set(percent, Layer.Own);
        ConfigManager.SavePersistent();
    }

    /// <summary>Makes heard what the learner set earlier.</summary>
    public void RestoreVolumes()
    {
        foreach (var group in Enum.GetValues<Group>())
            SetVolume(group, (int)GetConfigVolumeForGroup(group));
    }

    /// <summary>Ends an earlier fade of the group where it is.</summary>
    /// <param name="target">0 to 1, see <see cref="DBFromLinear"/>.</param>
    /// <param name="time">Seconds, also while game time stands still.</param>
    public void Fade(Group group, float target, float time)
    {
        string parameter = group.ToString();
        if (!AudioMixer.TryGetVolume(parameter, out float now))
            return;
        _fades.GetValueOrDefault(group)?.Kill();
        _fades[group] = Tween.Float(now, DBFromLinear(target), time, value => AudioMixer.SetVolume(parameter, value)).Unscaled();
    }

    public void SetVolume(Group group, float percent)
    {
        float decibels = CalculateDBFromLinear(percent);
        string[] parameters = group == Group.Environmental ? _surroundings : [group.ToString()];
        if (parameters.All(parameter => AudioMixer.SetVolume(parameter, decibels)))
            return;
        Log.Error("Mixer", $"volume setting failed for group: {group}");
        ErrorHandlingManager.Instance?.HandleError(ErrorConsts.VOLUME_SET_FAIL, Environment.StackTrace);
    }

    private static NumberSetting? SettingOf(Group group) => group switch
    {
        Group.Environmental => Keys.EnvironmentVolume,
        Group.Voices => Keys.VoicesVolume,
        Group.UI => Keys.SFXVolume,
        _ => null,
    };
}

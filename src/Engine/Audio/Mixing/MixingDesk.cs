using System.Runtime.CompilerServices;

namespace Mirevo.Engine.Audio.Mixing;

/// <summary>Mixes everything on the sound device's thread. It never allocates and never waits.</summary>
internal sealed class MixingDesk
{
    private readonly Handover<CueSheet> _sheets = new(new CueSheet(), new CueSheet(), new CueSheet());
    private readonly ClipReader _reader = new();
    private readonly StereoBlock[] _groups = [.. Enum.GetValues<MixerGroup>().Select(static _ => new StereoBlock())];
    private readonly Reverb _smallRoom = new(size: 0.4f, seconds: 0.45f, damping: 0.35f, level: 0.37f);
    private readonly Reverb _largeRoom = new(size: 1, seconds: 1.9f, damping: 0.25f, level: 0.36f);
    private readonly StereoBlock _toRoom = new();
    private readonly Limiter _limiter = new();

    // Of the block before: volumes move on from there.
    private readonly float[] _volumes = [.. Enum.GetValues<MixerGroup>().Select(static _ => 1f)];
    private RoomSound _room;

    /// <summary>Made on the main thread, as is the table that the first sound needs.</summary>
    public MixingDesk() => RuntimeHelpers.RunClassConstructor(typeof(Interpolation).TypeHandle);

    /// <summary>For the main thread to fill.</summary>
    public CueSheet NextSheet => _sheets.Next;

    public void PublishSheet() => _sheets.Publish();

    /// <summary>Fills the target with the next moment, left and right side by side.</summary>
    public void Render(Span<float> target)
    {
        var mix = _groups[(int)MixerGroup.Master];
        while (target.Length > 0)
        {
            int count = Math.Min(StereoBlock.Length, target.Length / 2);
            Mix(_sheets.Read(), mix, count);
            for (int i = 0; i < count; i++)
            {
                target[2 * i] = mix.Left[i];
                target[2 * i + 1] = mix.Right[i];
            }
            target = target[(2 * count)..];
        }
    }

    private void Mix(CueSheet sheet, StereoBlock mix, int count)
    {
        foreach (var group in _groups)
            group.Clear(count);
        foreach (ref readonly var cue in sheet.Cues)
            cue.Voice.Mix(cue, _reader, _groups[(int)cue.Group], count);
        for (int i = (int)MixerGroup.Master + 1; i < _groups.Length; i++)
        {
            _groups[i].Fade(count, _volumes[i], sheet.Volumes[i]);
            mix.Add(_groups[i], count);
        }
        AddRoom(_smallRoom, MixerGroup.Small_Reverb, _room.Small, sheet.Room.Small, mix, count);
        AddRoom(_largeRoom, MixerGroup.Large_Reverb, _room.Large, sheet.Room.Large, mix, count);
        mix.Fade(count, _volumes[(int)MixerGroup.Master], sheet.Volumes[(int)MixerGroup.Master]);
        _limiter.Process(mix, count);
        _room = sheet.Room;
        sheet.Volumes.CopyTo(_volumes, 0);
    }

    /// <summary>A reverb answers to its own group, and to a share of voices and surroundings.</summary>
    private void AddRoom(Reverb reverb, MixerGroup own, float from, float to, StereoBlock mix, int count)
    {
        _toRoom.Clear(count);
        _toRoom.Add(_groups[(int)own], count);
        _toRoom.Add(_groups[(int)MixerGroup.Voices], count, from, to);
        _toRoom.Add(_groups[(int)MixerGroup.Environmental], count, from, to);
        reverb.Process(_toRoom, mix, count);
    }
}

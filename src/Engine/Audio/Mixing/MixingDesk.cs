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

    /// <summary>Samples of the last block that the device has.</summary>
    private int _heard = StereoBlock.Length;

    /// <summary>Made on the main thread, as is the table that the first sound needs.</summary>
    public MixingDesk() => RuntimeHelpers.RunClassConstructor(typeof(Interpolation).TypeHandle);

    /// <summary>For the main thread to fill.</summary>
    public CueSheet NextSheet => _sheets.Next;

    public void PublishSheet() => _sheets.Publish();

    /// <summary>Fills the target with the next moment, left and right side by side.</summary>
    public void Render(Span<float> target)
    {
        var mix = _groups[(int)MixerGroup.Master];
        for (int i = 0; i < target.Length; i += 2, _heard++)
        {
            // Always whole blocks: volumes that moved within less would click.
            if (_heard == StereoBlock.Length)
            {
                Mix(_sheets.Read(), mix);
                _heard = 0;
            }
            target[i] = mix.Left[_heard];
            target[i + 1] = mix.Right[_heard];
        }
    }

    private void Mix(CueSheet sheet, StereoBlock mix)
    {
        foreach (var group in _groups)
            group.Clear();
        foreach (ref readonly var cue in sheet.Cues)
            cue.Voice.Mix(cue, _reader, _groups[(int)cue.Group]);
        for (int i = (int)MixerGroup.Master + 1; i < _groups.Length; i++)
        {
            _groups[i].Fade(_volumes[i], sheet.Volumes[i]);
            mix.Add(_groups[i]);
        }
        AddRoom(_smallRoom, MixerGroup.Small_Reverb, _room.Small, sheet.Room.Small, mix);
        AddRoom(_largeRoom, MixerGroup.Large_Reverb, _room.Large, sheet.Room.Large, mix);
        mix.Fade(_volumes[(int)MixerGroup.Master], sheet.Volumes[(int)MixerGroup.Master]);
        _limiter.Process(mix);
        _room = sheet.Room;
        sheet.Volumes.CopyTo(_volumes, 0);
    }

    /// <summary>A reverb answers to its own group, and to a share of voices and surroundings.</summary>
    private void AddRoom(Reverb reverb, MixerGroup own, float from, float to, StereoBlock mix)
    {
        _toRoom.Clear();
        _toRoom.Add(_groups[(int)own]);
        _toRoom.Add(_groups[(int)MixerGroup.Voices], from, to);
        _toRoom.Add(_groups[(int)MixerGroup.Environmental], from, to);
        reverb.Process(_toRoom, mix);
    }
}

using Mirevo.Voice.Sounds;

namespace Mirevo.StepGraph.Nodes;

/// <summary>Plays a sound of the bank and goes on at once.</summary>
public sealed class PlayAudioBankSoundNode : StepNode
{
    public string SoundName { get; set; } = "";

    public override void OnEnter()
    {
        base.OnEnter();
        if (SoundName.Length > 0)
            AudioController.Instance?.Play(SoundName, Vector3.Zero);
        OnExit("exit");
    }
}

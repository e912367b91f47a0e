using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Captions;

/// <summary>Captions one after the other, where learners have switched captions on.</summary>
public sealed class GenericCaptionsNode : StepNode
{
    public List<GenericCaption> GenericCaptions { get; set; } = [];

    public override IEnumerable<string> Terms => GenericCaptions.Select(static caption => caption.LocalisationID);

    public override void OnEnter()
    {
        base.OnEnter();
        InstantiateSequence<GenericCaptionsSequence>().GenericCaptions = GenericCaptions;
    }
}

using Mirevo.Engine;

namespace Mirevo.StepGraph;

/// <summary>The step templates that node kinds ask for by id.</summary>
public sealed class SequenceBank(IReadOnlyList<StepTemplate> templates)
{
    public StepTemplate? Find(string id)
    {
        var template = templates.FirstOrDefault(template => template.ID == id);
        if (template is null)
            Log.Warning("Steps", $"Could not find sequence {id} from sequenceBank.");
        return template;
    }
}

using Mirevo.StepGraph.Activities;
using Mirevo.UI;

namespace Mirevo.Activities.Observing.Instructions;

/// <summary>One panel of the instructions, inside the frame that all of them share.</summary>
public abstract class ObservationInstructionsDialog<T> : DialogUI where T : ActivityData
{
    protected ObservationInstructionsSequence Sequence => Object.FindInParents<ObservationInstructionsSequence>()!;

    public void SetData(T data)
    {
        Fill(data);
        Sequence.MakeRoomFor(Box);
    }

    protected abstract void Fill(T data);

    protected override void Build()
    {
        base.Build();
        Object.Add<Column>().Spacing = Space.Small;
    }
}

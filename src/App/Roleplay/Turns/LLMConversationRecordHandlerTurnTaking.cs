using System.Collections;
using Mirevo.Engine.Timing;

namespace Mirevo.Roleplay.Turns;

/// <summary>The learner presses a button to speak, and again when they have done.</summary>
public sealed class LLMConversationRecordHandlerTurnTaking : RecordHandler
{
    protected override IEnumerator WaitForStartCR() => WaitForPressCR();

    protected override IEnumerator ListenCR() => WaitForPressCR();

    private IEnumerator WaitForPressCR()
    {
        yield return Wait.Until(() => TakePress() || IsOver);
    }
}

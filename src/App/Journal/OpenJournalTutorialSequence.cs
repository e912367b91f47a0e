using System.Collections;
using Mirevo.Dialogs;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;

namespace Mirevo.Journal;

/// <summary>Somebody asks the learner to open their journal, reminds them once, and tells what it is good for.</summary>
public sealed class OpenJournalTutorialTemplate : StepTemplate
{
    public Script? Script { get; set; }

    /// <summary>The request.</summary>
    public string Step1ScriptSection { get; set; } = "";

    /// <summary>Seconds before the reminder, and after it.</summary>
    public float Step1ReminderTimeout { get; set; } = 5;

    public string Step1ReminderScriptSection { get; set; } = "";

    /// <summary>The step ends when the learner has read and closed the journal, not with the last word.</summary>
    public bool WaitForJournalOpen { get; set; } = true;

    /// <summary>What the journal is good for, for those who have not opened it yet.</summary>
    public string Step2ScriptSection { get; set; } = "";

    /// <summary>Seconds that the learner has left after that.</summary>
    public float Step2ReminderTimeout { get; set; } = 10;

    public override IEnumerable<string> Problems => Script.FindProblems(Script, Step1ScriptSection, Step1ReminderScriptSection, Step2ScriptSection);

    public override void Build(SceneObject root) => root.Add(new OpenJournalTutorialSequence(this));
}

/// <inheritdoc cref="OpenJournalTutorialTemplate"/>
public sealed class OpenJournalTutorialSequence(OpenJournalTutorialTemplate setup) : Sequence
{
    private bool _journalOpened;
    private bool _isExplaining;

    private static PDAManager Journal => PDAManager.Instance!;

    protected override IEnumerator TimelineCR()
    {
        yield return SpeakCR(setup.Step1ScriptSection);
        Journal.OnJournalOpen += JournalOpened;
        Journal.OnJournalClosed += JournalClosed;
        yield return WaitCR(static () => Journal.CurrentPdaDevice?.IsOpen() == true, setup.Step1ReminderTimeout);
        if (Journal.CurrentPdaDevice?.IsOpen() != true)
        {
            yield return SpeakCR(setup.Step1ReminderScriptSection);
            yield return WaitCR(static () => Journal.CurrentPdaDevice?.IsOpen() == true, setup.Step1ReminderTimeout);
        }
        if (!_journalOpened || !setup.WaitForJournalOpen)
        {
            _isExplaining = true;
            yield return SpeakCR(setup.Step2ScriptSection);
            _isExplaining = false;
        }
        if (!setup.WaitForJournalOpen)
            yield break;
        if (!_journalOpened)
            yield return WaitCR(static () => Journal.IsJournalOpen, setup.Step2ReminderTimeout);
        yield return Wait.While(static () => Journal.IsJournalOpen);
    }

    protected override void OnDestroy()
    {
        if (PDAManager.Instance is not { } journal)
            return;
        journal.OnJournalOpen -= JournalOpened;
        journal.OnJournalClosed -= JournalClosed;
    }

    private IEnumerator SpeakCR(string section)
    {
        var script = Script.GetLocalisedVersion(AppSettings.CurrentLanguageCode, setup.Script);
        yield return AnimationManager.Instance!.PlaySection(script!.GetSectionUsingID(section)!);
    }

    private IEnumerator WaitCR(Func<bool> isDone, float seconds)
    {
        double end = World.Clock.Time + seconds;
        yield return Wait.Until(() => isDone() || World.Clock.Time >= end);
    }

    private void JournalOpened() => _journalOpened = true;

    /// <summary>Whoever has read it needs no explanation.</summary>
    private void JournalClosed()
    {
        if (_isExplaining)
            AnimationManager.Instance?.Interrupt();
    }
}

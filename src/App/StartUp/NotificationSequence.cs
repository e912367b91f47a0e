using System.Collections;
using Mirevo.Controls;
using Mirevo.Dialogs;
using Mirevo.Engine.Timing;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.StartUp;

/// <summary>Shows a short text for some time.</summary>
public sealed class NotificationSequence(NotificationTemplate notice) : Sequence
{
    private string Name => $"notice {notice.Term}";

    public override bool ShouldSkip() => notice.MobileOnly || notice.RunOnceOnly && RunMemory.Current.Knows(Name);

    protected override IEnumerator TimelineCR()
    {
        if (notice.RunOnceOnly)
            RunMemory.Current.Note(Name);
        AppSettings.SoftPauseAllowed = false;
        if (notice.Timeline is { } timeline)
            yield return PlayCR(timeline);
        else
            yield return ShowCR();
    }

    private IEnumerator ShowCR()
    {
        var popup = this.AddDialog<DialogUI>("Notice");
        popup.AddTexts();
        popup.Populate(StateManagement.GetText($"{notice.Term}/title"), StateManagement.GetText($"{notice.Term}/text"));
        yield return popup.ShowCR();
        for (float time = 0; time < notice.MaxTime && !IsCutShort(); time += World.Clock.Delta)
            yield return null;
        yield return popup.HideCR();
    }

    /// <summary>People and things do what the section says; a click goes on without its rest.</summary>
    private IEnumerator PlayCR(Script timeline)
    {
        var speech = AnimationManager.Instance!;
        timeline = Script.GetLocalisedVersion(AppSettings.CurrentLanguageCode, timeline)!;
        var play = StartRoutine(speech.PlaySection(timeline.Sections[0]));
        yield return Wait.Until(() => play.IsDone || IsCutShort());
        if (!play.IsDone)
            speech.Interrupt();
        yield return play;
    }

    private bool IsCutShort() =>
        notice.InterruptableByUser && MVInput.Current?.GetDown(ButtonType.Trigger, HandType.Dominant) == true;
}

/// <summary>A short text that goes by itself.</summary>
public sealed class NotificationTemplate : StepTemplate
{
    /// <summary>The terms "title" and "text" lie below it.</summary>
    public string Term { get; set; } = "";

    /// <summary>Its first section is the notice, in place of the text.</summary>
    public Script? Timeline { get; set; }

    /// <summary>Seconds.</summary>
    public float MaxTime { get; set; } = 3;

    /// <summary>A click ends it.</summary>
    public bool InterruptableByUser { get; set; } = true;

    /// <summary>Not for this kind of device: the step passes over itself.</summary>
    public bool MobileOnly { get; set; }

    /// <summary>Once while the application runs.</summary>
    public bool RunOnceOnly { get; set; }

    public override IEnumerable<string> Terms => Timeline is null ? [$"{Term}/text"] : [];

    public override void Build(SceneObject root) => root.Add(new NotificationSequence(this));
}

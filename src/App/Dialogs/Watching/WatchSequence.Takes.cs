/*
 * Plays one take at a time and lets the learner switch to another in mid-line. PlayTakesCR fills
 * the panel, starts the given section and waits; a press runs ChangeCR beside it, which replaces
 * the routine in _take by way of Play. PlayTakesCR reads _take afresh at each check, so it waits
 * for whichever take started last.
 */
using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Dialogs.Watching;

/// <content>
/// The same lines, spoken in different ways. Where the learner changes from one to another, the next word comes from the other.
/// </content>
public sealed partial class WatchSequence
{
    private Routine? _take;
    private ScriptSection _section = null!;
    /// <summary>
    /// True from an accepted press until ChangeCR ends. Further presses are ignored meanwhile, and
    /// the panel stays if the old take ends before the new one starts.
    /// </summary>
    private bool _isChanging;

    /// <param name="sectionIndexToPlay">The place of a take in the script.</param>
    public void ChangeSectionFromMultiTake(int sectionIndexToPlay)
    {
        if (_isChanging || Script?.GetSectionByIndex(sectionIndexToPlay) is not { } target || target == _section)
            return;
        _isChanging = true;
        StartRoutine(ChangeCR(target));
    }

    private IEnumerator PlayTakesCR(ScriptSection section)
    {
        TakesPanel.Fill(
            Localisation.GetText($"{LocalisationTabID}/{Section}/instruction"),
            Script!.Sections.Take(TakesPanel.MostTakes).Select(take => Localisation.GetText($"{LocalisationTabID}/{take.ID}/text")),
            ChangeSectionFromMultiTake,
            RequestSkip);
        yield return TakesPanel.ShowCR();
        Play(section, part: 0, time: 0);
        yield return Wait.Until(() => _take!.IsDone && !_isChanging);
        yield return TakesPanel.HideCR();
    }

    private IEnumerator ChangeCR(ScriptSection target)
    {
        // IndexOf gives -1 for a part that is not in the section, which Max turns into 0. The same
        // index is used in the target, so the takes need matching parts.
        int part = Math.Max(0, Speech.CurrentPart is { } playing ? _section.Parts.IndexOf(playing) : 0);
        var (last, next) = ScriptSectionWordTimings!.GetMappedSpeechPartTimingTuple(
            _section.ID, target.ID, _section.Parts[part].Id, target.Parts[part].Id, Speech.CurrentPlayTime);
        // A negative time leaves the current take playing.
        if (next >= 0)
        {
            yield return Wait.Until(() => Speech.CurrentPlayTime >= last || _take!.IsDone);
            _take!.Stop();
            Play(target, part, next);
        }
        _isChanging = false;
    }

    private void Play(ScriptSection section, int part, float time)
    {
        _section = section;
        TakesPanel.Highlight(Script!.Sections.IndexOf(section));
        _take = StartRoutine(Speech.PlaySection(section, partStartIndex: part, partStartTime: time));
    }
}

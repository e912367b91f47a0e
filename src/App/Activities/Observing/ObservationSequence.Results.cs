/*
 * Shows what was noticed in a round and reports it. ReviewCR loops between the panel of results
 * and the replays until the learner picks something other than a behaviour. That answer stays in
 * _choice, where TimelineCR reads it after the last round.
 */
using System.Collections;
using Mirevo.Sessions.Reporting;
using Mirevo.UI.Lists;

namespace Mirevo.Activities.Observing;

/// <content>What the learner noticed, and what escaped them.</content>
public sealed partial class ObservationSequence
{
    private IEnumerator ReviewCR()
    {
        do
        {
            // Filled anew on each pass, because looking at a behaviour again changes how it is
            // marked; the results are also posted again each time.
            ShowResults();
            PostResults();
            yield return ReviewUI.RunCR();
            _choice = ReviewUI.SelectedOption;
            if (_choice >= FirstReplay)
                yield return ReplayObservationCR(_round.Observations[_choice - FirstReplay]);
        }
        while (_choice >= FirstReplay);
    }

    private void ShowResults()
    {
        // Trying again restarts all rounds, so it is offered after the last one.
        ReviewUI.CanRetry = _round == ObservationData.Rounds[^1];
        // Neutral behaviours share column 1 with the positive ones.
        var items = _round.Observations.Select((one, number) => new TableUI.TableClass(
            GetText(one.Key),
            one.UserCorrectlyObserved ? "check_circle" : "cancel",
            one.UserCorrectlyObserved ? Palette.Positive : Palette.Warning,
            () => SeeAgain(one, number))
        {
            ColumnNumber = one.Category == Observation.CategoryEnum.Negative ? 0 : 1,
            Sign = "play_arrow",
        });
        var (header, description) = (GetText("results/header"), GetText("results/description"));
        if (_round is { Categorised: true, CategorisedAnalysis: true })
        {
            ReviewUI.Table.InitialiseColumns(header, description, items);
            ReviewUI.Table.ChangeColumnTitles(GetText("results/leftTitle"), GetText("results/rightTitle"));
        }
        else
        {
            ReviewUI.Table.InitialiseGrid(header, description, items);
        }
    }

    /// <summary>Who has looked at a moment again knows it from then on.</summary>
    private void SeeAgain(Observation one, int number)
    {
        // The same call that a right flag makes, but ClickTime stays as it was. It has to precede
        // the click, which lets ReviewCR go on.
        one.Detect(one.Category);
        // The third behaviour has number 2 and answers 12, which ReviewCR turns back into index 2.
        ReviewUI.ButtonClicked(FirstReplay + number);
    }

    private void PostResults()
    {
        var noticed = _round.Observations.Where(static one => one.Detected).Select(static one =>
            new ObservedBehaviour(one.Key, $"{one.CategoryDetected}", one.UserCorrectlyObserved, one.ClickTime, one.Description));
        // 1 of 8 is 12.5 and becomes 12, while 3 of 8 is 37.5 and becomes 38. A round without
        // behaviours divides by 1 and gives 0.
        int percentage = (int)Math.Round(100.0 * _round.CurrentScore / Math.Max(1, _round.MaxScore)); // Halves to even numbers.
        ReportingManager.Post(
            Verbs.Observed, ObservationData.ID, new ObservedEvent([.. noticed], _attempt, percentage, _round.MaxScore, Lives));
    }
}

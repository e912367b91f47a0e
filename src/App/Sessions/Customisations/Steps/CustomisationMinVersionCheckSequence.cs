/*
 * Lets a unit without a customisation, or with one that this application can play, go on at once,
 * and otherwise reports an error and holds the sequence.
 */
using System.Collections;
using Mirevo.Core.Errors;
using Mirevo.Engine.Timing;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Customisations.Steps;

/// <summary>Ends the unit if its customisation needs a newer application.</summary>
public sealed class CustomisationMinVersionCheckSequence : Sequence
{
    protected override IEnumerator TimelineCR()
    {
        var customisation = CustomisationsStorage.Current;
        // IsEmpty is asked separately because the version check answers false for an empty
        // storage.
        if (customisation.IsEmpty || customisation.DoesCurrentCustomisationPassMinimumVersionCheck())
            yield break;
        ErrorHandlingManager.Instance?.HandleError(ErrorConsts.CUSTOMISATION_INCOMPATIBLE_VERSION, "");
        // Never ends, so the sequence cannot finish and let the unit go on.
        yield return Wait.While(static () => true);
    }
}

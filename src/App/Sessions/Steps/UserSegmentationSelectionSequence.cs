using System.Collections;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Reporting;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Steps;

/// <summary>
/// Gives the session one of several variants of the unit: by chance for learners who agreed to take part, the first one for
/// all others. A session keeps what it got.
/// </summary>
public sealed class UserSegmentationSelectionSequence(string agreementKey, IReadOnlyList<string> segmentIDs) : Sequence
{
    protected override IEnumerator TimelineCR()
    {
        PickSegment();
        yield return null;
    }

    private void PickSegment()
    {
        if (segmentIDs.Count == 0
            || ScenarioManager.Instance is not { CurrentSession: { } session } manager
            || !string.IsNullOrEmpty(session.SegmentationGroup))
        {
            return;
        }
        bool takesPart = UserProfileManager.Instance?.UserProfile.UserHasAgreedTo(agreementKey) == true;
        string segment = segmentIDs[takesPart ? Random.Shared.Next(segmentIDs.Count) : 0];
        session.SegmentationGroup = segment;
        manager.SaveCurrentSessionToLocalStorage();
        ReportingManager.Handler.PostEvent(Verbs.Segmented, segment, "{}", null, null);
    }
}

/*
 * Looks up one agreement by its key in the current user's profile and turns the answer into one of
 * two ways.
 */
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.Sessions.Branching;

/// <summary>Asks how the learner has answered an agreement.</summary>
public sealed class BranchOnAgreementNode : TwoWayNode
{
    public enum ConditionType
    {
        UserHasAgreedTo,
        UserHasSubmittedResponseToAgreement,
    }

    public string AgreementKey { get; set; } = "";

    public ConditionType Condition { get; set; }

    /// <summary>
    /// Without a profile manager or profile the answer is false for both conditions, so false does
    /// not prove that the learner declined.
    /// </summary>
    protected override bool Decide() => UserProfileManager.Instance is { UserProfile: { } user }
        && (Condition == ConditionType.UserHasAgreedTo
            ? user.UserHasAgreedTo(AgreementKey)
            : user.UserHasSubmittedResponseToAgreement(AgreementKey));
}

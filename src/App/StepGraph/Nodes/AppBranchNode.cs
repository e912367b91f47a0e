/*
 * Answers a yes-or-no question for its base class TwoWayNode by holding the authored Condition
 * against AppSettings. Decide works the answer out anew at each call and logs it before returning
 * it.
 */
namespace Mirevo.StepGraph.Nodes;

/// <summary>Asks what the application runs on.</summary>
public sealed class AppBranchNode : TwoWayNode
{
    public enum ConditionType
    {
        /// <summary>Never true: there is no such application any longer.</summary>
        IsConnectedToCoachApp,
        IsMobile,
        IsVR,
        IsDesktop,
        IsQuest,
    }

    /// <summary>
    /// Left out of the file, it is IsConnectedToCoachApp, which falls to the default case below:
    /// false.
    /// </summary>
    public ConditionType Condition { get; set; }

    protected override bool Decide()
    {
        bool result = Condition switch
        {
            ConditionType.IsMobile => AppSettings.Platform is Platforms.IOS or Platforms.ANDROID,
            ConditionType.IsVR => AppSettings.Features.VR,
            ConditionType.IsDesktop => AppSettings.Platform is Platforms.WINDOWS or Platforms.MACOS,
            ConditionType.IsQuest => AppSettings.Platform == Platforms.QUEST,
            _ => false,
        };
        MVLogger.Log($"Switching branch eval condition {Condition} result = {result}");
        return result;
    }
}

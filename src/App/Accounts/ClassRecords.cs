/*
 * Describes the calls with which ClassEnrolment reads a class and gets somebody into it. A class
 * learner's id, from the class list, an added guest or an enrolment by name, is what PostJoinClass
 * finally carries. The class list may be null, which counts as empty.
 */
namespace Mirevo.Accounts;

/// <summary>A class as those see it who are about to join.</summary>
internal sealed record ClassDataResponse(
    ClassLearner[]? ClassLearners, bool AllowGuestJoin, bool AllowSelfRegistration, string EnrolmentKey)
{
    public static string Url(string classID) => $"classes/{Uri.EscapeDataString(classID)}";
}

internal sealed record ClassLearner(string ID, string DisplayName);

internal sealed record PostJoinClass(
    string Code, string DeviceType, string UniqueHardwareID, string ClassLearner, string Account)
{
    public static string Url() => "shortCodes/joinClass";
}

internal sealed record AddGuestToClass(string[] Users)
{
    public static string Url(string classID) => $"classes/{Uri.EscapeDataString(classID)}/classLearners";
}

/// <summary>
/// Null or empty Ids mean to ClassEnrolment that the guest was not added.
/// </summary>
internal sealed record AddGuestToClassResponse(string[]? Ids);

internal sealed record PostClassEnrol(string Key, string Name, string Email)
{
    public static string Url() => "users/enrol";
}

internal sealed record ClassEnrolResponse(string ClassLearnerID);

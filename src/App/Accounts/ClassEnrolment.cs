using Mirevo.Backend.Client;
using Mirevo.Engine;
using Mirevo.Engine.UI.Editing;
using Mirevo.Sessions.Profiles;
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.Accounts;

/// <summary>
/// Joins the class of a code: the learner picks their name, gives one, or comes as a guest, as far as the class allows.
/// </summary>
internal sealed class ClassEnrolment(string classID, string code)
{
    private enum Choice
    {
        EnterName,
        Guest,
        Submit,
    }

    private bool GuestsAllowed { get; } = Keys.AllowGuests.Value;

    public async Task<ErrorCodes> Run()
    {
        while (true)
        {
            var reply = await DirectCalls.Get(ClassDataResponse.Url(classID), RequestHeaders.Full());
            if (reply.Read<ClassDataResponse>().Record is not { } found)
                return Fail(reply, "retrieve the class data");
            var learners = (found.ClassLearners ?? [])
                .OrderBy(static learner => learner.DisplayName, StringComparer.CurrentCulture).ToList();
            bool guests = GuestsAllowed && found.AllowGuestJoin;
            if (learners.Count == 0 && !guests)
                return found.AllowSelfRegistration ? (await EnterName(found, canCancel: false))!.Value : ErrorCodes.NoClassAccess;

            var (choice, learner) = await Ask(learners, guests, found.AllowSelfRegistration);
            if (choice == Choice.Submit && learner is not null)
                return await Join(learner.ID);
            if (choice == Choice.Guest)
                return await JoinAsGuest();
            if (choice == Choice.EnterName && await EnterName(found, canCancel: true) is { } result)
                return result;
        }
    }

    private static string Text(string term) => Localisation.GetText($"dialog/{term}");

    private static ErrorCodes Fail(RestReply reply, string what)
    {
        Log.Warning("Account", $"Failed to {what}: {reply.Message} => {reply.LogText}");
        return reply.Status == 0 ? ErrorCodes.Connection : ErrorCodes.Unknown;
    }

    private static async Task<(Choice, ClassLearner?)> Ask(List<ClassLearner> learners, bool guests, bool selfRegistration)
    {
        learners.ForEach(static learner => DashboardReporter.Conceal(learner.DisplayName));
        string kind = learners.Count > 0 ? "learners" : "noLearners";
        string access = (guests, selfRegistration) switch
        {
            (true, true) => "all",
            (true, false) => "guest",
            (false, true) => "self",
            _ => "none",
        };
        var options = new PopupOptions(
            Text($"preJoinClass/description/{kind}/generic"),
            Text($"preJoinClass/description/{kind}/{access}"),
            selfRegistration ? Text("preJoinClass/enterName") : PopupOptions.DoNotShow,
            guests ? Text("preJoinClass/guest") : PopupOptions.DoNotShow,
            learners.Count > 0 ? Localisation.GetText("SUBMIT") : PopupOptions.DoNotShow);
        var answer = new TaskCompletionSource<(Choice, ClassLearner?)>(TaskCreationOptions.RunContinuationsAsynchronously);
        if (learners.Count == 0)
        {
            SystemUIManager.Show(
                SystemUIManager.UIType.FitText, options, callback: pressed => answer.SetResult(((Choice)pressed, null)));
            return await answer.Task;
        }
        SelectionUI? list = null;
        list = CommonUIManager.Instance!.Show(
            options,
            [.. learners.Select(static learner => learner.DisplayName)],
            pressed => answer.SetResult(((Choice)pressed, learners.ElementAtOrDefault(list!.GetSelected()))));
        return await answer.Task;
    }

    /// <returns>Null if the learner went back.</returns>
    private async Task<ErrorCodes?> EnterName(ClassDataResponse found, bool canCancel)
    {
        string submit = Localisation.GetText("SUBMIT");
        var options = canCancel
            ? new PopupOptions("", Text("enrolClass/description"), Localisation.GetText("CANCEL"), submit) { WayOut = 0 }
            : new PopupOptions("", Text("enrolClass/description"), submit);
        var answer = new TaskCompletionSource<(int, string[])>(TaskCreationOptions.RunContinuationsAsynchronously);
        UserInputUI? form = null;
        form = CommonUIManager.Instance!.Show(
            options,
            [Text("enrolClass/name"), Text("enrolClass/email")],
            [TextKind.Name, TextKind.Email],
            pressed => answer.SetResult((pressed, form!.GetInputFieldValue())));
        var (pressed, values) = await answer.Task;
        if (pressed == 0 && canCancel)
            return null;
        var body = new PostClassEnrol(found.EnrolmentKey, values[0], values[1]);
        var reply = await DirectCalls.Post(PostClassEnrol.Url(), RequestHeaders.Key(), body);
        return reply.Read<ClassEnrolResponse>().Record is { } enrolled
            ? await Join(enrolled.ClassLearnerID)
            : Fail(reply, "self enrol to class");
    }

    private async Task<ErrorCodes> JoinAsGuest()
    {
        var (guest, problem) = await LicenseManager.RequestGuest();
        if (guest is null)
            return problem == ErrorCodes.CodeNotAccepted ? ErrorCodes.Unknown : problem; // The code was fine.
        var body = new AddGuestToClass([guest.User]);
        var reply = await DirectCalls.Post(AddGuestToClass.Url(classID), RequestHeaders.Full(), body);
        return reply.Read<AddGuestToClassResponse>().Record is { Ids: [var learner, ..] }
            ? await Join(learner)
            : Fail(reply, "add learner to class");
    }

    private async Task<ErrorCodes> Join(string learnerID)
    {
        var body = new PostJoinClass(
            code, AppSettings.Platform.ToString(), AppSettings.DeviceID, learnerID, AppSettings.Persistent.AccountID);
        var reply = await DirectCalls.Post(PostJoinClass.Url(), RequestHeaders.Key(), body);
        return reply.Read<AppLoginResponse>().Record is { } login
            ? await SignIn.Enrol(login, UserProfileManager.Instance!, login.AvailableContent)
            : Fail(reply, "join class");
    }
}

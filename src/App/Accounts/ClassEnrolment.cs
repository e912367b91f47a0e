/*
 * Finds out which learner of a class somebody is and joins them to it. Run fetches the class, lets
 * Ask offer what is allowed, and follows one of three ways: a listed learner, a guest account or a
 * name typed in. The last two first get a class learner's id from the backend, and all three end
 * in Join, which trades that id and the code for the learner to sign in. Failed calls come back as
 * an Enrolment with a problem, while going back to the code throws OperationCanceledException, so
 * callers have to handle both.
 */
using Mirevo.Backend.Client;
using Mirevo.Engine;
using Mirevo.Engine.UI.Editing;
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.Accounts;

/// <summary>
/// Joins the class of a code: the learner picks their name, gives one, or comes as a guest, as far as the class allows. Whoever goes
/// back to the code cancels it. This computer stays as it is: the backend answers whom to sign in.
/// </summary>
internal sealed class ClassEnrolment(AppLoginResponse entry, string code, CancellationToken token)
{
    /// <summary>
    /// The number of the pressed button is cast to this, so the order has to match the buttons in
    /// Ask: Cross + 1 is the first button, EnterName, then come Guest and Submit.
    /// </summary>
    private enum Choice
    {
        Back = PopupOptions.Cross,
        EnterName,
        Guest,
        Submit,
    }

    private bool GuestsAllowed { get; } = Keys.AllowGuests.Value;

    public async Task<Enrolment> Run()
    {
        // Another round fetches the class anew. It comes when the name form was cancelled, or when
        // submit was pressed with no learner selected, as none of the branches below returns then.
        while (true)
        {
            var reply = await DirectCalls.Get(ClassDataResponse.Url(entry.Class), RequestHeaders.Full(entry.SessionToken), token: token);
            if (reply.Read<ClassDataResponse>().Record is not { } found)
                return Fail(reply, "retrieve the class data");
            var learners = (found.ClassLearners ?? [])
                .OrderBy(static learner => learner.DisplayName, StringComparer.CurrentCulture).ToList();
            bool guests = GuestsAllowed && found.AllowGuestJoin;
            // With nobody to pick and no guests there is nothing to choose, so the name form comes
            // straight away. With isFirst it does not return null, which the forced Value relies
            // on.
            if (learners.Count == 0 && !guests)
                return found.AllowSelfRegistration ? (await EnterName(found, isFirst: true))!.Value : new Enrolment(null, ErrorCodes.NoClassAccess);

            var (choice, learner) = await Ask(learners, guests, found.AllowSelfRegistration);
            if (choice == Choice.Back)
                throw new OperationCanceledException();
            if (choice == Choice.Submit && learner is not null)
                return await Join(learner.ID);
            if (choice == Choice.Guest)
                return await JoinAsGuest();
            if (choice == Choice.EnterName && await EnterName(found, isFirst: false) is { } result)
                return result;
        }
    }

    private static string Text(string term) => Localisation.GetText($"dialog/{term}");

    /// <summary>
    /// Status 0 counts as a lost connection; with any other status, even that of an answer that
    /// could not be read, the problem is Unknown.
    /// </summary>
    private static Enrolment Fail(RestReply reply, string what)
    {
        Log.Warning("Account", $"Failed to {what}: {reply.Message} => {reply.LogText}");
        return new Enrolment(null, reply.Status == 0 ? ErrorCodes.Connection : ErrorCodes.Unknown);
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
        // A button that is not offered passes DoNotShow instead of being dropped, so that the
        // others keep their numbers for Choice.
        var options = new PopupOptions(
            Text($"preJoinClass/description/{kind}/generic"),
            Text($"preJoinClass/description/{kind}/{access}"),
            selfRegistration ? Text("preJoinClass/enterName") : PopupOptions.DoNotShow,
            guests ? Text("preJoinClass/guest") : PopupOptions.DoNotShow,
            learners.Count > 0 ? Localisation.GetText("SUBMIT") : PopupOptions.DoNotShow)
        {
            WayOut = PopupOptions.Cross,
        };
        var answer = new TaskCompletionSource<(Choice, ClassLearner?)>(TaskCreationOptions.RunContinuationsAsynchronously);
        if (learners.Count == 0)
        {
            SystemUIManager.Show(
                SystemUIManager.UIType.FitText, options, callback: pressed => answer.SetResult(((Choice)pressed, null)));
            return await answer.Task;
        }
        // The callback needs the list that Show returns, so the variable has to exist first. The
        // selected index counts in the sorted order of learners, and one out of range gives null.
        SelectionUI? list = null;
        list = CommonUIManager.Instance!.Show(
            options,
            [.. learners.Select(static learner => learner.DisplayName)],
            pressed => answer.SetResult(((Choice)pressed, learners.ElementAtOrDefault(list!.GetSelected()))));
        return await answer.Task;
    }

    /// <param name="isFirst">Nothing was asked before, so that the way back leads to the code.</param>
    /// <returns>Null if the learner went back to what was asked before.</returns>
    private async Task<Enrolment?> EnterName(ClassDataResponse found, bool isFirst)
    {
        string submit = Localisation.GetText("SUBMIT");
        // The same number means different buttons: alone, submit is 0; behind a cancel button it
        // is 1, and 0 means back. That is why the check for 0 below also looks at isFirst.
        var options = isFirst
            ? new PopupOptions("", Text("enrolClass/description"), submit) { WayOut = PopupOptions.Cross }
            : new PopupOptions("", Text("enrolClass/description"), Localisation.GetText("CANCEL"), submit) { WayOut = 0 };
        var answer = new TaskCompletionSource<(int, string[])>(TaskCreationOptions.RunContinuationsAsynchronously);
        UserInputUI? form = null;
        form = CommonUIManager.Instance!.Show(
            options,
            [Text("enrolClass/name"), Text("enrolClass/email")],
            [TextKind.Name, TextKind.Email],
            pressed => answer.SetResult((pressed, form!.GetInputFieldValue())));
        var (pressed, values) = await answer.Task;
        if (pressed == PopupOptions.Cross)
            throw new OperationCanceledException();
        if (pressed == 0 && !isFirst)
            return null;
        var body = new PostClassEnrol(found.EnrolmentKey, values[0], values[1]);
        var reply = await DirectCalls.Post(PostClassEnrol.Url(), RequestHeaders.Key(), body, token);
        return reply.Read<ClassEnrolResponse>().Record is { } enrolled
            ? await Join(enrolled.ClassLearnerID)
            : Fail(reply, "self enrol to class");
    }

    /// <summary>
    /// The guest account has to exist before it can be added to the class, and only that addition
    /// yields the class learner's id for Join.
    /// </summary>
    private async Task<Enrolment> JoinAsGuest()
    {
        var (guest, problem) = await LicenseManager.RequestGuest(entry.Account, token);
        if (guest is null)
            return new Enrolment(null, problem == ErrorCodes.CodeNotAccepted ? ErrorCodes.Unknown : problem); // The code was fine.
        var body = new AddGuestToClass([guest.User]);
        var reply = await DirectCalls.Post(AddGuestToClass.Url(entry.Class), RequestHeaders.Full(entry.SessionToken), body, token);
        // An answer without ids fails like one that cannot be read. IsGuest is set even when Join
        // fails; Learner is null then.
        return reply.Read<AddGuestToClassResponse>().Record is { Ids: [var learner, ..] }
            ? await Join(learner) with { IsGuest = true }
            : Fail(reply, "add learner to class");
    }

    private async Task<Enrolment> Join(string learnerID)
    {
        var body = new PostJoinClass(code, AppSettings.Platform.ToString(), AppSettings.DeviceID, learnerID, entry.Account);
        var reply = await DirectCalls.Post(PostJoinClass.Url(), RequestHeaders.Key(), body, token);
        return reply.Read<AppLoginResponse>().Record is { } learner ? new Enrolment(learner, ErrorCodes.OK) : Fail(reply, "join class");
    }
}

/// <summary>Whom the backend knows now; nobody, and why, if it does not.</summary>
internal readonly record struct Enrolment(AppLoginResponse? Learner, ErrorCodes Problem)
{
    /// <summary>Nobody can be them again: the class does not list guests.</summary>
    public bool IsGuest { get; init; }
}

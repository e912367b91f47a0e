/*
 * Starts the application as PanelsScene does, then redeems a demo code so that the learner belongs
 * to a class. The steps open one page each through the running ContentSelectionSequence. Pages
 * that depend on a choice, such as the units of a course, get that choice written to
 * ContentTracker first.
 */
using Mirevo.Accounts;
using Mirevo.Core.Texts;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.LocalServices;
using Mirevo.Selection;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Units;
using Mirevo.StartUp;

namespace Mirevo.SceneBrowser.Menu;

/// <summary>The pages that need a backend, with what the local one offers a learner of a class.</summary>
public sealed class TasksScene : ApplicationScene
{
    public override string Name => "tasks";

    public override string About => "What a class has to do, a course and its units, exercises by skill, simulators and their situations.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Class", static () => Menu?.Restart()),
        new("Units of a course", OpenCourse),
        new("Courses", static () => Open(PanelType.Courses)),
        new("Exercises", static () => Open(PanelType.Exercises)),
        new("Skills", ChooseSkills),
        new("Simulators", static () => Open(PanelType.Simulators)),
        new("Situations", OpenSituations),
        new("Prepared for you", static () => Open(PanelType.CustomisedUnits)),
    ];

    /// <summary>
    /// Looked up anew each time and null until the sequence runs, so steps pressed too early do
    /// nothing here.
    /// </summary>
    private static ContentSelectionSequence? Menu => World.Current.Scenes.Find<ContentSelectionSequence>();

    protected override void BuildParts(World world) => Start(world).Forget("Starting the application");

    private static async Task Start(World world)
    {
        await PanelsScene.Start(world);
        var licences = LicenseManager.Instance;
        // Waits for the content selection to appear, yielding at each turn so the application can
        // go on. It also ends when the licence manager is gone, or it would wait for ever after a
        // change of scene.
        while (Menu is null && licences.Exists())
            await Task.Yield(); // The backend is there by then.
        // Asked again because the loop can end for either reason.
        if (licences.Exists())
            await licences.RedeemCode(DemoData.Codes[0]);
        if (!licences.Exists())
            return; // Another scene was opened meanwhile.
        UserProfileManager.Instance!.UserProfile.UserSubmitResponseToAgreement(AgreementAcceptanceSequence.Eula, true);
        Menu?.RequestSkip(); // It had begun without a class.
    }

    private static void Open(PanelType panel)
    {
        // The open page is stopped before the next is requested.
        Menu?.Panels.Stop();
        Menu?.RequestPanel(panel);
    }

    private static void OpenCourse()
    {
        // Without a profile or a course nothing is opened, and the earlier selection stays as it
        // was.
        if (UserProfileManager.Instance?.UserProfile.UserSessionConfig.AvailableCourses.FirstOrDefault() is not { } course)
            return;
        (ContentTracker.Current.SelectedCourseID, ContentTracker.Current.SelectedAssignmentID) = (course.ID, course.AssignmentID);
        Open(PanelType.Units);
    }

    private static void OpenSituations()
    {
        // Takes the first unlocked simulator. With none the ID becomes null, and the page is
        // opened all the same.
        ContentTracker.Current.SelectedUnitID = ScenarioManager.Instance?.GetUnlockedUnits().FirstOrDefault(static unit => unit.Type == UnitType.Simulator)?.ID;
        Open(PanelType.Customisations);
    }

    private static void ChooseSkills()
    {
        // The button is known by its word in the current language, so this works only while a page
        // with that filter is open.
        string word = Localisation.GetText("dialog/content/exercises/filter/open");
        World.Current.Scenes.FindAll<Button>().Find(button => button.Word == word)?.Clicked.Raise();
    }
}

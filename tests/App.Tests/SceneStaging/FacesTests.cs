/*
 * Plays the opening of the staged scenes in the real content and measures where faces stand on the
 * screen. For one unit after another, Load starts a session and picks the scenes with people, and
 * Measure plays each scene and finds the top and bottom line of the faces in view. Lines are
 * counted from the top on a screen of 576, whatever its real height. A face outside Highest and
 * Lowest is reported with its scene and its numbers.
 */
using Mirevo.App.Tests.StepGraph;
using Mirevo.Avatars;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Hosting;
using Mirevo.SceneStaging.Steps;
using Mirevo.Sessions.Packs;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.SceneStaging;

/// <summary>What learners read and press stands on the lower half of the screen. Faces belong above it.</summary>
public sealed class FacesTests : IDisposable
{
    /// <summary>Metres from the eyes to the chin, and to the crown.</summary>
    private const float HalfAFace = 0.12f;

    /// <summary>Of 576 lines: below the titles, and above the panel with answers.</summary>
    private const float Highest = 88;
    private const float Lowest = 280;

    /// <summary>Nobody leans for so long.</summary>
    private const int MostMoments = 20;

    private readonly TestApp _app = new();
    private readonly TestBackend _backend;

    /// <summary>
    /// The launch graph is replaced by a step that just waits, so the app's own start does not run
    /// on and disturb the scenes. The backend serves the real content folder, and its catalogue
    /// must be loaded before a unit can be downloaded.
    /// </summary>
    public FacesTests()
    {
        _app.Launch();
        _backend = new TestBackend(_app, ContentFolder.Root);
        UserProfileManager.Instance!.UserProfile.CompletedOnboarding = true;
        _app.RunFrame();
        StepSequencer.Instance!.ClearStackAndPlay(Sample.Graph("launch", new WaitingStep()), "");
        _backend.Finish(AddressablesManager.Current.LoadCatalogAsync());
    }

    /// <summary>
    /// The backend was built on the app, so it goes first.
    /// </summary>
    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void EachSceneOfEachUnitBeginsWithFreeFaces()
    {
        // SelectMany is lazy, and this matters: the scenes of a unit are measured while its
        // session is the current one, before the next unit is loaded. Collecting the scenes of all
        // units first would play them in the last unit's session.
        var faces = ScenarioManager.Instance!.GetAllUnits().SelectMany(unit => Load(unit.ID)).SelectMany(Measure).ToList();
        // Without this the test would pass if no scene were found at all.
        Assert.True(faces.Count > 12, $"Only {faces.Count} faces were seen.");
        var covered = faces.FindAll(IsCovered);
        Assert.True(covered.Count == 0, string.Join('\n', covered));
    }

    /// <summary>
    /// Downloads and loads the unit, makes it the one to launch and waits for its session, in this
    /// order, because the scenes need its room and people.
    /// </summary>
    private List<StagingNode> Load(string id)
    {
        var (units, packs) = (ScenarioManager.Instance!, AddressablesManager.Current);
        var unit = units.GetUnitInfoByID(id)!;
        Assert.True(_backend.Finish(packs.DownloadForPlayAsync(unit)).Passed);
        Assert.True(_backend.Finish(packs.LoadForPlayAsync(unit)).Passed);
        units.SetLaunchSettings(unit);
        var start = units.CreateOrResumeSession();
        _app.RunUntil(() => start.IsCompleted);
        // Nobody sits in the quiet room of a quiz.
        return [.. unit.Scenario!.Graph.Value.Nodes.OfType<StagingNode>().Where(static node => node.Staging.CharacterEntries.Any())];
    }

    private List<(string Face, float Top, float Bottom)> Measure(StagingNode scene)
    {
        // A copy of the scene is played, with AlwaysTriggered set so that it is staged each time.
        // The waiting step behind it keeps the people in place while they are measured.
        var step = new StagingNode { Staging = scene.Staging with { AlwaysTriggered = true } };
        StepSequencer.Instance!.PopToTopOfStackAndPlay(Sample.Graph("scene", step, new WaitingStep()));
        _app.RunUntil(() => StepSequencer.Instance.CurrentStep != step);
        var people = AvatarManager.Instance!.GetActiveAvatars(includeUser: false).ToList();
        if (people.Count == 0)
            return []; // A questionnaire needs nobody.
        // Somebody beside or behind the camera is no fault, but a scene with people must show at
        // least one.
        var faces = people.FindAll(IsInView);
        Assert.True(faces.Count > 0, $"{scene} shows nobody.");
        // People lean to and fro: what counts is where a face is while they sit at ease.
        var found = faces.ConvertAll(avatar => Measure(avatar, $"{scene}: {avatar.Object.Name}"));
        // At most 20 times half a second, so 10 seconds. Just the covered faces are measured
        // again; one that was free once keeps that result even if its owner leans later. The index
        // works because both lists have the same order.
        for (int i = 0; i < MostMoments && found.Exists(IsCovered); i++)
        {
            _app.Run(0.5);
            found = [.. found.Select((face, index) => IsCovered(face) ? Measure(faces[index], face.Face) : face)];
        }
        return found;
    }

    /// <summary>
    /// Lines grow downwards. A face from 100 to 180 is free; one from 80 to 160 reaches into the
    /// titles, one from 210 to 290 into the answers.
    /// </summary>
    private static bool IsCovered((string Face, float Top, float Bottom) face) => face.Top < Highest || face.Bottom > Lowest;

    /// <summary>
    /// The height is left out on purpose: a face above or below the picture still counts and is
    /// then found covered.
    /// </summary>
    private static bool IsInView(Avatar avatar)
    {
        var place = Camera.Main!.ToScreen(avatar.HeadTransform.Position);
        return place.Z > 0 && place.X > 0 && place.X < Camera.Main.PixelSize.Width;
    }

    /// <summary>
    /// Starts from the middle between the eyes and goes 0.12 m straight up and down in the world,
    /// so a tilted head is measured as if upright.
    /// </summary>
    private static (string Face, float Top, float Bottom) Measure(Avatar avatar, string name)
    {
        var skeleton = avatar.Object.Get<Skeleton>();
        var eyes = (skeleton["LeftEye"].Position + skeleton["RightEye"].Position) / 2;
        var view = Camera.Main!;
        return (name, LineOf(eyes + HalfAFace * Vector3.UnitY), LineOf(eyes - HalfAFace * Vector3.UnitY));

        float LineOf(Vector3 point) => view.ToScreen(point).Y * 576 / view.PixelSize.Height;
    }
}

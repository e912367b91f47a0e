/*
 * Kills a playing process again and again and checks that saved progress never falls behind what
 * the process had noted. The test starts several players at once, each with a folder of its own.
 * The child process runs Play, which saves the session, then the profile, then a note, in that
 * order; the parent kills it, launches the application on the same folder and compares the three.
 */
using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Launch;

namespace Mirevo.App.Tests.Sessions;

/// <summary>Processes of this program's own that play a unit, until they are killed at any moment.</summary>
public sealed class KilledTests
{
    private const int Players = 5;
    private const int Kills = 4;
    private const string FolderVariable = "MIREVO_KILLED_FOLDER";

    [Fact]
    public async Task EverythingUpToTheLastCheckpointSurvivesAKill() =>
        await Task.WhenAll(Enumerable.Range(0, Players).Select(static _ => Task.Run(KillAgainAndAgain)));

    /// <summary>The killed process: it notes each checkpoint once it has passed it.</summary>
    [Fact(Explicit = true)]
    public void Play()
    {
        string folder = Environment.GetEnvironmentVariable(FolderVariable)!;
        using var world = Open(folder);
        var managers = new SceneObject("Managers");
        managers.Add<ScenarioManager>();
        managers.Add<UserProfileManager>().LoadFromDevice();
        // Each child carries on from the saved session, so checkpoint names continue with the
        // count: after 40 passed ones the next is "41".
        var session = ScenarioManager.Instance!.CurrentSession = Saved() ?? new Session { ScenarioID = "talk" };
        // It ends by itself if nobody is left to kill it.
        for (int i = session.PassedCheckpoints.Count + 1; world.Clock.RealTime < 30; i++)
        {
            // The length runs from 0 to 199,000 characters and starts again, so the saved data
            // both grows and shrinks between writes.
            session.SetState("answer", new string('x', 1000 * (i % 200)));
            session.PassCheckpoint($"{i}", 1, completeLastCheckpoint: true, PercentageType.Relative);
            ScenarioManager.Instance.SaveCurrentSessionToLocalStorage();
            UserProfileManager.Instance!.UserProfile.DisplayName = $"{i}";
            UserProfileManager.Instance.Save(syncToServer: false);
            // The note must come last. Whatever it names has then been saved in both session and
            // profile, which the parent's lower bounds depend on.
            File.WriteAllText(Path.Combine(folder, "passed"), $"{i}");
        }
    }

    private static void KillAgainAndAgain()
    {
        var folder = Directory.CreateTempSubdirectory("mirevo-killed-");
        Launch(folder.FullName).Dispose();
        for (int i = 0, before = 0; i < Kills; i++)
        {
            PlayAndKill(folder.FullName);
            using var world = Launch(folder.FullName);
            // The note itself may have been cut off.
            _ = int.TryParse(File.ReadAllText(Path.Combine(folder.FullName, "passed")), out int noted);
            int passed = Saved()!.PassedCheckpoints.Count;
            // An unreadable note parses as 0 and one cut from 123 to 12 only lowers the bound;
            // checkpoints found after the previous kill must still be there.
            Assert.InRange(passed, Math.Max(before, noted), int.MaxValue);
            // The profile is saved between the session and the note, so its number may lag behind
            // the session but not behind the note.
            Assert.InRange(int.Parse(UserProfileManager.Instance!.UserProfile.DisplayName ?? "0"), noted, passed);
            before = passed;
        }
        folder.Delete(recursive: true);
    }

    private static void PlayAndKill(string folder)
    {
        string note = Path.Combine(folder, "passed");
        // Emptying the note first means that any content shows this child, and not an earlier one,
        // has passed a checkpoint before it is killed.
        File.WriteAllText(note, "");
        KilledProcess.Run(typeof(KilledTests), nameof(Play), new() { [FolderVariable] = folder }, () => new FileInfo(note).Length > 0, longest: 100);
    }

    private static Session? Saved() => ScenarioManager.Instance!.GetSession(new("talk", null, null));

    /// <summary>The whole application, as a learner would start it again.</summary>
    private static World Launch(string folder)
    {
        var world = Open(folder);
        world.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
        return world;
    }

    private static World Open(string folder)
    {
        Log.Sink = static _ => { };
        var world = new World { StopsOnErrors = true };
        ApplicationCore.AddTo(world, ApplicationFolders.Below(folder), new LaunchContext());
        return world;
    }
}

/*
 * Runs the steps that fetch, stage and unload a room and people named by a customisation, in a
 * graph where a step called "exit" follows. A test puts the customisation in place, enters the
 * node and lets the app run until "exit" is current, which shows that the step under test has
 * ended. NodeApp supplies the app and the session in which results are read.
 */
using Mirevo.App.Tests.Sessions;
using Mirevo.Avatars;
using Mirevo.SceneStaging.Steps;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Packs;
using Mirevo.StepGraph;
using Newtonsoft.Json.Linq;

namespace Mirevo.App.Tests.SceneStaging;

/// <summary>Rooms and people that only a customisation names.</summary>
public sealed class DynamicContentTests : IDisposable
{
    private readonly NodeApp _node = new();

    private TestApp App => _node.App;

    /// <summary>
    /// Null while no step is current, so waiting for "exit" is possible at any moment.
    /// </summary>
    private static string? CurrentStep => StepSequencer.Instance!.CurrentStep?.Name;

    public void Dispose() => _node.Dispose();

    [Fact]
    public void EachFailureIsToldAndTheStepGoesOn()
    {
        // The room and one of two people do not exist. "grace" comes after the one who fails, to
        // show that the rest of the list is still fetched.
        CustomisationsStorage.Current.Use(JObject.Parse("""
            { "environment": { "sceneID": "nowhere" }, "avatars": [{ "avatarID": "nobody" }, { "avatarID": "grace" }] }
            """));
        _node.Enter(new DynamicDownloadableContentNode());
        // The room's message is expected first. The step waits for "Continue" after each, so the
        // second appears once the first is dismissed.
        foreach (string problem in new[] { "The room could not be fetched.", "Somebody could not be fetched." })
        {
            App.RunUntil(() => App.World.Scenes.FindAll<Text>().Exists(text => text.Value.StartsWith(problem)), problem);
            App.Run(1);
            App.Press("Continue");
            App.Run(1);
        }
        App.RunUntil(static () => CurrentStep == "exit");
        // The state keeps the room that was asked for although it could not be fetched.
        Assert.Equal("nowhere", _node.Session.GetState("sceneID"));
        Assert.NotNull(AddressablesManager.Current.FindAvatar("grace"));
    }

    [Fact]
    public void WhoIsMissingAmongThePeopleIsLeftOut()
    {
        // A null entry in the list must be passed over: the session's list then holds the one
        // name, with no gap or separator.
        CustomisationsStorage.Current.Use(JObject.Parse("""
            { "environment": { "sceneID": "meeting-room" }, "avatars": [null, { "avatarID": "grace", "avatarName": "Grace" }] }
            """));
        _node.Enter(new DynamicStagingNode());
        Assert.Equal("Grace", _node.Session.GetState("AVATARS_LIST"));
    }

    [Fact]
    public void WithoutARoomTheLearnerReadsThat()
    {
        // No customisation is put in place here, so no room is named. The learner gets error E021,
        // and the step still ends.
        _node.Enter(new DynamicDownloadableContentNode());
        App.RunUntil(() => App.Errors.Exists(static error => error.Message.Contains("E021", StringComparison.Ordinal)));
        App.RunUntil(static () => CurrentStep == "exit");
    }

    [Fact]
    public void EverybodyGoesWithTheRoom()
    {
        // Somebody must be loaded and present first, or the check after unloading would pass
        // without proving anything.
        var load = AddressablesManager.Current.LoadAvatarAsync("grace");
        App.RunUntil(() => load.IsCompleted);
        Assert.NotNull(AvatarManager.Instance!.LoadAvatar("Grace", "grace"));
        _node.Enter(new DynamicDownloadableContentNode { Mode = DynamicDownloadableContentSequence.Mode.Unload });
        App.RunUntil(static () => CurrentStep == "exit");
        Assert.Null(AvatarManager.Instance.GetAvatar("Grace"));
        // The screen stays fully faded, so the learner does not see the place being emptied.
        Assert.Equal(1, ScreenFade.Active!.Amount, 3);
    }
}

/*
 * Checks the components that content files add by name to rooms, people, seats, panels and slides.
 * Most tests play a unit on a Stage, whose entries are given as JSON, and then look at the objects
 * in the scene. The last two play nothing: they hand files to Check, which writes them to a
 * temporary folder, runs the content check there and returns the faults it found.
 */
using Mirevo.Avatars;
using Mirevo.Avatars.Seats;
using Mirevo.Core.Content;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Hosting;
using Mirevo.SceneStaging;
using Mirevo.SceneStaging.Props;
using Mirevo.SceneStaging.Screens;
using Mirevo.Sessions.Steps;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph.Nodes;
using Mirevo.UI;
using Mirevo.UI.Meters;
using Mirevo.UI.Placement;
using Newtonsoft.Json.Linq;

namespace Mirevo.App.Tests.SceneStaging;

/// <summary>
/// In an entry, "on" names the object that gets the component, "new" makes an object for it, and
/// "component" names the class. The other keys are fields of that class.
/// </summary>
public sealed class ComponentFilesTests
{
    [Fact]
    public void AUnitsComponentsLiveInItsScenesAndEndWithIt()
    {
        // Order matters here: the second entry finds "Radio" because the first has made it. In the
        // last entry the call of "tag" has no "with", so its value has to come from the state
        // "mood", while "activeSelf" brings its own.
        using var stage = new Stage("""
            { "on": "Plant", "new": "Radio", "component": "AudioSource", "clip": "busPasses", "loop": true },
            { "on": "Radio", "component": "TargetableAudioObject", "path": "bus", "fadeInOutTime": 1 },
            { "on": "User", "component": "SimpleRotater", "sped": 3 },
            { "on": "User/LeftHand", "new": "Ring", "component": "SimpleRotater" },
            { "on": "Seat7", "component": "SimpleRotater" },
            { "new": "Begin", "component": "SetupFromSessionState", "stateKey": "mood", "stateTarget": [
                { "triggerType": "Call", "target": "Grace", "call": "tag" },
                { "triggerType": "ScriptTarget", "target": "bus", "animationID": "play" },
                { "triggerType": "Call", "target": "Grace/LeftHand", "call": "activeSelf", "with": false }] }
            """);
        // Somebody must be embodied before the unit starts, as two of the entries are put on
        // "User".
        stage.Embody("anna");
        stage.Play(Stage.Meeting("Grace"));

        var radio = Stage.Rooms.FindInRoom("Radio")!;
        // With both "on" and "new", the new object becomes a child of the one named.
        Assert.Equal("Plant", radio.Parent!.Name);
        Assert.True(radio.Get<AudioSource>() is { IsPlaying: true, Loop: true });
        var grace = Stage.People.GetAvatar("Grace")!.Object;
        Assert.Equal("calm", grace.Tag);
        Assert.False(grace.GetChild("LeftHand").ActiveSelf);
        var user = Stage.People.UserAvatar!.Object;
        Assert.NotNull(user.FindChild("Ring"));
        // A wrong field costs just the entry it stands in: "Ring", also on the learner, was made
        // all the same.
        Assert.Contains(stage.App.Lines, static line => line.Text.Contains("SimpleRotater is left out: there is no field \"sped\""));

        // The radio goes with its room, but the learner outlives the unit. What the unit hung on
        // them must therefore be taken off separately, which is why "Ring" is looked for on a user
        // who still exists.
        ApplicationExtensions.StopUnitPlay();
        stage.App.RunUntil(() => !radio.Exists());
        Assert.True(user.Exists());
        Assert.Null(user.FindChild("Ring"));
    }

    [Fact]
    public void PeopleAndSeatsAreDressedAndFittedByName()
    {
        // The entry for "Seat1" names a component that the seat already has, and the two on
        // "Plant" name the same class twice. The counts below tell these cases apart.
        using var stage = new Stage("""
            { "on": "Grace", "component": "Avatar_ClothesAttach", "outfit": "people:outfits/amina/casual_shirt.glb" },
            { "on": "Grace", "component": "AvatarHandCollisions" },
            { "on": "Seat1", "component": "AvatarSeat", "seatHeight": 0.4 },
            { "on": "Plant", "component": "SeatOccupancyActivator", "seat": "Seat1", "disabledWhenOccupied": ["Plant"] },
            { "on": "Plant", "component": "SeatOccupancyActivator", "seat": "Seat1", "enabledWhenOccupied": ["Door"] }
            """);
        stage.Play(Stage.Meeting("Grace") with { Seats = ["Seat1"] });

        var seat = Stage.Rooms.GetSeat("Seat1")!;
        var plant = Stage.Rooms.FindInRoom("Plant")!;
        // An AvatarSeat is fitted in place, so there is still one, now with the height 0.4.
        // Activators add up to two, since an object may have several.
        Assert.Equal((1, 2, 0.4f), (seat.Object.Components.OfType<AvatarSeat>().Count(), plant.Components.OfType<SeatOccupancyActivator>().Count(), seat.SeatHeight));
        Assert.False(plant.ActiveSelf);
        var grace = Stage.People.GetAvatar("Grace")!.Object;
        // Grace starts on "Seat1", which hides the plant; moving her to "Seat2" frees the seat and
        // brings it back. The activators sit on the plant itself, so they must hear of the change
        // while their own object is inactive.
        grace.Get<Avatar>().PlaceInSeat(Stage.Rooms.GetSeat("Seat2"));
        Assert.True(plant.ActiveSelf);
        Assert.NotNull(grace.FindChild("LeftHand collider"));
        // The outfit is loaded from a file and turns up some frames later. Once it is there, the
        // body below it is hidden.
        stage.App.RunUntil(() => grace.FindChild("casual_shirt") is not null);
        Assert.False(grace.GetChild("Body").ActiveSelf);
    }

    [Fact]
    public void TheLearnersOwnSeatIsFittedBeforeTheySitDown()
    {
        // Both entries depend on the moment when the learner sits down. Were "onOccupiedChanged"
        // set after that, the door would stay active. With "invert", the plant is hidden from
        // "UserSeat" instead of shown.
        using var stage = new Stage("""
            { "on": "Plant", "component": "VisibleFromUserSeat", "avatarSeats": ["UserSeat"], "invert": true },
            { "on": "UserSeat", "component": "AvatarSeat", "onOccupiedChanged": [{ "triggerType": "Call", "target": "Door", "call": "activeSelf", "with": false }] }
            """);
        stage.Embody("anna");
        stage.Play(Stage.Meeting("Grace"));
        Assert.Equal((false, false), (Stage.Rooms.FindInRoom("Plant")!.ActiveSelf, Stage.Rooms.FindInRoom("Door")!.ActiveSelf));
    }

    /// <summary>One method sends a board to a place, another of the same name only back to its own.</summary>
    [Theory]
    [InlineData("\"with\": \"Left\"", PositionForUser.CSPivot.Left)]
    [InlineData("\"target\": \"Board\"", PositionForUser.CSPivot.Top)]
    [InlineData("\"with\": \"Lef\"", PositionForUser.CSPivot.Top)]
    public void ACallReachesTheMethodThatTakesWhatIsGiven(string given, PositionForUser.CSPivot place)
    {
        // "Left" can be read as a place, so the board is sent there. The second row merely repeats
        // the target and gives no value, so the board goes back to its own place, "Top". "Lef" is
        // no place, and the board stays where it was.
        using var stage = new Stage($$"""
            { "new": "Board", "component": "PositionForUser", "screenPivot": "Top" },
            { "on": "Seat1", "component": "AvatarSeat", "onOccupiedChanged": [
                { "triggerType": "Call", "target": "Board", "call": "setPosition", {{given}} },
                { "triggerType": "Call", "target": "Board", "call": "tag", "with": "called" }] }
            """);
        stage.Play(Stage.Meeting("Grace") with { Seats = ["Seat1"] });
        var board = stage.App.World.Scenes.Find<PositionForUser>()!;
        // The tag is set by the second call, so "called" shows that the triggers ran, even where
        // the first one had no effect.
        Assert.Equal(("called", place), (board.Object.Tag, board.ScreenPivot));
    }

    [Theory]
    [InlineData("Message/Button1", "Button1")]
    [InlineData("title", "title")] // The screen of the room has one, too.
    public void APanelGetsItsComponentsAsSoonAsItIsMade(string on, string part)
    {
        using var stage = new Stage();
        stage.Play(Stage.Meeting("Grace"));
        // The slide is up before the panel is made, so "title" can be found in two places and the
        // panel's own has to win.
        WorldSpaceDisplayScreen.FindByName("TV")!.ChangeScreenSlide(new SlideTrigger { ID = "time", SlidePrefab = "Points", LocalisationID = "hello" });
        // A delay without events does nothing. It serves as a mark that can be found by its type.
        var entry = new JObject { ["on"] = on, ["component"] = "EventDelay", ["events"] = new JArray() };
        Stage.Begin(new GenericStepNode { Prefab = new MessageTemplate { Term = "hello", Components = [new(entry)] } });
        EventDelay? made = null;
        // Inactive objects count as well, because the part that gets the component may be hidden
        // when it is made.
        stage.App.RunUntil(() => (made = stage.App.World.Scenes.FindAll<EventDelay>(inactive: true).FirstOrDefault()) is not null);
        var host = made!.Object;
        // The name alone would also fit the title on the room's screen; a DialogUI above it proves
        // that the host belongs to the panel.
        Assert.Equal((part, true), (host.Name, host.FindInParents<DialogUI>() is not null));
    }

    [Fact]
    public void WhatASlideBringsGoesWithIt()
    {
        using var stage = new Stage();
        stage.Play(Stage.Meeting("Grace"));
        var screen = WorldSpaceDisplayScreen.FindByName("TV")!;
        var slide = new SlideTrigger { ID = "time", SlidePrefab = "Points", LocalisationID = "hello" };
        // Without "on", the new object goes below the slide itself. The copy made by "with" leaves
        // the plain slide free of components for the second half of the test.
        screen.ChangeScreenSlide(slide with { Components = [new(JObject.Parse("""{ "new": "now", "component": "Clock", "fakeStartTime": "9:05", "displayFormat": "HH:mm" }"""))] });
        stage.App.RunFrame();
        // The start "9:05" is shown as "09:05", since "HH" pads the hour to two digits.
        Assert.Equal("09:05", screen.Slide!.GetChild("now").Get<Text>().Value);

        // The ID is the same as before, yet the clock must go. The search includes inactive
        // objects, so hiding it would not be enough.
        screen.ChangeScreenSlide(slide);
        stage.App.RunFrame();
        Assert.Null(screen.Slide!.FindInChildren<Clock>(inactive: true));
    }

    /// <summary>Whatever its fields are, a class that cannot be read must not end the check, or a unit.</summary>
    [Fact]
    public void EveryComponentCanBeNamed()
    {
        // Takes the component classes of two assemblies by reflection, so a new one is covered
        // without a change here. Abstract and nested classes are left out.
        var names = new[] { typeof(EventDelay).Assembly, typeof(Component).Assembly }.SelectMany(static assembly => assembly.GetTypes())
            .Where(static type => type.IsSubclassOf(typeof(Component)) && type is { IsAbstract: false, IsNested: false }).Select(static type => type.Name).ToList();
        // The field "nothing" makes the check complain about a class whose fields it could read,
        // which gives one message to count for it.
        var entries = names.Select(static name => new JObject { ["component"] = name, ["nothing"] = 1 });
        var faults = Check(("rooms/environments.json", $$"""{ "environmentInfos": [{ "id": "office", "components": {{new JArray(entries)}} }] }"""));
        // A class may be refused before its fields are looked at, because there is one already or
        // because it belongs to a step. Otherwise its message names the unknown field and, after
        // the semicolon, goes on to those it knows.
        string[] refused = [.. faults.Select(static fault => fault.Text).Where(static text => text.Contains("there can be no second") || text.Contains("belongs to a step"))];
        string[] read = [.. faults.Select(static fault => fault.Text).Where(static text => text.Contains("there is no field \"nothing\"; ", StringComparison.Ordinal))];
        // The two groups must add up to the number of classes. One that ended in any other
        // message, or in none, would leave the sum short.
        Assert.Equal(names.Count, refused.Length + read.Length);
        // One class is asked for by name, so that refusals alone could not pass the test.
        Assert.Contains(read, static text => text.StartsWith("CameraShake: ", StringComparison.Ordinal));
    }

    [Fact]
    public void EachMistakeIsNamedWithFileAndLine()
    {
        var faults = Check(
            ("rooms/environments.json", """
                { "environmentInfos": [{ "id": "office", "components": [
                  { "on": "Door", "component": "EventDelay", "events": [{ "id": "late", "delay": 2, "onDelayComplete": [{ "triggerType": "Call", "target": "TV", "call": "resetDisplay" }] }] },
                  { "on": "Dor", "component": "EventDelay" },
                  { "on": "Door", "component": "EventDlay" },
                  { "component": "AudioController" },
                  { "component": "MessageSequence" },
                  { "on": "Plant", "new": "Radio", "component": "AudioSource",
                    "clip": "busPases",
                    "lop": true,
                    "volume": "loud" },
                  { "on": "Radio", "component": "TargetableAudioObject", "fadeInOutTime": null }
                ] }] }
                """),
            ("units/talk/scenario.json", """
                { "graph": "graph", "castGroups": [{ "cast": [{ "character": "Grace", "bankID": "grace" }] }],
                  "components": [
                  { "on": "Grace/LeftHand", "component": "SimpleRotater" },
                  { "on": "Walter", "component": "SimpleRotater" },
                  { "component": "SetupFromSessionState",
                    "stateTarget": [{ "triggerType": "Call", "target": "Grace", "call": "SetEmotion" },
                      { "triggerType": "Cal" }] }
                ] }
                """),
            ("units/talk/graph.json", """
                { "name": "Talk", "links": [], "nodes": [
                  { "id": "stage", "kind": "StagingNode", "fields": { "staging": { "scene": "rooms:office.glb" } } },
                  { "id": "a", "kind": "GenericStepNode", "fields": { "prefab": { "template": "Message", "term": "a", "components": [
                    { "on": "Button1", "component": "SimpleRotater", "speed": 1 }
                  ] } } },
                  { "id": "b", "kind": "TriggerNode", "fields": { "triggers": [
                    { "triggerType": "Call", "target": "Door", "call": "explode" },
                    { "triggerType": "Call", "target": "Gate", "call": "activeSelf", "with": false }] } }
                ] }
                """));

        // So small a folder may lead to faults about other things. Those of other files are left
        // out, and so are those that contain " in graph ".
        string[] files = ["rooms/environments.json", "units/talk/scenario.json", "units/talk/graph.json"];
        // Faults are expected by file name and then by line. Each is cut at the first comma that
        // is followed by a quote, so of a list of suggestions just the first is compared: the
        // nearest name has to lead, and the rest of the list may change.
        Assert.Equal(
            """
            rooms/environments.json:3: there is nobody and nothing named "Dor"; there are "Door"
            rooms/environments.json:4: there is no component "EventDlay"; there are "EventDelay"
            rooms/environments.json:5: there is one "AudioController" already, and there can be no second
            rooms/environments.json:6: "MessageSequence" belongs to a step: a graph names it
            rooms/environments.json:8: AudioSource: there is no sound "busPases"; there are "busPasses"
            rooms/environments.json:9: AudioSource: there is no field "lop"; there are "loop"
            rooms/environments.json:10: AudioSource: "volume": Could not convert string to double: loud
            rooms/environments.json:11: TargetableAudioObject: "fadeInOutTime" cannot be empty
            units/talk/graph.json:4: SimpleRotater: "speed": Error converting value 1 to type 'System.Numerics.Vector3'
            units/talk/graph.json:7: no component has a method or field "explode"
            units/talk/graph.json:8: there is nobody and nothing named "Gate"; there are "Grace"
            units/talk/scenario.json:4: there is nobody and nothing named "Walter"; there are "Camera"
            units/talk/scenario.json:5: SetupFromSessionState: the field "stateKey" is missing
            units/talk/scenario.json:7: SetupFromSessionState: "triggerType": there is no "Cal"; there are "Call"
            """,
            string.Join('\n', faults.Where(fault => files.Contains(fault.File) && !fault.Text.Contains(" in graph ")).Select(static fault => $"{fault}".Split(", \"")[0])));
    }

    /// <summary>
    /// The faults are returned after the folder is gone, so callers can rely on their text but not
    /// on the files they name.
    /// </summary>
    private static IReadOnlyList<ContentFault> Check(params IEnumerable<(string File, string Text)> files)
    {
        var folder = Directory.CreateTempSubdirectory("mirevo-test-");
        try
        {
            foreach (var (file, text) in files)
            {
                // Names may contain folders, so the parent is made before the text is written.
                string path = Path.Combine(folder.FullName, file);
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                File.WriteAllText(path, text);
            }
            // The real sound bank and room supply the names that are suggested, such as
            // "busPasses" and "Door". The folder "sounds" is made here, but "rooms" exists only
            // because the callers pass a file in it; without one, the copy of the room would fail.
            Directory.CreateDirectory(Path.Combine(folder.FullName, "sounds"));
            foreach (string ours in new[] { "sounds/bank.json", "rooms/office.glb" })
                File.Copy(ContentFolder.PathOf(ours), Path.Combine(folder.FullName, ours));
            return ContentCheck.RunAll(folder.FullName);
        }
        finally
        {
            // Runs even if writing or checking throws, so no test leaves its folder behind.
            folder.Delete(recursive: true);
        }
    }
}

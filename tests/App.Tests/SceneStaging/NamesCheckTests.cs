/*
 * Checks that NamesCheck finds names in a unit's files which nothing in the content answers to.
 * The constructor builds a content folder with the real rooms and people linked in and a unit
 * "talk" that has a small scenario. A test writes the files it needs with Write, and FindFaults
 * then runs the check over the whole folder and returns the faults as text. Because rooms and
 * people are real, the seats, views and movements expected here must exist in them.
 */
using Mirevo.Core.Content;
using Mirevo.Engine.Hosting;
using Mirevo.SceneStaging.Directions;

namespace Mirevo.App.Tests.SceneStaging;

public sealed class NamesCheckTests : IDisposable
{
    /// <summary>
    /// Two people in the cast and the shared camera views. It is written for each test; one that
    /// needs other views overwrites it.
    /// </summary>
    private const string Scenario = """{ "castGroups": [{ "cast": [{ "character": "Grace", "bankID": "grace" }, { "character": "Walter", "bankID": "walter" }] }], "cameraDirectionBank": "rooms:cameras.json" }""";

    /// <summary>
    /// A folder of its own for each test case, so files of one case cannot cause faults in another.
    /// </summary>
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("mirevo-test-");

    /// <summary>
    /// Links save copying the real content. Just "units" is a real folder here, so the shipped
    /// units are not checked along with "talk".
    /// </summary>
    public NamesCheckTests()
    {
        foreach (string shared in new[] { "rooms", "people" })
            Directory.CreateSymbolicLink(Path.Combine(_folder.FullName, shared), ContentFolder.PathOf(shared));
        Write("scenario.json", Scenario);
    }

    /// <summary>
    /// Removes the links themselves and not what they point to, so the real rooms and people stay.
    /// </summary>
    public void Dispose() => _folder.Delete(recursive: true);

    /// <summary>Each would end the unit, or leave somebody out of it.</summary>
    [Theory]
    [InlineData(""" "scene": "rooms:ofice.glb" """, "there is no room \"rooms:ofice.glb\"; there are \"rooms:office.glb\", ")]
    [InlineData(""" "scene": "rooms:office.glb", "characters": ["Grase"] """, "there is no character \"Grase\"; there are \"Grace\", ")]
    [InlineData(""" "scene": "rooms:office.glb", "characters": ["Grace"], "seats": ["Seat 1"] """, "there is no seat \"Seat 1\"; there are \"Seat1\", ")]
    [InlineData(""" "scene": "rooms:office.glb", "userSeat": "Seat9" """, "there is no seat \"Seat9\"")]
    [InlineData(""" "scene": "rooms:office.glb", "characters": ["Grace", "Walter"], "seats": ["Seat1", "seat1"] """, "two people want to sit on \"Seat1\"")]
    [InlineData(""" "scene": "rooms:quiet_room.glb", "characters": ["Grace"] """, "the room has too few places for the learner and 1 others")]
    [InlineData(""" "scene": "rooms:meeting_room.glb", "characters": ["Grace", "Walter", "Grace", "Walter", "Grace", "Walter"] """, "the room has too few places")]
    [InlineData(""" "scene": "rooms:office.glb", "props": [{ "prefab": "rooms:props/phone.glb", "location": "TableSeat2" }] """, "there is no place \"TableSeat2\"; there are \"TableSeat1\", ")]
    [InlineData(""" "startAvatarDirection": [{ "subject": "Grace", "animation": "idel" }] """, "there is no movement \"idel\"; there are \"idle\", ")]
    [InlineData(""" "startAvatarDirection": [{ "subject": "Grace", "lookAt": "Waltr" }] """, "there is no character or thing to look at \"Waltr\"; there are \"Walter\", ")]
    [InlineData(""" "characterInfo": [{ "outfitID": "bussiness_suit" }] """, "there is no outfit \"bussiness_suit\"; there are \"business_suit\", ")]
    [InlineData(""" "startCameraInstruction": { "cameraDirectionID": "tabel" } """, "there is no view \"tabel\"; there are \"table\", ")]
    [InlineData(""" "scene": "rooms:auditorium.glb", "spawnCrowdAvatars": true """, "an audience also needs \"usesLODAvatars\": true in unit.json")]
    [InlineData(""" "scene": "rooms:office.glb", "startCameraInstruction": { "cameraDirectionID": "room" } """, "this room has no view \"room\"; there are \"door\", ")]
    [InlineData(""" "scene": "rooms:office.glb", "characters": ["{{who}}", "grace=anna"], "seats": ["", "SEAT1"], "startAvatarDirection": [{ "subject": "Grace", "animation": "move_SeatDoor", "lookAt": "Window" }] """, null)]
    public void WhatAStagingCannotFindIsNamedWithItsLine(string staging, string? fault)
    {
        Write("graph.json", $$"""{ "nodes": [{ "kind": "StagingNode", "fields": { "staging": {{'\n'}}{ {{staging}} } } }] }""");
        var faults = FindFaults();
        // One mistake must give one fault, not several that follow from it. Just the beginning is
        // compared, because a list of the existing names may follow.
        if (fault is null)
            Assert.Empty(faults);
        else
            Assert.StartsWith($"units/talk/graph.json:2: {fault}", Assert.Single(faults));
    }

    [Fact]
    public void AUnitsOwnViewStandsBeforeTheSharedOneOfThatName()
    {
        // The office lacks the place of the shared view "room", which is a fault in the cases
        // above. Here the unit's own "room" points to CameraTable, which the office has, so an
        // empty result proves that its own view was taken.
        Write("scenario.json", """{ "cameraDirectionBank": { "genericCameraDirections": "rooms:cameras.json", "directions": [{ "id": "room", "locationID": "CameraTable" }] } }""");
        Write("graph.json", """{ "staging": { "scene": "rooms:office.glb", "startCameraInstruction": { "cameraDirectionID": "room" } } }""");
        Assert.Empty(FindFaults());
    }

    /// <summary>Such a unit can play in any room. What it brings itself is there all the same.</summary>
    [Fact]
    public void PropsAreThereWhereverACustomisationBringsThePeople()
    {
        // The second node names no room, yet somebody looks at "telephone". That name comes from
        // the file of the prop that the first node brings.
        Write("graph.json", """
            { "nodes": [
              { "kind": "StagingNode", "fields": { "staging": { "scene": "rooms:office.glb", "props": [{ "prefab": "rooms:props/telephone.glb", "location": "TableMiddle" }] } } },
              { "kind": "DynamicStagingNode", "fields": { "startAvatarDirection": [{ "subject": "Grace", "lookAt": "telephone" }] } }
            ] }
            """);
        Assert.Empty(FindFaults());
    }

    [Fact]
    public void LinesAndCardsAreCheckedWhateverElseTheyHave()
    {
        Write("graph.json", """{ "nodes": [{ "kind": "StagingNode", "fields": { "staging": { "scene": "rooms:office.glb" } } }] }""");
        // Two names here are wrong, a room and a person. The list also lacks "walter", whom the
        // scenario's cast needs, and this is the last fault expected.
        Write("unit.json", """{ "scenes": ["rooms:office.glb", "rooms:kitchen.glb"], "castAvatars": ["grace", "gracie"] }""");
        Write("rounds/first/script.json", """
            { "type": "Script", "sections": [{ "id": "all", "parts": [
              { "id": "a", "character": "Grase" },
              { "id": "b", "character": "Grace", "animations": [{ "animation": "tlak" }] },
              { "id": "c", "character": "Walter", "animations": [{ "animation": "talk", "lookAt": "TV" }, { "lookAt": "Television" }] }
            ] }] }
            """);
        // Splitting at the quotation mark leaves the first quoted name of each fault at index 1.
        // The order is part of the check: the unit's lists, then the script's lines from top to
        // bottom, then the cast. "talk" and "TV" are right and must not appear.
        Assert.Equal(["rooms:kitchen.glb", "gracie", "Grase", "tlak", "Television", "walter"], FindFaults().Select(static fault => fault.Split('"')[1]));
    }

    /// <summary>
    /// Reads the folder anew at each call, so whatever a test wants checked must be written before.
    /// </summary>
    private List<string> FindFaults()
    {
        var report = new ContentReport(_folder.FullName);
        new NamesCheck().Run(report);
        return [.. report.Faults.Select(static fault => fault.ToString())];
    }

    /// <summary>
    /// The path is relative to the unit "talk". Missing folders are made, as for
    /// "rounds/first/script.json", and an existing file is replaced.
    /// </summary>
    private void Write(string file, string text)
    {
        string path = Path.Combine(_folder.FullName, "units", "talk", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}

/*
 * Checks recording together with the parts of the app that feed it and end it. The first test
 * types an answer, attaches head movement, and reads both turns back to see that neither takes
 * over the other's data. The second opens a session inside a running unit and checks that leaving
 * the unit or resetting the profile deletes the folder.
 */
using Mirevo.App.Tests.Analysis;
using Mirevo.App.Tests.Sessions;
using Mirevo.Avatars.Motion;
using Mirevo.Dialogs.Recording;

namespace Mirevo.App.Tests.Dialogs;

public sealed class RecordedAnswerTests
{
    /// <summary>A typed turn may end before its answer is measured.</summary>
    [Fact]
    public void EachAnswerKeepsItsOwnWordsAndMovement()
    {
        using var app = new AnswerApp();
        var recording = new SceneObject("Recording").Add<DialogRecordingManager>();
        recording.InitializeSession("test");
        // The rotation has length 1, since 0.36 + 0.64 = 1. The tiny 1e-7 must also come back from
        // disk unchanged, because the poses are compared as they are, without a tolerance.
        var pose = new PointerCaptureFrame(new Vector3(1, 2.5f, 1e-7f), new Quaternion(0, 0.6f, 0, 0.8f));
        recording.StartUserTurn();
        var take = app.Type("First.");
        // The movement is attached while the turn is still open. The second turn gets none, so its
        // Motion must load as null and not repeat this one.
        take.Motion = new CaptureSession { Fps = 24 };
        take.Motion.Add(new CaptureFrame { Time = 0.5f, Head = pose });
        recording.StopTurn();
        recording.StartUserTurn()!.SetUserTranscript("Second.");
        recording.StopTurn();

        var turns = recording.LoadTurns(recording.CurrentSessionID).Select(turn =>
        {
            var load = recording.LoadTurnFromDisk(recording.CurrentSessionID, turn.TurnId, turn.TurnType);
            app.Wait(load);
            return (UserDialogTurnData)load.GetAwaiter().GetResult()!;
        }).ToList();
        Assert.Equal(["First.", "Second."], turns.Select(static turn => turn.Transcript));
        Assert.Equal(pose, turns[0].Motion!.Frames.Single().Head);
        Assert.Null(turns[1].Motion);
    }

    [Theory]
    [InlineData("unit")]
    [InlineData("profile")]
    public void WhatWasSaidGoesWithTheUnitAndTheLearner(string left)
    {
        using var app = new UnitApp("unit");
        app.Play("unit");
        DialogRecordingManager.Instance!.InitializeSession("test");
        string folder = Path.Combine(app.App.Folder, "data", "DialogRecordings");
        // Without this check the test would also pass if the folder had never been made.
        Assert.True(Directory.Exists(folder));
        if (left == "unit")
            UnitApp.Units.LeaveModule();
        else
            UserProfileManager.Instance!.Reset();
        app.App.Run(0.1);
        Assert.False(Directory.Exists(folder));
    }
}

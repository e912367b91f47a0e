/*
 * Builds a report button and a panel in which a developer describes a fault while a unit plays,
 * and sends the words with a log and a picture to the issue tracker. ShowButton decides whether
 * the button shows, and runs when the step graph's count changes and when the panel opens or
 * closes. The panel's "Send" button starts UploadCR, which locks the field, waits for the end of
 * the frame and lets Send write both files, upload them and then post the story with their ids.
 * The flag _submitting bars a second report and keeps the typed text meanwhile.
 */
using System.Collections;
using Mirevo.DevTools.Logs;
using Mirevo.DevTools.Overlays;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;
using SkiaSharp;

namespace Mirevo.DevTools.Reports;

/// <summary>
/// Lets developers report a fault from within a unit, which waits meanwhile: their words go to the issue tracker with a picture
/// and the log. It speaks English, as the log does.
/// </summary>
public sealed class FeedbackTool : Component
{
    /// <summary>Below the menus.</summary>
    private const int Order = ScreenFade.DrawingOrder - 1;

    private const float Width = 304;
    private const int CommentLines = 4;

    /// <summary>Seconds for which a success shows.</summary>
    private const float StatusTime = 2;

    private Canvas _canvas = null!;
    private Button _reportButton = null!;
    private Column _feedbackPanel = null!;
    private TextField _commentInput = null!;
    private Button _submitButton = null!;
    private Text _sendStatus = null!;
    private bool _submitting;

    /// <summary>The last unit that has an epic of its own decides where reports go.</summary>
    private string _epicID = "3382";

    /// <summary>Writes what the screen shows into a file, at the end of a frame.</summary>
    public Action<string> SaveScreen { get; set; } = SavePicture;

    public static string CreateDescription()
    {
        var profile = UserProfileManager.Instance!.UserProfile;
        return $"""
            [Reported By]: {profile.DisplayName}
            [Reporter ID]: {profile.ID}
            [Current Avatar]: {profile.CurrentAvatar}
            [User Type]: {profile.Type}
            [App Version]: {AppSettings.BuildVersion}
            [App Platform]: {AppSettings.Platform}
            """;
    }

    protected override void OnCreate()
    {
        _canvas = Object.Add<Canvas>();
        (_canvas.Order, _canvas.IsOnTop) = (Order, true);
        _reportButton = _canvas.AddIconButton("bug_report", "developer/report", Open).Pin(Anchor.Left, Metrics.MarginX);
        _feedbackPanel = _canvas.AddPanel(Surface.Strip, Space.Normal, Space.Small).Sized(Width).Pin(Anchor.Left, Metrics.MarginX);
        _feedbackPanel.AddText("What is wrong?", TypeStyle.Heading);
        _commentInput = _feedbackPanel.AddChild<TextField>();
        _commentInput.Lines = CommentLines;
        _feedbackPanel.AddChild<DebugReportMode>();
        _sendStatus = _feedbackPanel.AddText("", TypeStyle.BodySmall);
        var answers = _feedbackPanel.AddRow(Space.Tiny, Align.End);
        answers.AddButton("Close", HideReportFeedbackPanel);
        _submitButton = answers.AddButton("Send", () => StartRoutine(UploadCR()), ControlStyle.Primary);
        _feedbackPanel.Object.ActiveSelf = false;
        _feedbackPanel.Object.Add<PauseHold>();
    }

    protected override void OnStart()
    {
        StepSequencer.Instance?.OnGraphCountChange += ShowButton;
        ShowButton();
    }

    protected override void Update() => _submitButton.IsInteractable = !_submitting && _commentInput.Value.Length > 0;

    protected override void OnDestroy() => StepSequencer.Instance?.OnGraphCountChange -= ShowButton;

    private static void SavePicture(string path)
    {
        // Needs a finished frame, for which UploadCR waits. Both usings end with the method, so
        // the file is closed before SendFile reads it.
        using var picture = World.Current.Services.Get<Renderer>().ReadScreen();
        using var file = File.Create(path);
        picture.Encode(file, SKEncodedImageFormat.Png, quality: 100);
    }

    private static bool TrySave(Action<string> save, string path)
    {
        // A file that cannot be written yields false and a log entry, so that the other one can
        // still go. Other kinds of error pass on to the caller.
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            save(path);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            MVLogger.Error("Report", $"{Path.GetFileName(path)} cannot be written: {error.Message}");
            return false;
        }
    }

    /// <summary>The button is there for developers, and only while a unit plays.</summary>
    private void ShowButton()
    {
        bool isInside = StepSequencer.Instance is { InsideContent: true };
        // When a unit ends under an open panel, closing it calls ShowButton again; by then the
        // panel is inactive, so this goes one level deep and no further.
        if (!isInside && _feedbackPanel.Object.ActiveSelf)
            HideReportFeedbackPanel();
        _reportButton.Object.ActiveSelf = isInside && Keys.DeveloperMode.Value && !_feedbackPanel.Object.ActiveSelf;
    }

    private void Open()
    {
        _feedbackPanel.Object.ActiveSelf = true;
        ShowButton();
        UserInterface.Of(World).Selection.Select(_commentInput.Object);
    }

    private void HideReportFeedbackPanel()
    {
        // Comes before ShowButton, which closes an active panel outside a unit by calling this
        // method and would otherwise do so without end.
        _feedbackPanel.Object.ActiveSelf = false;
        ShowButton();
        _sendStatus.Value = "";
        // UploadCR reads the field only after its wait, so closing the panel in between must not
        // empty it. The text also stays for another try if sending fails.
        if (!_submitting)
            _commentInput.Value = "";
    }

    private IEnumerator UploadCR()
    {
        if (!FeedbackReport.CanBeSent)
        {
            _sendStatus.Value = "Submission Failed - The settings tracker/endpoint and tracker/token are missing";
            yield break;
        }
        _submitting = true;
        _commentInput.IsInteractable = false;
        _sendStatus.Value = "Submitting...";
        if (ScenarioManager.Instance?.CurrentUnitInfo is { FeedbackAvailable: true } unit)
            _epicID = unit.EpicID;
        yield return Wait.EndOfFrame;
        // Send runs without a break up to its first await, so both files are written in this very
        // frame, before the coroutine gives way.
        var sending = Send(_commentInput.Value, CreateDescription());
        yield return sending;
        _submitting = false;
        _commentInput.IsInteractable = true;
        // The task is done by now, so this does not block. On false, the words and the message of
        // failure stay for another try.
        if (!sending.GetAwaiter().GetResult())
            yield break;
        _commentInput.Value = "";
        yield return Wait.RealSeconds(StatusTime);
        // Another report may have begun during the wait, and its status must stay.
        if (!_submitting)
            _sendStatus.Value = "";
    }

    /// <summary>Begins at the end of a frame.</summary>
    /// <returns>Whether the report has arrived, though maybe without its files.</returns>
    private async Task<bool> Send(string comment, string description)
    {
        string folder = World.Services.Get<ApplicationFolders>().PersistentData;
        long time = World.Clock.UtcNow.ToFileTimeUtc();
        (string Name, string Path, Action<string> Save)[] files =
        [
            ("log", Path.Combine(folder, $"log{time}.txt"), SaveLog),
            ("screenshot", Path.Combine(folder, $"screenshot{time}.png"), SaveScreen),
        ];
        // ToList runs the saves here and once. Left lazy, the query would save again for Except
        // and for the loop, the latter across awaits in later frames.
        var written = files.Where(static file => TrySave(file.Save, file.Path)).ToList(); // Before anything else is drawn.
        List<int> ids = [];
        List<string> missing = [.. files.Except(written).Select(static file => file.Name)];
        foreach (var (name, path, _) in written)
        {
            if (await FeedbackReport.SendFile(path) is { } id)
                ids.Add(id);
            else
                missing.Add(name);
            PatientFile.Delete(path);
        }
        // Sent even if no file arrived, with an empty list of ids. If the log was not written and
        // the picture not uploaded, the status ends in "without the log and the screenshot".
        bool hasArrived = await FeedbackReport.SendStory(comment, _epicID, description, ids);
        _sendStatus.Value = !hasArrived ? "Submission Failed - Please contact Mirevo Dev team"
            : missing.Count == 0 ? "Submission Sent"
            : $"Submission Sent, but without the {string.Join(" and the ", missing)}";
        return hasArrived;

        static void SaveLog(string path) =>
            File.WriteAllText(path, DebugLogFormatter.FormatLogs(MVLogger.GetAllLogs(), DebugLogFormatter.DebugType.RichText));
    }
}

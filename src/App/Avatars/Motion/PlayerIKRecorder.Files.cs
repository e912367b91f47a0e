using Newtonsoft.Json;

namespace Mirevo.Avatars.Motion;

/// <content>Keeps recordings as JSON below the folder "motions" of the application's data.</content>
public sealed partial class PlayerIKRecorder
{
    /// <summary>The file for whoever names none.</summary>
    public string DefaultSavePath { get; set; } = "recording.json";

    /// <exception cref="JsonException">The text is no recording.</exception>
    public static CaptureSession LoadRecordingFromJSON(string text) =>
        JsonConvert.DeserializeObject<CaptureSession>(text) ?? throw new JsonSerializationException("There is no recording.");

    /// <summary>In one line. What was not captured becomes a pose of zeros.</summary>
    public void SaveRecording(string path = "")
    {
        var nowhere = new PointerCaptureFrame();
        var complete = Recording with
        {
            Frames = Recording.Frames.ConvertAll(frame => frame with
            {
                LeftHand = frame.LeftHand ?? nowhere,
                RightHand = frame.RightHand ?? nowhere,
                Pelvis = frame.Pelvis ?? nowhere,
                LeftElbow = frame.LeftElbow ?? nowhere,
                RightElbow = frame.RightElbow ?? nowhere,
            }),
        };
        SafeFile.WriteText(PathOf(path), JsonConvert.SerializeObject(complete) + "\n");
    }

    /// <summary>Without such a file, the recording stays as it was.</summary>
    public void LoadRecording(string path = "")
    {
        string file = PathOf(path);
        if (File.Exists(file))
            Recording = LoadRecordingFromJSON(File.ReadAllText(file));
        else
            MVLogger.Log($"Cannot load {path}", LogClassification.Error);
    }

    private string PathOf(string path)
    {
        string folder = Path.Combine(World.Services.Get<ApplicationFolders>().PersistentData, "motions");
        string file = Path.GetFullPath(Path.Combine(folder, path.Length > 0 ? path : DefaultSavePath));
        return file.StartsWith(folder + Path.DirectorySeparatorChar, StringComparison.Ordinal)
            ? file
            : throw new ArgumentException($"\"{path}\" leads out of the folder for recordings.");
    }
}

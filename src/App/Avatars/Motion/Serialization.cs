/*
 * Serialize writes the session, then the array of its frames, each frame followed by its six poses
 * and each pose by its position and rotation. Deserialize lets NrbfDecoder turn the bytes into
 * records, checks the type of each before use and picks the values by name. Both halves depend on
 * the same member names and on the full names of the types, so renaming one of these record types
 * or moving its namespace makes stored recordings unreadable.
 */
using System.Formats.Nrbf;
using System.Runtime.Serialization;

namespace Mirevo.Avatars.Motion;

/// <summary>Motion recordings as bytes in the .NET Remoting Binary Format. It knows their records and nothing else.</summary>
public static class Serialization
{
    /// <summary>
    /// The order is shared with the array in Write and with the indices in ReadFrame; all three
    /// have to change together.
    /// </summary>
    private static readonly string[] _poses = ["head", "leftHand", "rightHand", "pelvis", "leftElbow", "rightElbow"];

    public static byte[] Serialize(CaptureSession session)
    {
        using var writer = new NrbfWriter();
        // The array type given for "frames" becomes a reference to the array begun below, which is
        // why the frames can follow after the session's other values.
        writer.Write(typeof(CaptureSession), [
            ("frameCount", session.FrameCount),
            ("fps", session.Fps),
            ("startTime", session.StartTime),
            ("frames", typeof(CaptureFrame[])),
            ("hasArmData", session.HasArmData),
            ("recordingMode", (int)session.RecordingMode),
            ("capturedDataPoints", (int)session.CapturedDataPoints),
        ]);
        // The length is a promise: exactly that many frame records have to follow.
        writer.BeginArray(typeof(CaptureFrame), session.Frames.Count);
        foreach (var frame in session.Frames)
            Write(writer, frame);
        return writer.Finish();
    }

    /// <exception cref="SerializationException">The bytes are damaged or hold something else.</exception>
    public static CaptureSession Deserialize(byte[] bytes)
    {
        try
        {
            using var stream = new MemoryStream(bytes);
            var session = Check(NrbfDecoder.Decode(stream), typeof(CaptureSession));
            // A session whose "frames" is null counts as one without frames, but a null among the
            // frames is an error.
            var frames = (SerializationRecord[]?)session.GetArrayRecord("frames")?.GetArray(typeof(CaptureFrame[]), allowNulls: false);
            return new CaptureSession
            {
                FrameCount = session.GetInt32("frameCount"),
                Fps = session.GetSingle("fps"),
                StartTime = session.GetSingle("startTime"),
                Frames = [.. (frames ?? []).Select(static frame => ReadFrame(Check(frame, typeof(CaptureFrame))))],
                HasArmData = session.GetBoolean("hasArmData"),
                RecordingMode = (RecordingMode)session.GetInt32("recordingMode"),
                CapturedDataPoints = (ComplexDataPoints)session.GetInt32("capturedDataPoints"),
            };
        }
        catch (Exception error) when (error is IOException or KeyNotFoundException or InvalidCastException or InvalidOperationException)
        {
            // Cut-off bytes, missing members and values of another type end here, so that callers
            // have one exception to handle. A SerializationException from Check or the decoder
            // passes by the filter unchanged.
            throw new SerializationException("This is no motion recording.", error);
        }
    }

    private static void Write(NrbfWriter writer, CaptureFrame frame)
    {
        PointerCaptureFrame?[] poses = [frame.Head, frame.LeftHand, frame.RightHand, frame.Pelvis, frame.LeftElbow, frame.RightElbow];
        // The types only announce six pose members; their records have to come right after this
        // one, in the order of the names.
        writer.Write(typeof(CaptureFrame), [
            ("time", frame.Time),
            ("eyeLock", frame.EyeLock),
            .. _poses.Select(static name => (name, (object)typeof(PointerCaptureFrame))),
        ]);
        foreach (var pose in poses)
            Write(writer, pose);
    }

    private static void Write(NrbfWriter writer, PointerCaptureFrame? pose)
    {
        if (pose is null)
        {
            // Holds the place of the pose. Without it, a frame lacking the left hand would have
            // its right hand read as the left.
            writer.WriteNull();
            return;
        }
        // Each of the three calls takes the next id. In the first frame of a session, which is 3,
        // the frame gets 4 and its head 5, 6 and 7; the next pose gets 8 and refers to 5 for its
        // description.
        writer.Write(typeof(PointerCaptureFrame), [("position", typeof(SerializableVector3)), ("rotation", typeof(SerializableQuaternion))]);
        var (position, rotation) = (pose.Position, pose.Rotation);
        writer.Write(typeof(SerializableVector3), [("x", position.X), ("y", position.Y), ("z", position.Z)]);
        writer.Write(typeof(SerializableQuaternion), [("x", rotation.X), ("y", rotation.Y), ("z", rotation.Z), ("w", rotation.W)]);
    }

    private static CaptureFrame ReadFrame(ClassRecord frame)
    {
        // A pose that was not captured comes back as null, except for the head, which a frame
        // cannot do without and which becomes a pose of zeros.
        var poses = Array.ConvertAll(_poses, name => ReadPose(frame, name));
        return new CaptureFrame
        {
            Time = frame.GetSingle("time"),
            EyeLock = frame.GetBoolean("eyeLock"),
            Head = poses[0] ?? new(),
            LeftHand = poses[1],
            RightHand = poses[2],
            Pelvis = poses[3],
            LeftElbow = poses[4],
            RightElbow = poses[5],
        };
    }

    private static PointerCaptureFrame? ReadPose(ClassRecord frame, string name)
    {
        if (frame.GetClassRecord(name) is not { } found)
            return null;
        var pose = Check(found, typeof(PointerCaptureFrame));
        // A pose may be missing, but not half of one: a null position or rotation fails in Check.
        var position = Check(pose.GetClassRecord("position"), typeof(SerializableVector3));
        var rotation = Check(pose.GetClassRecord("rotation"), typeof(SerializableQuaternion));
        return new PointerCaptureFrame
        {
            Position = new(position.GetSingle("x"), position.GetSingle("y"), position.GetSingle("z")),
            Rotation = new(rotation.GetSingle("x"), rotation.GetSingle("y"), rotation.GetSingle("z"), rotation.GetSingle("w")),
        };
    }

    /// <summary>
    /// Compares the type before any member is read, so that a record of another type is refused
    /// even if its members have the same names. A null record is refused too, and is called
    /// "nothing" in the message.
    /// </summary>
    private static ClassRecord Check(SerializationRecord? record, Type expected) =>
        record is ClassRecord found && found.TypeNameMatches(expected)
            ? found
            : throw new SerializationException($"There is {record?.TypeName.FullName ?? "nothing"} where {expected.Name} is expected.");
}

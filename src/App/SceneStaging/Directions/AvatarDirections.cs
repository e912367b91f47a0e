/*
 * Turns one line of direction into calls on an avatar: mood and stance first, then the animation,
 * then the gaze, and last the gaze of bystanders. A gaze target is a name, tried first as another
 * avatar and only then as a thing in the room or the user. For a start in the middle of a section,
 * the directions before it are folded into one that carries what they have left in force. Nothing
 * is stored here; the managers are asked anew in each call.
 */
using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.People;
using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions;
using Mirevo.Sessions.Scripts;

namespace Mirevo.SceneStaging.Directions;

/// <summary>Lets people do what scripts and stagings ask of them.</summary>
public static class AvatarDirections
{
    private const string User = "user";
    private const string OlderUser = "fakeuser";

    /// <summary>
    /// Static extension members, so callers write AvatarDirection.Play(...) as if the type declared
    /// it.
    /// </summary>
    extension(AvatarDirection)
    {
        /// <param name="audioLength">Seconds that the subject will speak; others only turn to somebody who does.</param>
        /// <param name="skipAnimations">Only looks, mood and stance change.</param>
        public static void Play(Avatar? subject, AvatarDirection direction, float audioLength, bool skipAnimations)
        {
            if (subject is null)
                return;
            if (direction.LookAt == OlderUser)
                Log.Error("Directions", "Tried to look at fake user fix me!");
            // From here on both names for the user take the same path, down to the camera of the
            // rig.
            string target = direction.LookAt == OlderUser ? User : direction.LookAt;
            // With a generated reply the mood comes from the session state, and the direction's
            // own Emotion is not used.
            subject.SetEmotionTo(direction.LlmGeneratedAnimation ? EmotionOfReply() : direction.Emotion);
            subject.SetBodyStance(direction.Stance);
            if (direction.Animation.Length > 0 && !skipAnimations)
                subject.Animate(direction.Animation);
            // The lookup is quiet because a name that is no avatar may still be a gaze target. An
            // empty name leaves the gaze as it is.
            var other = target.Length > 0 ? AvatarManager.Instance?.GetAvatar(target, errorOnNotFound: false) : null;
            if (other is not null)
                LookAt(subject, other);
            else if (target.Length > 0)
                LookAt(subject, target);
            if (direction.AttractAvatarsAttention && audioLength > 0)
                Attract(subject, other);
        }

        /// <summary>
        /// The same direction with the mood, stance and gaze that its subject has reached by then, for who begins in the middle
        /// of a section. Null if it is not part of the section.
        /// </summary>
        public static AvatarDirection? FixUpAvatarDirectionForReplays(ScriptSection section, AvatarDirection direction)
        {
            var reached = new AvatarDirection();
            foreach (var next in section.Parts.SelectMany(static part => part.Animations).Where(next => next.Subject == direction.Subject))
            {
                // Empty or NoChange means "as before", so such values keep what was reached. If
                // the first direction looks at "user" and the second names nobody, the second
                // comes back with LookAt "user". Animation and TimeCode are not carried over.
                reached = reached with
                {
                    TimeCode = next.TimeCode,
                    Subject = next.Subject,
                    Animation = next.Animation,
                    Emotion = next.Emotion == Emotions.NoChange ? reached.Emotion : next.Emotion,
                    Stance = next.Stance == Stances.NoChange ? reached.Stance : next.Stance,
                    LookAt = next.LookAt.Length == 0 ? reached.LookAt : next.LookAt,
                };
                // Compared by reference, since an earlier direction with equal contents would end
                // the fold too soon. The test follows the merge so that the direction's own values
                // count.
                if (ReferenceEquals(next, direction))
                    return reached;
            }
            Log.Error("Directions", "Could not replay avatar direction");
            return null;
        }
    }

    /// <summary>What the language model has chosen; no change if it has not.</summary>
    private static Emotions EmotionOfReply() =>
        Enum.TryParse(ScenarioManager.Instance?.CurrentSession?.GetState(StateVars.LLM_GENERATED_FACIAL_EMOTION_STATE), out Emotions chosen)
            ? chosen
            : Emotions.NoChange;

    private static void LookAt(Avatar subject, Avatar other)
    {
        // Whoever stands for the user is looked at through the camera, and is not made to look
        // back.
        if (AvatarManager.Instance!.IsUserAvatar(other) || (AppSettings.Features.VR && other.EmbodiedByUser))
        {
            subject.LookAt(EyesOfUser);
            return;
        }
        subject.LookAt(other);
        // The gaze is mutual unless the other's eyes are closed; an avatar without a face also
        // looks back.
        if (other.Face is not { EyesClosed: true })
            other.LookAt(subject);
    }

    private static void LookAt(Avatar subject, string target)
    {
        // Ahead passes a null target; the cast picks the overload. A gaze target with the ID
        // "user" would win over the camera, and an unknown name changes nothing.
        if (target == AvatarDirection.Ahead)
            subject.LookAt((Transform?)null);
        else if (MVGazeTarget.GazeTargets.FirstOrDefault(item => item.ID == target) is { } found)
            subject.LookAt(found.Transform);
        else if (target.Equals(User, StringComparison.OrdinalIgnoreCase))
            subject.LookAt(EyesOfUser);
    }

    private static Transform? EyesOfUser => PlayerRigManager.Instance?.ActiveRig.CameraTransform;

    private static void Attract(Avatar subject, Avatar? other)
    {
        foreach (var avatar in AvatarManager.Instance!.GetLoadedAvatars(includeUser: true))
        {
            // The subject and the one it looks at are left out, as their gaze has just been set.
            if (avatar.Object.ActiveInTree && avatar != subject && avatar != other)
                avatar.LookAt(subject);
        }
    }
}

namespace Mirevo.DevTools;

// Recognised by their names alone: tools for authors look for them in scenes, and nothing here does.

public sealed class AnimationEditorSetup : Component;

public sealed class MirevoUIEditorController : Component;

public abstract class MirevoUIEditorSpawner : Component;

public sealed class MirevoUIEditorAnalysisReview : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorArrowGuide : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorAvatarSelection : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorConversation : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorFeedback : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorGenericPopup : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorObservation : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorPhonePopup : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorPlayback : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorRecording : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorStanceToggle : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorSurvey : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorTVSlides : MirevoUIEditorSpawner;

public sealed class MirevoUIEditorWaitForSaidPhrase : MirevoUIEditorSpawner;

/// <summary>Data to try such tools with, like those below.</summary>
public abstract record BaseAnimationEvent(string Name);

public sealed record ChildAAnimationEvent(string Name, float Bar) : BaseAnimationEvent(Name);

public sealed record ChildBAnimationEvent(string Name, string Foo) : BaseAnimationEvent(Name);

public sealed record ScriptableObjectTest(IReadOnlyList<ChildAAnimationEvent> Events);

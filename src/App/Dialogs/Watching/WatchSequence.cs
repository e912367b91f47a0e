/*
 * Runs one watching step: TimelineCR picks the language, sets up avatars and view, then goes one
 * of three ways: takes to switch between, lines to read, or plain playing. It borrows state that
 * outlives it, the look lock and the progression controls of AnimationManager. GiveBack returns
 * them and is called from PostTimelineCR as well as OnDestroy, so it also runs when the sequence
 * is destroyed before its timeline ends.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.Controls;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Dialogs.Watching;

/// <summary>Plays a section of a script while the learner watches.</summary>
public sealed partial class WatchSequence : Sequence
{
    /// <summary>Around people who have to fit into the view, as a share of it.</summary>
    private const float Margin = 0.5f;

    private IDisposable? _stillness;
    /// <summary>
    /// Null while nothing is saved, so GiveBack leaves the controls alone if the timeline ended
    /// before it touched them.
    /// </summary>
    private bool? _hadControls;
    /// <summary>
    /// Set only once PlayCR has played to its end with LeaveEarly. If it is broken off before, this
    /// stays false and OnDestroy may stop the speech.
    /// </summary>
    private bool _lastLineGoesOn;

    public required TakesPanel TakesPanel { get; init; }

    public required Button SkipButton { get; init; }

    public Script? Script { get; set; }

    public string Section { get; set; } = "";

    public bool ResetCameraOnEntry { get; set; } = true;

    public bool ResetCameraOnExit { get; set; } = true;

    public bool ShowProgressControls { get; set; }

    public bool LeaveEarly { get; set; }

    public bool StopAnimationOnExit { get; set; } = true;

    public bool ShowSkipButton { set => SkipButton.Object.ActiveSelf = value; }

    public bool ShowMultilingualAlternatives { get; set; }

    /// <summary>Lets the learner change between recordings.</summary>
    public ScriptSectionWordTimings? ScriptSectionWordTimings { get; set; }

    public string LocalisationTabID { get; set; } = "";

    private static AnimationManager Speech => AnimationManager.Instance!;

    private static PlayerRig? Rig => PlayerRigManager.Instance?.ActiveRig;

    protected override IEnumerator TimelineCR()
    {
        string language = FindLanguage();
        Script = Script.GetLocalisedVersion(language, Script);
        EventsManager.Broadcast(new ActivityEvent(LearnerActivity.WatchSequenceStarted));
        yield return Wait.While(static () => AppSettings.SoftPaused);
        AvatarManager.Instance?.SetupAvatarsFromScript(Script);
        ShowScene();
        // A missing script or section ends the timeline here, after the scene was set up but
        // before the controls are changed.
        if (Script?.GetSectionUsingID(Section) is not { } section)
            yield break;
        _hadControls = Speech.EnableProgressionControls;
        Speech.EnableProgressionControls = Speech.ShowProgressionControls = ShowProgressControls;
        // Word timings win over reading. Script is already the localised version here, so the
        // lines are read only if even that does not match the language.
        if (ScriptSectionWordTimings is not null)
            yield return PlayTakesCR(section);
        else if (ShowMultilingualAlternatives && !Script.IsLocaleMatch(Script, language))
            yield return ReadCR(section);
        else
            yield return PlayCR(section);
    }

    protected override IEnumerator PostTimelineCR()
    {
        GiveBack();
        if (ResetCameraOnExit && !AppSettings.Features.VR)
        {
            Rig?.CameraController?.ResetToDefault();
            AvatarManager.Instance?.GetCurrentlyEmbodiedAvatar()?.SetBodyForFirstPersonPoV(true, hideBody: false);
        }
        return base.PostTimelineCR();
    }

    protected override void OnDestroy()
    {
        GiveBack();
        if (StopAnimationOnExit && !_lastLineGoesOn && AnimationManager.IsInstantiated)
            Speech.Stop();
    }

    private static IEnumerator ReadCR(SpeechPart part)
    {
        if (Localisation.TryGetMultilingualAlternativeText(part.Id, out string text))
            yield return SystemUIManager.ShowCR(SystemUIManager.UIType.FitText, new PopupOptions("", text, Localisation.GetText("CONTINUE")));
    }

    /// <summary>
    /// The unit's language counts only where alternatives are shown; otherwise, or if none is set,
    /// the app's language is taken.
    /// </summary>
    private string FindLanguage() => ShowMultilingualAlternatives && ConfigManager.FindIn(Layer.Unit, Keys.RoleplayLanguage) is { } chosen
        ? chosen
        : AppSettings.CurrentLanguageCode;

    private void ShowScene()
    {
        if (AppSettings.Features.VR || Rig?.CameraController is not { } camera)
            return;
        _stillness = LookLock.Of(World).Hold();
        if (!ResetCameraOnEntry)
            return;
        // The script's first camera instruction has precedence; without one the active avatars
        // other than the user are framed, and with nobody there the view stays.
        if (Script?.GetFirstCameraInstruction(ignoreDefault: false) is { } instruction)
            CameraDirector.Instance?.PlayCameraInstruction(instruction);
        else if (AvatarManager.Instance?.GetActiveAvatars(includeUser: false) is { Length: > 0 } people)
            camera.FrameAvatarsUsingFOV(people, animateTransition: true, Margin);
    }

    private IEnumerator PlayCR(ScriptSection section)
    {
        Speech.LeaveEarly = LeaveEarly;
        try
        {
            yield return Speech.PlaySection(section);
            _lastLineGoesOn = LeaveEarly;
        }
        finally
        {
            AnimationManager.Instance?.LeaveEarly = false; // It may be gone already, with all that plays.
        }
    }

    /// <summary>In place of hearing them.</summary>
    private IEnumerator ReadCR(ScriptSection section)
    {
        // With LeaveEarly the last line is left out: of 4 parts 3 are read, of a single one none.
        foreach (var part in section.Parts.SkipLast(LeaveEarly ? 1 : 0))
            yield return ReadCR(part);
    }

    /// <summary>What others set is as it was.</summary>
    private void GiveBack()
    {
        _stillness?.Dispose();
        // Only the enabling was saved; the display is switched off whatever it was. Clearing the
        // saved value below makes a second call leave the controls alone.
        if (_hadControls is { } had && AnimationManager.IsInstantiated)
            (Speech.EnableProgressionControls, Speech.ShowProgressionControls) = (had, false);
        _hadControls = null;
    }
}

/*
 * Holds the views of the voice tutorial in one dialog: a loading row, the instructions with their
 * row of buttons, and the diagnostics. Build makes them all at once, and Show switches between
 * them by making the named parts active and the rest inactive. ShowInstructionsCR and
 * ShowDiagnosticsCR go through ChangeCR, which animates the height and fades the content in. The
 * panel decides nothing itself: its owner listens to SpeakButton and SkipPressed and calls the
 * next view.
 */
using System.Collections;
using Mirevo.Accessibility;
using Mirevo.Engine.Timing;
using Mirevo.Sessions;
using Mirevo.UI;
using Mirevo.UI.Recording;

namespace Mirevo.Activities.VoiceTutorial;

/// <summary>The panel of the voice tutorial: first it waits, then it shows a phrase to say, or what does not work.</summary>
public sealed class VoiceTutorialUI : DialogUI
{
    private const float Width = 560;
    private const float ResizeSeconds = 0.3f;

    private Column _panel = null!;
    private Row _loading = null!;
    private Group _content = null!;
    private Text _title = null!;
    private Text _phrase = null!;
    private Text _listening = null!;
    private Row _bottom = null!;

    public Button SpeakButton { get; private set; } = null!;

    public RecordingMeterUI Meter { get; private set; } = null!;

    public VoiceDiagnosticsPanel Diagnostics { get; private set; } = null!;

    public Signal SkipPressed { get; } = new();

    public static VoiceTutorialUI AddTo(Box parent) => parent.AddDialog<VoiceTutorialUI>("Voice", Width);

    /// <summary>Texts differ where the learner did not choose to be here: when the application begins with this.</summary>
    internal static string FindTitle(string panel) => Localisation.GetText(
        $"p/{panel}/header/{(ScenarioManager.Instance?.Onboarding.RunsBeforeChosenUnit == true ? "autoLaunch" : "manualLaunch")}");

    public void ShowLoading() => Show(_loading.Object);

    public IEnumerator ShowInstructionsCR(string phrase)
    {
        _title.Value = FindTitle("voiceInstructions");
        _phrase.Value = phrase;
        // Hidden until ShowListening, which the owner calls once the learner has pressed the
        // button.
        _listening.Object.ActiveSelf = false;
        yield return ChangeCR(_content, _bottom.Object);
    }

    public IEnumerator ShowDiagnosticsCR()
    {
        // The bottom row is not passed on and so disappears, as the diagnostics bring their own
        // buttons. The group is needed for its opacity, which ChangeCR fades.
        yield return ChangeCR(Diagnostics.Object.GetOrAdd<Group>());
    }

    public void ShowListening()
    {
        ScreenReaderManager.Instance?.BeSilent(); // Or it would be heard in place of the learner.
        // Stays off from here on: nothing in this class turns the button on again.
        SpeakButton.IsInteractable = false;
        _listening.Object.ActiveSelf = true;
    }

    protected override void Build()
    {
        base.Build();
        // Nothing in this method adds this column, so base.Build has to come first. ChangeCR
        // measures the content with it.
        _panel = Object.Get<Column>();
        _loading = this.AddRow(Space.Small);
        _loading.AddChild<Spinner>().Sized(Metrics.Icon, Metrics.Icon);
        _loading.AddText(Localisation.GetText("voiceTutorial/checking"));
        _content = this.AddChild<Group>("Content");
        _content.Object.Add<Column>().Spacing = Space.Small;
        _title = _content.AddText("", TypeStyle.Title);
        _content.AddText(Localisation.GetText("voiceTutorial/text"), colour: Palette.TextSoft);
        _phrase = _content.AddText("", TypeStyle.Title, Palette.Accent);
        Meter = _content.AddChild<RecordingMeterUI>();
        Meter.ShowsTime = false;
        Diagnostics = this.AddChild<VoiceDiagnosticsPanel>();
        _bottom = this.AddRow(Space.Small, Align.End);
        _listening = _bottom.AddText(Localisation.GetText("voiceTutorial/listening"), colour: Palette.TextSoft);
        _bottom.AddButton(Localisation.GetText("steps/skip"), SkipPressed.Raise);
        // Does nothing by itself; the owner adds the handler that starts to listen.
        SpeakButton = _bottom.AddButton(Localisation.GetText("voiceTutorial/speak"), static () => { }, ControlStyle.Primary, "mic");
        ShowLoading();
    }

    private void Show(params SceneObject[] parts)
    {
        // A new part of the panel has to be added to this list, or it will not be switched with
        // the others.
        foreach (var part in new[] { _loading.Object, _content.Object, Diagnostics.Object, _bottom.Object })
            part.ActiveSelf = parts.Contains(part);
    }

    /// <summary>The panel grows to its new content, which fades in.</summary>
    private IEnumerator ChangeCR(Group content, params SceneObject[] others)
    {
        // Has to be read before Show swaps the parts, while the old content still gives the
        // height.
        float before = Box.Size.Y;
        Show([content.Object, .. others]);
        float after = _panel.ContentHeight(Width);
        content.Opacity = 0;
        // Height and opacity share one value. From 200 to 300, a share of 0.5 gives a height of
        // 250 at half opacity.
        Tween.Float(0, 1, ResizeSeconds, share =>
        {
            Box.Height = before + (after - before) * share;
            content.Opacity = share;
        }).Unscaled().Ease(Ease.SineOut).For(this);
        // Real time, to match the unscaled tween: both last equally long whatever the speed of the
        // game clock.
        yield return Wait.RealSeconds(ResizeSeconds);
        // One more frame lets the last step of the tween pass, which could otherwise set a fixed
        // height again after the release below.
        yield return null;
        Box.Height = null; // As high as its content from now on.
        ScreenReaderManager.Instance?.Announce(Object);
    }
}

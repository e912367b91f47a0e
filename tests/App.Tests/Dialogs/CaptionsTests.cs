/*
 * Shows captions through DialogApp and checks their wording, size, place and visibility. Settings
 * are written to Keys, text comes in through DisplayCaptions or through a step that the sequencer
 * plays, and the outcome is read from the caption panel or from DialogApp.Caption. Where an open
 * dialog matters, a test lets at least one frame pass before it measures, so that the captions can
 * react to it.
 */
using Mirevo.App.Tests.StepGraph;
using Mirevo.Dialogs.Captions;
using Mirevo.Menus.Behaviours;
using Mirevo.Sessions.Scripts;
using Mirevo.StartUp;
using Mirevo.StepGraph.Nodes;
using Mirevo.UI;

namespace Mirevo.App.Tests.Dialogs;

public sealed class CaptionsTests : IDisposable
{
    private const string Long = "Les gens vous demanderont des choses. Répondez d’abord à ça. Ensuite, le reste.";

    private readonly DialogApp _app = new();

    /// <summary>
    /// Searches inactive objects too, so a test can measure the panel whether or not a caption is
    /// showing.
    /// </summary>
    private Box Panel => _app.Captions.Object.FindInChildren<CaptionBox>(inactive: true)!.Box;

    /// <summary>
    /// The name goes in front only if it is wanted, is not empty, and the text is not itself a note
    /// in brackets. A lone "[" does not count as such a note, so it still gets the name.
    /// </summary>
    [Theory]
    [InlineData("Hello", "Samuel", true, "[Samuel] Hello")]
    [InlineData("Hello", "Samuel", false, "Hello")]
    [InlineData("Hello", "", true, "Hello")]
    [InlineData("[He laughs]", "Samuel", true, "[He laughs]")]
    [InlineData("[", "Samuel", true, "[Samuel] [")]
    public void CaptionsTellWhoSpeaksWhereThatIsWanted(string text, string name, bool wanted, string expected)
    {
        Keys.CaptionsPrefix.Set(wanted);
        Assert.Equal(expected, CaptionsTarget.GetTextToDisplay(text, name));
    }

    [Theory]
    [InlineData(100)]
    [InlineData(137.9f)]
    [InlineData(200)]
    public void CaptionsOfEachSizeLeaveFacesFree(float percent)
    {
        Keys.CaptionsPrefix.Set(true);
        Keys.CaptionsFontSizeMultiplier.Set(percent);
        _app.Captions.DisplayCaptions(Long, default, isGeneric: false, "Samuel");
        _app.App.RunFrame();
        float bottom = Panel.Position.Y;
        // Y grows upwards from the lower edge: the panel has to start above the margin, and its
        // top may not pass the middle of the screen.
        Assert.True(bottom >= Metrics.MarginY && bottom + Panel.Size.Y <= Metrics.ScreenHeight / 2, $"{bottom} + {Panel.Size}");
        Assert.True(Panel.Size.X <= Metrics.ScreenWidth - 2 * Metrics.MarginX);
        // The cast comes before the multiplication, so fractions of a percent are dropped: 137.9
        // becomes 137, and 18 * 137 / 100 is 24.66. Unrounded it would be 24.82, outside the
        // tolerance.
        Assert.Equal(18 * (int)percent / 100f, Panel.Object.FindAllInChildren<Text>()[^1].Style.Size, 0.01f);
    }

    [Fact]
    public void ANoticeThatSomebodySpeaksIsInTheLearnersLanguage()
    {
        // Set before the step is played, so that the notice has to pick the German one of its two
        // texts.
        Keys.LanguageCode.Set("de");
        var line = new SpeechPart { Id = "tea", Character = DialogApp.Anna, Texts = new() { ["en"] = "Tea is ready.", ["de"] = "Der Tee ist fertig." } };
        var notice = new NotificationTemplate { Timeline = new Script { Sections = [DialogApp.Section("notice", line)] } };
        _app.Sequencer.ClearStackAndPlay(Sample.Graph("test", new GenericStepNode { Prefab = notice }), "");
        _app.App.RunUntil(() => _app.Speech.CurrentPart?.Transcript == "Der Tee ist fertig.");
    }

    [Fact]
    public void LinesAreAboutEquallyLong()
    {
        const string First = "Sie können hier wirklich überhaupt nichts kaputt machen. In meinem Beruf schon.";
        _app.Captions.DisplayCaptions(First, default, isGeneric: true, "");
        var text = Panel.Object.FindAllInChildren<Text>()[^1];

        Assert.Equal(2, text.LineCount);
        // Two lines can be balanced only if the box is much narrower than the whole text: for a
        // ContentWidth of 1000 it must be 500 to 700 wide.
        Assert.InRange(text.Box.Size.X, text.ContentWidth / 2, text.ContentWidth * 0.7f);

        _app.Captions.DisplayCaptions("Das Donaudampfschifffahrtsgesellschaftskapitänspatent?", default, isGeneric: true, "");
        // A single long word must stay whole. The Text found for the first caption is read again
        // here, so the panel has to reuse it for the second.
        Assert.Equal(1, text.LineCount);
    }

    [Fact]
    public void CaptionsStandBelowAnOpenDialog()
    {
        var dialog = DialogStage.AddTo(new SceneObject("Step"), order: 0).AddDialog<DialogUI>("Hello");
        dialog.AddTexts();
        dialog.AddAnswers();
        dialog.Populate("Say hello", "Mei is listening. Nobody else is.", "Go on in writing");
        dialog.Show();
        _app.Captions.DisplayCaptions(Long, default, isGeneric: false, "Samuel");
        _app.App.Run(1);
        float above = dialog.Box.FromCanvas(new Vector2(0, Metrics.ScreenHeight)).Y - dialog.Box.Size.Y;
        Assert.InRange(Panel.Position.Y + Panel.Size.Y, 0, above);

        dialog.HideImmediate();
        _app.App.RunFrame();
        // One frame after the dialog has gone the caption must be back at exactly its usual
        // height, which leaves no time for a gradual return.
        Assert.Equal(CaptionsTarget.DistanceFromBottom, Panel.Position.Y);
    }

    [Fact]
    public void CaptionsGiveWayToQuestionsOfTheApplication()
    {
        _app.Captions.DisplayCaptions(Long, default, isGeneric: false, "Samuel");
        var dialog = DialogStage.AddTo(new SceneObject("Hub"), order: 100).AddDialog<DialogUI>("Leave");
        // This layer is what sets the dialog apart from one that belongs to a step: the caption
        // turns invisible rather than moving down, and comes back when the dialog closes.
        dialog.Layer = PopupUI.Layers.Application;
        dialog.AddTexts();
        dialog.AddAnswers();
        dialog.Populate("Leave this unit?", "You can go on at any time.", "Leave", "Stay");
        dialog.Show();
        _app.App.RunFrame();
        Assert.Equal(0, Panel.Object.Get<Group>().Opacity);

        dialog.HideImmediate();
        _app.App.RunFrame();
        Assert.Equal(1, Panel.Object.Get<Group>().Opacity);
    }

    [Fact]
    public void LearnersSetTheSizeWhileTheyRead()
    {
        _app.Captions.DisplayCaptions("Hello", default, isGeneric: true, "");
        float before = Panel.Size.X;
        var size = new SceneObject("Settings").Add<Canvas>().AddChild<CaptionsFontSizeController>();
        for (int i = 0; i < 6; i++)
            size.Object.FindAllInChildren<Button>()[^1].Clicked.Raise();
        // Six presses of the last button must end at exactly 200. No frame runs in between, so the
        // caption already on screen has to grow as soon as the setting changes.
        Assert.Equal(200, Keys.CaptionsFontSizeMultiplier.Value);
        Assert.True(Panel.Size.X > before * 1.5f);

        size.AddChild<CaptionsToggle>().Object.Get<Switch>().IsOn = false;
        Assert.Null(_app.Caption);
        Assert.False(AppSettings.CaptionsEnabled);
    }

    [Fact]
    public void WhoeverNeedsTheirPlaceHidesCaptionsForAWhile()
    {
        _app.Captions.DisplayCaptions("Hello", default, isGeneric: true, "");
        // Opening and closing some other panel must not bring the caption back; ShowIfBeingUsed
        // does, with its text intact.
        _app.Captions.TemporarilyHide();
        SomePanel.Open();
        SomePanel.Close();
        Assert.Null(_app.Caption);
        _app.Captions.ShowIfBeingUsed();
        Assert.Equal("Hello", _app.Caption);
    }

    [Fact]
    public void CaptionsWithoutASpeakerFollowEachOther()
    {
        Localisation.LoadLocalisationFromScenario(MakeTerms());
        // "rain" is given one second, so after 1.1 the next caption must be there. "bell" has no
        // time of its own and must be gone 2.1 seconds later, with the sequencer on the step that
        // follows.
        _app.Play(new GenericCaptionsNode { GenericCaptions = [new("rain", 1), new("bell")] });
        _app.App.RunUntil(() => _app.Caption == "[Rain]");
        _app.App.Run(1.1);
        Assert.Equal("[A bell]", _app.Caption);
        _app.App.Run(2.1);
        Assert.Null(_app.Caption);
        Assert.IsNotType<GenericCaptionsNode>(_app.Sequencer.CurrentStep);
    }

    public void Dispose() => _app.Dispose();

    private static TermSource MakeTerms()
    {
        var terms = new TermSource("test");
        terms.Add("en", [new("rain", "[Rain]"), new("bell", "[A bell]")]);
        return terms;
    }
}

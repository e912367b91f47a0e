/*
 * Checks the popups that ErrorHandlingManager shows for error codes: their texts, their buttons
 * and what pressing one does. The application is launched in the constructor, because the manager
 * does not exist before. HandleError then adds a popup to the Errors list of the TestApp, where
 * tests read it and call Pressed with the index of a button instead of clicking.
 */
using Mirevo.Core.Content;
using Mirevo.Core.Errors;

namespace Mirevo.App.Tests.Core;

public sealed class ErrorHandlingTests : IDisposable
{
    private readonly TestApp _app = new();

    public ErrorHandlingTests() => _app.Launch();

    private static ErrorHandlingManager Errors => ErrorHandlingManager.Instance!;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void APopupTellsWhatHappenedWithCodeAndBuild()
    {
        Errors.HandleError("E005", "details");
        var popup = Assert.Single(_app.Errors);
        Assert.Equal(Localisation.GetText("engine_errors/E005/errorTitle", allowEmpty: false), popup.Title);
        Assert.EndsWith("\n\n<size=60%>E005, bv372</size>", popup.Message);
        Assert.Equal(["Leave this unit"], popup.Buttons);
        Assert.True(popup.HardPause);
        Assert.Contains(_app.Lines, line => line.Text.Contains("Custom error: E005") && line.Text.Contains("details"));
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    [InlineData("fr")]
    public void EveryErrorSaysWhatHappenedAndOffersAWayOn(string language)
    {
        Localisation.SetLanguage(language);
        foreach (var error in ContentFile.Read<List<ErrorBank.Error>>("errors.json"))
        {
            Errors.HandleError(error.ID, "details");
            // Popups pile up in the list during the loop, so the newest is the last.
            var popup = _app.Errors[^1];
            Assert.NotEmpty(popup.Title);
            // The code follows the text after two line breaks, so a message that starts with a
            // line break has no text of its own.
            Assert.False(popup.Message.StartsWith('\n'), error.ID);
            Assert.All(popup.Buttons, Assert.NotEmpty);
        }
    }

    [Fact]
    public void ACodeWithoutTextsShowsThatSomethingWentWrong()
    {
        Errors.HandleError("E999", "details");
        // E999 has no texts, so the popup shows those of E900 rather than staying empty.
        Assert.Contains("E900", Assert.Single(_app.Errors).Message);
    }

    [Fact]
    public void OfTwoButtonsTheFirstLeaves()
    {
        string? pressed = null;
        // The exit callback belongs to the first button and the primary callback to the second,
        // whatever the order of the arguments.
        Errors.HandleError("E008", "details", exitCallback: () => pressed = "exit", primaryCallback: () => pressed = "again");
        var popup = Assert.Single(_app.Errors);
        Assert.Equal(["Leave the exercise", "Try again"], popup.Buttons);
        Assert.False(popup.HardPause);

        popup.Pressed(0);
        Assert.Equal("exit", pressed);
        popup.Pressed(1);
        Assert.Equal("again", pressed);
    }

    [Fact]
    public void ButtonsDoWhatTheirKindSays()
    {
        bool left = false;
        Errors.SetAction(ErrorButtonType.LeaveUnit, () => left = true);
        // The button of E022 has the kind LeaveUnit, so the action registered with SetAction runs
        // and the callback passed here must not.
        Errors.HandleError("E022", "details", () => Assert.Fail("The button is not a custom one."));
        _app.Errors[0].Pressed(0);
        Assert.True(left);

        Errors.HandleError("E030", "details");
        // The first popup is still in the list, so this one has index 1. Its button ends the
        // application without any callback.
        _app.Errors[1].Pressed(0);
        Assert.True(_app.World.IsQuitting);
    }
}

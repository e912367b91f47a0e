/*
 * Checks a popup in which a choice counts only once confirmed. The constructor opens it with three
 * buttons, the second without a label, so "third" must still leave through "buttons 2".
 */
using Mirevo.Popups;

namespace Mirevo.App.Tests.Popups;

public sealed class SelectAndConfirmTests : IDisposable
{
    private readonly PopupStep _step = new();

    public SelectAndConfirmTests()
    {
        _step.Say("second", "");
        _step.Enter(new SelectAndConfirmPopupNode
        {
            Prefab = new SelectAndConfirmTemplate(),
            Buttons = ["first", "second", "third"],
            HasNoSelectionButton = true,
        });
    }

    public void Dispose() => _step.Dispose();

    [Fact]
    public void TheLastChoiceBeforeConfirmingCounts()
    {
        // Nothing is chosen yet, so confirming must not leave. Pressing "third" twice must not
        // undo the choice either.
        _step.Click("confirm");
        _step.Click("first");
        _step.Click("third");
        _step.Click("third"); // To be sure.
        _step.App.Run(1);
        Assert.Equal("popup", _step.CurrentStep);
        _step.Click("confirm");
        _step.App.Run(2);
        Assert.Equal("buttons 2", _step.CurrentStep);
    }

    [Fact]
    public void ChoosingNothingIsAWayOutToo()
    {
        _step.Click("first");
        // This leaves at once, without confirming, even after another choice.
        _step.Click("noSelection");
        _step.App.Run(2);
        Assert.Equal("noSelection", _step.CurrentStep);
    }
}

/*
 * Drives a StateAnimator through triggers, conditions and numbers, and reads the state, the
 * group's opacity and the events that come out. The constructor builds a popup with four states
 * that most tests share; the gauge test makes an animator of its own. Some effects are checked
 * without a frame in between, because they have to happen at once.
 */
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Animation;

namespace Mirevo.Engine.Tests.UI;

public sealed class StateAnimatorTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly StateAnimator _animator;

    /// <summary>
    /// "Hidden" is where the popup starts. Triggers lead to "Opening" and "Closing", "Closing" goes
    /// on to "Hidden" by itself, and "On" can be entered just from "Opening" while isOn is true.
    /// </summary>
    public StateAnimatorTests() => _animator = new SceneObject("Popup").Add(new StateAnimator
    {
        States =
        [
            new("Hidden"),
            new("Opening", Clip.Appear with { Marks = [(0.1f, "sound")] }) { Trigger = "Open" },
            new("Closing", Clip.Leave) { Trigger = "Close", Next = "Hidden" },
            new("On") { Condition = static animator => animator.GetBool("isOn"), From = "Opening" },
        ],
    });

    public void Dispose() => _world.Dispose();

    [Fact]
    public void APopupOpensAndClosesWhileGameTimeStandsStill()
    {
        var events = new List<string>();
        _animator.Marked.Add(events.Add);
        _animator.Ended.Add(events.Add);
        // Game time stands still from here, so the clips can move on only if they go by another
        // time.
        _world.World.Clock.TimeScale = 0;

        _animator.SetTrigger("Open");
        var group = _animator.Object.Get<Group>();
        // No frame has run yet: the trigger itself has to show the clip's beginning, or the popup
        // would flash up. The test adds no group, so that comes with the clip too.
        Assert.Equal(0, group.Opacity);
        _world.Frames(6);
        Assert.InRange(group.Opacity, 0.5f, 0.99f);
        _world.Frames(10);
        Assert.Equal((1, "Opening"), (group.Opacity, _animator.State));

        _animator.SetTrigger("Close");
        _world.Frames(10);
        Assert.Equal((0, "Hidden"), (group.Opacity, _animator.State));
        // The mark comes before the end of its clip. "Hidden" is entered but has no clip, and no
        // end of it is told.
        Assert.Equal(["sound", "Opening", "Closing"], events);
    }

    [Fact]
    public void AValueLeadsOnlyFromTheStateThatItBelongsTo()
    {
        _animator.SetBool("isOn", true);
        // The condition is true, but "On" names another state to come from.
        Assert.Equal("Hidden", _animator.State);
        _animator.Play("Opening");
        _world.Frame();
        Assert.Equal("On", _animator.State);
    }

    [Fact]
    public void AClipCanShowANumber()
    {
        float shown = -1;
        var gauge = new SceneObject("Gauge").Add(new StateAnimator
        {
            States = [new("Level", new Clip(1, (_, number) => shown = number)) { Number = "level" }],
        });
        // A number nobody has set counts as 0, and the clip shows it as soon as the animator is
        // added.
        Assert.Equal(0, shown);
        gauge.SetNumber("level", 1.5f);
        gauge.SetNumber("other", 3);
        _world.Frames(10);
        Assert.Equal(1.5f, shown);
    }

    [Fact]
    public void SwitchedOffAndOnItStartsAnew()
    {
        _animator.SetTrigger("Open");
        _animator.SetBool("isOn", true);
        // Switching off drops the state and the values together; a remembered isOn would lead on
        // to "On" at the next opening.
        _animator.Object.ActiveSelf = false;
        _animator.Object.ActiveSelf = true;
        Assert.Equal("Hidden", _animator.State);
        Assert.False(_animator.GetBool("isOn"));
    }
}

using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.UI;
using Mirevo.Voice.Sounds;

namespace Mirevo.Activities.Observing;

/// <summary>Time goes back: a sign in the corner turns fast, then slowly, and goes.</summary>
public sealed class ReplaySign : PopupUI
{
    /// <summary>Degrees per second.</summary>
    private const float FastTurn = 1000;
    private const float SlowTurn = -36;

    /// <summary>Seconds for which it stays while the moment has begun.</summary>
    private const float Rest = 2;

    private Group _arrow = null!;
    private float _speed;

    /// <summary>Ends when time has gone back.</summary>
    public IEnumerator RunCR()
    {
        _speed = 0;
        yield return ShowCR();
        _speed = FastTurn;
        if (AudioController.Instance?.PlayUI(UISounds.Rewind) is { } sound)
            yield return sound.Wait();
        _speed = SlowTurn;
        StartRoutine(HideLaterCR());
    }

    protected override void Build()
    {
        this.Sized(Metrics.Strip, Metrics.Strip).Pin(Anchor.TopLeft, Metrics.MarginX, Metrics.MarginY);
        Object.Add<Background>().Surface = Surface.Strip;
        _arrow = this.AddChild<Group>("Arrow").Sized(Metrics.IconLarge, Metrics.IconLarge).Pin(Anchor.Centre);
        _arrow.AddIcon("replay", Metrics.IconLarge);
    }

    protected override void Update()
    {
        if (!UserInterface.Of(World).ReducesMotion)
            _arrow.Transform.LocalEulerAngles += new Vector3(0, 0, _speed * World.Clock.Delta);
    }

    private IEnumerator HideLaterCR()
    {
        yield return Wait.Seconds(Rest);
        Hide();
    }
}

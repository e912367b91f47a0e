namespace Mirevo.UI;

/// <summary>A ring that turns while something is awaited.</summary>
public sealed class Spinner : BoxComponent
{
    private const float DegreesPerSecond = 240;
    private const float Share = 0.3f;

    private Group _ring = null!;

    protected override void Build()
    {
        // A group is turned without being painted anew.
        _ring = this.AddChild<Group>("Ring").Fill();
        _ring.Object.Add<ProgressRing>().Share = Share;
    }

    protected override void Update()
    {
        float angle = (float)(World.Clock.UnscaledTime * DegreesPerSecond % 360);
        _ring.Transform.LocalEulerAngles = new Vector3(0, 0, -angle);
    }
}

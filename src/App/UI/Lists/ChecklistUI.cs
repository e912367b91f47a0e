using System.Collections;
using Mirevo.Engine.Timing;
using SkiaSharp;

namespace Mirevo.UI.Lists;

/// <summary>Lines with a tick or a cross. They are invisible until they are revealed one after the other.</summary>
public sealed class ChecklistUI : BoxComponent
{
    private const float FadeSeconds = 1;
    private const float LinePadding = 7.5f;

    /// <summary>Seconds between the lines.</summary>
    public float StaggerGap { get; set; } = 0.2f;

    public int NumItems => Object.Children.Count;

    /// <param name="whenPressed">Makes the line a button.</param>
    public SceneObject AddItem(string description, bool ticked, Action? whenPressed = null)
    {
        var line = this.AddRow(spacing: 10);
        line.Padding = new Edges(0, LinePadding);
        AddIcon(line, "Tick", "check_circle", Palette.Positive);
        AddIcon(line, "Cross", "cancel", Palette.Warning);
        line.AddChild<Text>("Description").Grow();
        if (whenPressed is not null)
            MakeButton(line, whenPressed);
        PopulateItem(line.Object, description, ticked);
        return line.Object;
    }

    /// <summary>Changes a line, and hides it until the next <see cref="ShowCR"/>.</summary>
    public void PopulateItem(SceneObject line, string description, bool ticked)
    {
        TextUtils.SetText(line, "Description", description);
        line.GetChild("Tick").ActiveSelf = ticked;
        line.GetChild("Cross").ActiveSelf = !ticked;
        line.GetOrAdd<Group>().Opacity = 0;
    }

    /// <summary>Null past the end.</summary>
    public SceneObject? GetItem(int index) => index < NumItems ? Object.Children[index] : null;

    public void Clear() => Scenegraph.DestroyImmediateChildren(Object);

    /// <summary>Fades the lines in, and ends while the last one still comes.</summary>
    public IEnumerator ShowCR()
    {
        for (int i = 0; i < NumItems; i++)
        {
            var line = Object.Children[i].Get<Group>();
            Tween.Float(0, 1, FadeSeconds, share => line.Opacity = share).Unscaled().For(line);
            yield return Wait.RealSeconds(StaggerGap);
        }
    }

    protected override void Build() => Object.Add<Column>();

    private static void AddIcon(Row line, string name, string icon, SKColor colour)
    {
        var mark = line.AddChild<Icon>(name).Sized(Metrics.Icon, Metrics.Icon);
        (mark.Name, mark.Colour) = (icon, colour);
    }

    private static void MakeButton(Row line, Action whenPressed)
    {
        line.Padding = new Edges(Space.Tiny, LinePadding);
        var button = line.Object.Add<Button>();
        button.Style = ControlStyle.MenuRow;
        button.Clicked.Add(whenPressed);
    }
}

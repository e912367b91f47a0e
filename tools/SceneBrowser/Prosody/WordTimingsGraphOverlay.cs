using Mirevo.Core;
using Mirevo.Engine;
using Mirevo.Voice.Recognition;

namespace Mirevo.SceneBrowser.Prosody;

/// <summary>A bar for each word, as long as it took and as full as its value. A press on it plays the word.</summary>
public sealed class WordTimingsGraphOverlay : BoxComponent
{
    private const float WordHeight = 20;

    private readonly List<Background> _fills = [];

    /// <summary>Seconds from edge to edge.</summary>
    public float MaxDuration { get; set; } = 45;

    public Signal<WordTiming> Clicked { get; } = new();

    public void Populate(IReadOnlyList<WordTiming> words)
    {
        Scenegraph.DestroyImmediateChildren(Object);
        _fills.Clear();
        float second = Box.Size.X / MaxDuration;
        foreach (var word in words)
        {
            var bar = this.AddButton(ControlStyle.Card, () => Clicked.Raise(word)).Pin(Anchor.BottomLeft, word.StartTime * second)
                .Sized((word.EndTime - word.StartTime) * second, Box.Size.Y);
            var fill = bar.AddChild<Background>().FillAlong(Anchor.Bottom, default).Sized(height: 0);
            fill.Surface = new Surface((_fills.Count % 2 == 0 ? Palette.Accent : Palette.Good).Fade(0.5f), 0);
            bar.AddText(word.Text, TypeStyle.Small).Pin(Anchor.Top).Sized(height: WordHeight);
            _fills.Add(fill);
        }
    }

    /// <param name="values">0 to 1 for each word.</param>
    public void SetOverlayValues(IReadOnlyList<float> values)
    {
        if (values.Count != _fills.Count)
        {
            Log.Error("Prosody", _fills.Count == 0 ? "Need to call this after populating" : "Should be one data value per word");
            return;
        }
        for (int i = 0; i < values.Count; i++)
            _fills[i].Sized(height: values[i] * (Box.Size.Y - WordHeight));
    }
}

/*
 * Draws a row of points, one per checkpoint, and a ring that travels to the checkpoint the session
 * passed last. Build makes the fixed pieces, then OnStart fills the row through Populate and
 * subscribes to the popup around it, so that each showing leads through DelayedMoveCR and MoveTo
 * to Arrive, once the ring's tween ends. They share _reached and CurrentCheckpointIndex: Populate
 * sets both anew, and MoveTo works on them.
 */
using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Sessions;
using Mirevo.Sessions.Steps;
using Mirevo.UI;
using Mirevo.Voice.Sounds;

namespace Mirevo.Popups;

/// <summary>
/// How far the learner is in the unit: a point for each checkpoint, and a ring that moves on to the newest each time that the
/// popup around it opens.
/// </summary>
public sealed class MiniProgressBarUI : BoxComponent
{
    private const float Height = 72;
    private const float Point = 12;
    private const float Ring = 28;
    private const float FadeSeconds = 0.5f;
    private const float PauseBeforeMove = 0.5f;
    private const float SmallIcon = 0.5f;

    /// <summary>
    /// The accent discs in the order of the checkpoints, so that an index here is also a place in
    /// the row. A disc exists for unreached points, too, with opacity 0.
    /// </summary>
    private readonly List<Group> _reached = [];
    private Row _holder = null!;
    private Group _highlight = null!;
    private Group _text = null!;
    private Group _icon = null!;
    private bool _pulses;

    public enum HighlightMode
    {
        AllPassedCheckpoints,
        UpToCurrentCheckpoint,
    }

    /// <summary>Reference pixels between two points.</summary>
    public float Spacing { get; init; } = 40;

    /// <summary>Seconds that the ring takes.</summary>
    public float MovementDuration { get; init; } = 0.8f;

    /// <summary>Null for those of the unit that plays.</summary>
    public IReadOnlyList<CheckpointNode>? Checkpoints { get; init; }

    /// <summary>Null for the one that plays.</summary>
    public Session? Session { get; init; }

    /// <summary>The point with the ring, or -1.</summary>
    public int CurrentCheckpointIndex { get; private set; } = -1;

    public int Count => _reached.Count;

    /// <summary>
    /// Can be called again: old points, list and index go first, because AddPoint relies on a list
    /// that starts empty and an index of -1.
    /// </summary>
    public void Populate(HighlightMode highlightMode)
    {
        Scenegraph.DestroyImmediateChildren(_holder.Object);
        _reached.Clear();
        CurrentCheckpointIndex = -1;
        var units = ScenarioManager.Instance;
        foreach (var node in Checkpoints ?? units?.UnitScenario?.GetOrderedCheckpointNodes(includeNotOnMenu: true) ?? [])
            AddPoint(node, highlightMode, Session ?? units?.CurrentSession);
        (_text.Opacity, _icon.Opacity, _icon.Transform.LocalScale) = (0, 1, Vector3.One);
        _highlight.Object.ActiveSelf = Count > 0;
        // Starts the ring one point before the current one, so that MoveTo has a way to go. With
        // four points 40 apart and index 2, it starts at -20 and later moves to 20. This has to
        // follow the loop, as PlaceOf depends on the final Count.
        _highlight.Box.Position = new Vector2(PlaceOf(Math.Max(CurrentCheckpointIndex - 1, 0)), -Space.Small);
        // At index 0 the ring already stands on its goal, and rests until Arrive.
        _pulses = CurrentCheckpointIndex != 0;
    }

    public void MoveTo(int newPosIndex)
    {
        // Without points, Math.Clamp below would throw, as its upper bound of -1 would lie under
        // the lower one.
        if (Count == 0)
            return;
        if (newPosIndex > 0)
            AudioController.Instance?.PlayUI(UISounds.Move);
        int goal = Math.Clamp(newPosIndex, 0, Count - 1);
        if (goal < CurrentCheckpointIndex)
            Fade(_reached[CurrentCheckpointIndex], 0);
        _pulses = false;
        Fade(_icon, 0);
        Tween.Float(1, SmallIcon, FadeSeconds, scale => _icon.Transform.LocalScale = new Vector3(scale)).Ease(Ease.BackIn).For(_icon);
        Tween.Float(_highlight.Box.Position.X, PlaceOf(goal), MovementDuration, x => _highlight.Box.Position = new Vector2(x, -Space.Small))
            .For(_highlight).Then(() => Arrive(goal));
        CurrentCheckpointIndex = goal;
    }

    protected override void Build()
    {
        this.Sized(height: Height);
        _holder = this.AddRow().Pin(Anchor.Centre, y: Space.Small);
        _highlight = this.AddChild<Group>("Highlight").Sized(Ring, Ring).Pin(Anchor.Centre);
        _highlight.AddChild<Background>().Fill().Surface = new Surface(Palette.AccentSoft.Fade(0.5f), Radius.Pill, Palette.Accent, 2);
        _highlight.AddIcon("check", Metrics.IconSmall, Palette.Text).Pin(Anchor.Centre);
        _icon = this.AddChild<Group>("Icon").Pin(Anchor.Top);
        _icon.AddIcon("flag", colour: Palette.Accent).Pin(Anchor.Top);
        _text = this.AddChild<Group>("Text").FillAlong(Anchor.Top);
        var text = _text.Object.Add<Text>();
        (text.Value, text.Style, text.Align) = (Localisation.GetText("partReached"), TypeStyle.Label, Align.Centre);
    }

    protected override void OnStart()
    {
        Populate(HighlightMode.UpToCurrentCheckpoint);
        // The lambda reads the index at each showing, not now, so the outcome of a later Populate
        // or MoveTo counts.
        if (Object.FindInParents<PopupUI>() is { } popup)
            popup.OnShow += () => StartRoutine(DelayedMoveCR(CurrentCheckpointIndex));
    }

    protected override void Update()
    {
        // One beat spans 1 on the clock: the scale is 1.06 at time 0.25 and 0.94 at 0.75.
        if (_pulses && !UserInterface.Of(World).ReducesMotion)
            _highlight.Transform.LocalScale = new Vector3(1 + 0.06f * MathF.Sin((float)World.Clock.Time * MathF.Tau));
    }

    private void AddPoint(CheckpointNode node, HighlightMode mode, Session? session)
    {
        // Has to run before the point joins the list, while Count is still this node's own index,
        // and before the test below, so that the current point stays empty for Arrive to fill. If
        // the third of four was passed last, points 0 and 1 are filled, 2 and 3 empty.
        if (node.ID == session?.LastPassedCheckpoint)
            CurrentCheckpointIndex = Count;
        bool isReached = mode == HighlightMode.UpToCurrentCheckpoint
            ? CurrentCheckpointIndex < 0
            : session?.GetCheckpointProgressState(node.ID) == Sessions.Session.CheckpointProgressState.Complete;
        var place = _holder.AddChild<Box>("Point").Sized(Spacing, Ring);
        place.AddChild<Background>().Sized(Point, Point).Pin(Anchor.Centre).Surface = new Surface(Palette.Track, Radius.Pill);
        var reached = place.AddChild<Group>().Sized(Point, Point).Pin(Anchor.Centre);
        reached.AddChild<Background>().Fill().Surface = new Surface(Palette.Accent, Radius.Pill);
        reached.Opacity = isReached ? 1 : 0;
        _reached.Add(reached);
    }

    /// <summary>From the middle.</summary>
    private float PlaceOf(int index) => Spacing * (index - (Count - 1) / 2f);

    private void Arrive(int index)
    {
        _pulses = true;
        Fade(_text, 1);
        Fade(_reached[index], 1);
        AudioController.Instance?.PlayUI(UISounds.Checkpoint);
    }

    private static void Fade(Group part, float opacity) =>
        Tween.Float(part.Opacity, opacity, FadeSeconds, share => part.Opacity = share).For(part);

    private IEnumerator DelayedMoveCR(int index)
    {
        yield return Wait.Seconds(PauseBeforeMove);
        MoveTo(index);
    }
}

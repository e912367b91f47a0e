using Mirevo.Engine.Drawing;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Screens;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>Hangs in the place of what else is on the wall, for as long as its step lasts, or until somebody takes it away.</summary>
internal sealed class ScoreScreen(ScoreScreenTemplate content) : Controller
{
    public const string QuestionsTerm = "conversation/questions";

    /// <summary>Of a reference pixel, so that text looks as large as that of panels.</summary>
    private const float Metres = 0.0056f;
    private const float Width = 464;
    private const float LabelWidth = 160;
    private const float Row = 32;
    private const float Thickness = 8;

    /// <summary>Degrees by which it leans towards who looks at it from above the people at the table.</summary>
    private const float Tilt = 14;

    /// <summary>Metres, to just before it: the upper edge of a high screen must not sink into it.</summary>
    private const float Wall = -2.55f;

    private static readonly Vector3 _place = new(0, 1.7f, -2.4f);
    private static readonly string[] _wall = ["TV", "Sign", "Logo"];

    private List<SceneObject> _hidden = [];
    private SceneObject? _screen;

    protected override void OnCreate()
    {
        _hidden = [.. EnvironmentManager.Instance?.FindInRoom<MeshRenderer>().Select(static mesh => mesh.Object).Where(static item => _wall.Contains(item.Name)) ?? []];
        _hidden.ForEach(static item => item.ActiveSelf = false);
        _screen = new SceneObject("Scores", World.Scenes.Active);
        var canvas = _screen.Add<Canvas>();
        canvas.IsInRoom = true;
        var panel = canvas.AddPanel(Surface.PanelInRoom, new Edges(Space.Large, Space.Normal), spacing: 0).Fill();
        AddRows(panel);
        canvas.Sized(Width, panel.ContentHeight(Width));
        float lean = MathF.Sin(Tilt * MathF.PI / 180) * canvas.Box.Size.Y * Metres / 2;
        _screen.Transform.LocalPosition = _place with { Z = Math.Max(_place.Z, Wall + lean) };
        _screen.Transform.LocalScale = new Vector3(Metres);
        _screen.Transform.LocalEulerAngles = new Vector3(Tilt, 180, 0);
        panel.Object.Add<TVAnimationMaster>();
    }

    protected override void OnDestroy()
    {
        _screen?.Destroy();
        foreach (var item in _hidden.Where(static item => item.Exists()))
            item.ActiveSelf = true;
    }

    private static Row AddRow(Column panel, string label)
    {
        var row = panel.AddRow(Space.Wide).Sized(height: Row);
        row.AddText(label, TypeStyle.Caption).Sized(LabelWidth);
        return row;
    }

    private static string LabelOf(ScoreRow row) => Localisation.GetText(row.Term);

    private void AddRows(Column panel)
    {
        foreach (var bar in content.Bars)
        {
            var row = AddRow(panel, LabelOf(bar));
            row.AddGauge(bar.ID).Grow().Thickness = Thickness;
            if (bar.Light.Length > 0)
                row.AddLight(bar.Light, bar.Colour ?? Palette.Accent);
        }
        if (content.Questions.Count > 0)
        {
            var marks = AddRow(panel, Localisation.GetText(QuestionsTerm));
            content.Questions.ForEach(marks.AddMark);
        }
        foreach (var cells in content.Cells)
        {
            var row = AddRow(panel, LabelOf(cells));
            content.CellQuestions.ForEach(question => row.AddMark($"{question}/{cells.ID}"));
        }
        if (content.Cursor is { } cursor)
            AddRow(panel, LabelOf(cursor)).AddCursor(cursor.ID).Grow();
        AddResults(panel);
    }

    /// <summary>One in the place of the other.</summary>
    private void AddResults(Column panel)
    {
        if (content.Results.Count == 0)
            return;
        var place = panel.AddChild<Box>("Results").Sized(height: Row);
        string[] ids = [.. content.Results.Select(static result => result.ID), "reset"];
        foreach (var result in content.Results)
            place.AddResult(result.ID, LabelOf(result), ids);
    }
}

using Mirevo.Engine.Drawing;
using Mirevo.Engine.UI.Animation;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Screens;
using SkiaSharp;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>Hangs in the place of what else is on the wall, for as long as the conversation lasts.</summary>
internal sealed class ScoreScreen(ScoreScreenTemplate content) : Component
{
    public const string QuestionsTerm = "conversation/questions";

    /// <summary>Of a reference pixel, so that text looks as large as that of panels.</summary>
    private const float Metres = 0.0056f;
    private const float Width = 464;
    private const float LabelWidth = 160;
    private const float Row = 32;
    private const float Mark = 20;
    private const float Thickness = 8;

    /// <summary>Degrees by which it leans towards who looks at it from above the people at the table.</summary>
    private const float Tilt = 14;

    private static readonly Vector3 _place = new(0, 1.7f, -2.4f);
    private static readonly string[] _wall = ["TV", "Sign", "Logo"];

    private static readonly AnimatorState[] _level =
    [
        new("Level", new Clip(1, static (box, share) => box.Object.Get<ProgressBar>().Share = share)) { Number = "FillLevel" },
    ];

    private static readonly AnimatorState[] _answers =
    [
        new("Open", ShowMark("", default)),
        new("Right", ShowMark("check_circle", Palette.Positive)) { Trigger = "correct" },
        new("Wrong", ShowMark("cancel", Palette.Warning)) { Trigger = "incorrect" },
    ];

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
        foreach (var (id, term) in content.Bars)
            AddBar(panel, id, Localisation.GetText(term));
        if (content.Questions.Count > 0)
            AddQuestions(panel);
        canvas.Sized(Width, panel.ContentHeight(Width));
        _screen.Transform.LocalPosition = _place;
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

    private static Clip ShowMark(string icon, SKColor colour) => new(0, (box, _) =>
    {
        var sign = box.Object.FindInChildren<Icon>(inactive: true)!;
        sign.Object.ActiveSelf = icon.Length > 0;
        if (icon.Length > 0)
            (sign.Name, sign.Colour) = (icon, colour);
    });

    private static Row AddRow(Column panel, string label)
    {
        var row = panel.AddRow().Sized(height: Row);
        row.AddText(label, TypeStyle.Caption).Sized(LabelWidth);
        return row;
    }

    private static void AddBar(Column panel, string id, string label)
    {
        var bar = AddRow(panel, label).AddChild<ProgressBar>().Grow();
        bar.Thickness = Thickness;
        Animate(bar, id, _level);
    }

    private static void Animate(Component part, string id, IReadOnlyList<AnimatorState> states)
    {
        var animator = part.Object.Add(new StateAnimator { States = states });
        part.Object.Add(new TVAnimator { AnimationData = [new() { ID = id, Animator = animator }] });
    }

    private void AddQuestions(Column panel)
    {
        var row = AddRow(panel, Localisation.GetText(QuestionsTerm)).AddRow(Space.Wide);
        foreach (string question in content.Questions)
        {
            var mark = row.AddChild<Background>().Sized(Mark, Mark);
            mark.Surface = new Surface(SKColors.Empty, Radius.Pill, Palette.Track, 2);
            mark.AddIcon("check_circle", Mark).Fill();
            Animate(mark, question, _answers);
        }
    }
}

using Mirevo.StepGraph;
using SkiaSharp;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>
/// A screen on the wall that shows how the answers add up. Other add-ons find its parts by their ids, and move them.
/// </summary>
public sealed class ScoreScreenTemplate : StepTemplate
{
    public List<ScoreRow> Bars { get; set; } = [];

    /// <summary>The ids of the questions that have a mark; none shows no such row.</summary>
    public List<string> Questions { get; set; } = [];

    /// <summary>Rows with a cell for each of <see cref="CellQuestions"/>, such as "question1/example" in the row "example".</summary>
    public List<ScoreRow> Cells { get; set; } = [];

    public List<string> CellQuestions { get; set; } = [];

    /// <summary>A scale with a cursor, for "BlendTreeAnimatorController".</summary>
    public ScoreRow? Cursor { get; set; }

    /// <summary>Texts that appear with the animation of their id, such as "question1_wrong" or "example_3".</summary>
    public List<ScoreRow> Results { get; set; } = [];

    public override IEnumerable<string> Terms =>
    [
        .. Bars.Concat(Cells).Concat(Results).Select(static row => row.Term),
        .. Cursor is null ? Array.Empty<string>() : [Cursor.Term],
        .. Questions.Count > 0 ? [ScoreScreen.QuestionsTerm] : Array.Empty<string>(),
    ];

    public override void Build(SceneObject root) => root.Add(new ScoreScreen(this));
}

/// <param name="ID">The part of the screen that add-ons look for, such as "FillLevelA".</param>
/// <param name="Light">A category of answers whose light stands behind the bar: "TrafficLightConversationAddon" lets it flash.</param>
public sealed record ScoreRow(string ID, string Term, string Light = "", SKColor? Colour = null);

using Mirevo.StepGraph;

namespace Mirevo.Dialogs.Conversations.Addons;

/// <summary>A screen on the wall that shows how the answers add up: a bar for each kind, and a mark for each question.</summary>
public sealed class ScoreScreenTemplate : StepTemplate
{
    public List<ScoreRow> Bars { get; set; } = [];

    /// <summary>The ids of the questions that have a mark; none shows no such row.</summary>
    public List<string> Questions { get; set; } = [];

    public override IEnumerable<string> Terms =>
        [.. Bars.Select(static bar => bar.Term), .. Questions.Count > 0 ? [ScoreScreen.QuestionsTerm] : Array.Empty<string>()];

    public override void Build(SceneObject root) => root.Add(new ScoreScreen(this));
}

/// <param name="ID">The part of the screen that add-ons look for, such as "FillLevelA".</param>
public sealed record ScoreRow(string ID, string Term);

using System.Collections;
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.Activities.Surveys;

/// <summary>What can be trained, each a button with the learner's rating. 0 leaves, and 1 is the first.</summary>
public sealed class ReviewUI : DialogUI
{
    private const float Practised = 0.33f;

    private ChecklistUI _list = null!;
    private Row _summary = null!;

    /// <summary>Ratings are stars, of which there are as many as the scale has places.</summary>
    public sealed record Skill(string Name, int? Stars, int MostStars, bool IsPractised);

    /// <param name="grade">Says how the ratings are together; empty without any.</param>
    public void Fill(string title, string text, string grade, string leave, IReadOnlyList<Skill> skills)
    {
        Populate(title, text, leave);
        _summary.Object.FindInChildren<Text>(inactive: true)!.Value = grade;
        _summary.Object.ActiveSelf = grade.Length > 0;
        _list.Clear();
        for (int i = 0; i < skills.Count; i++)
        {
            int option = i + 1;
            Add(skills[i], () => ButtonClicked(option));
        }
    }

    public IEnumerator RevealCR() => _list.ShowCR();

    protected override void Build()
    {
        base.Build();
        this.AddTexts();
        _summary = this.AddLabel("star", "", Palette.Text);
        _summary.Padding = new Edges(0, Space.Hair);
        _list = this.AddChild<ChecklistUI>();
        _list.Object.Get<Column>().Spacing = Space.Tiny;
        this.AddAnswers().EmphasisesLast = false;
    }

    private void Add(Skill skill, Action whenPressed)
    {
        var card = _list.AddTextCard(skill.Name, whenPressed);
        card.Object.Add<Group>().Opacity = 0; // Until it is revealed.
        float strength = skill.IsPractised ? Practised : 1;
        card.Label.Colour = Palette.Text.Fade(strength);
        var stars = card.AddRow();
        for (int i = 0; i < (skill.Stars is null ? 0 : skill.MostStars); i++)
            stars.AddIcon("star", Metrics.IconSmall, (i < skill.Stars ? Palette.Accent : Palette.Track).Fade(strength));
    }
}

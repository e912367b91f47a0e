using Mirevo.StepGraph.Activities;
using Mirevo.UI;

namespace Mirevo.Activities.Evaluations.Panels;

/// <summary>One panel of a quiz or a questionnaire, within the frame around all of them.</summary>
public abstract class EvaluationDialog : DialogUI
{
    private const float UsualWidth = 560;

    private Text _title = null!;
    private Text _description = null!;
    private Text _counter = null!;

    /// <summary>Leads on.</summary>
    protected Button Button { get; private set; } = null!;

    /// <summary>Beside the button.</summary>
    protected Text Remark { get; private set; } = null!;

    protected virtual float PanelWidth => UsualWidth;

    /// <summary>An activity that shows such a panel.</summary>
    public static Activity ActivityOf<T>(EvaluationData data) where T : EvaluationDialog, new() => new(
        new Template(typeof(T).Name, static root =>
        {
            root.Add<T>();
            root.Add<EvaluationHandler>();
        }),
        data);

    public abstract void SetData(EvaluationData data);

    public override void Show(Action? onComplete = null)
    {
        base.Show(onComplete);
        FitIntoRoom();
        Object.FindInParents<EvaluationFrame>()?.Resize(Box.Size);
    }

    protected override void Build()
    {
        base.Build();
        Object.Add<Column>().Spacing = Space.Hair;
        this.Sized(PanelWidth).Pin(Anchor.Top, y: EvaluationFrame.PaddingTop);
        var header = this.AddRow(Space.Huge);
        header.Across = Align.Start;
        _title = header.AddText("", TypeStyle.Title).Grow();
        _counter = header.AddText("", colour: Palette.TextSoft);
        _description = this.AddText("", colour: Palette.TextSoft);
        BuildContent();
        Button = BuildFooter();
    }

    /// <summary>Adds what stands between the question and the button.</summary>
    protected virtual void BuildContent()
    {
    }

    /// <returns>The button that leads on.</returns>
    protected virtual Button BuildFooter()
    {
        var footer = this.AddRow(Space.Normal);
        footer.Padding = new Edges(0, Space.Large, 0, 0);
        Remark = footer.AddText("").Grow();
        return footer.AddButton(Localisation.GetText("steps/continue"), Press, ControlStyle.Primary);
    }

    /// <summary>The learner pressed the button.</summary>
    protected abstract void Press();

    /// <summary>What its author wrote has no tags; our own texts may.</summary>
    protected void PopulateHeader(EvaluationData data, bool isDescriptionLiteral = false)
    {
        (_title.Value, _title.IsLiteral) = (data.Title, true);
        (_description.Value, _description.IsLiteral) = (data.Description, isDescriptionLiteral);
        _title.Object.ActiveSelf = data.Title.Length > 0;
        _description.Object.ActiveSelf = data.Description.Length > 0;
        _counter.Value = $"{data.CurrentQuestionNumber} / {data.QuestionsTotal}";
        _counter.Object.ActiveSelf = data.QuestionsTotal > 0;
    }

    /// <summary>What is too high for the screen scrolls.</summary>
    private void FitIntoRoom()
    {
        if (Object.FindInChildren<ScrollView>() is not { } list)
            return;
        list.Box.Height = list.Content.Box.Size.Y;
        list.Box.Height -= Math.Max(0, Box.Size.Y - EvaluationFrame.Room);
    }
}

/// <typeparam name="TData">What it shows.</typeparam>
/// <typeparam name="TAnswer">What the learner answers.</typeparam>
public abstract class EvaluationDialog<TData, TAnswer> : EvaluationDialog where TData : EvaluationData<TAnswer>
{
    protected TData Data { get; private set; } = null!;

    public sealed override void SetData(EvaluationData data)
    {
        Data = (TData)data;
        Fill();
    }

    protected abstract void Fill();

    /// <summary>Closes, and hands the answer back.</summary>
    protected void Continue(TAnswer answer)
    {
        Button.IsInteractable = false;
        Hide(() => Data.OnContinue?.Invoke(answer));
    }
}

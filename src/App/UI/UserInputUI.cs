using Mirevo.Engine.UI.Editing;

namespace Mirevo.UI;

/// <summary>Text fields to fill in.</summary>
public sealed class UserInputUI : BoxComponent
{
    private readonly List<UserInputItem> _userInputs = [];

    /// <summary>Can be pressed only while every field holds what it should.</summary>
    public Button? ContinueButton { get; set; }

    /// <param name="inputs">The labels.</param>
    /// <param name="validationTypes">One for each label.</param>
    public void Populate(IReadOnlyList<string> inputs, IReadOnlyList<TextKind> validationTypes)
    {
        for (int i = 0; i < inputs.Count; i++)
        {
            var item = this.AddChild<UserInputItem>();
            item.Init(inputs[i], validationTypes[i]);
            item.Field.Changed.Add(_ => Check());
            item.Field.Submitted.Add(_ => ContinueButton?.OnSubmit());
            _userInputs.Add(item);
        }
        Check();
    }

    public string[] GetInputFieldValue() => [.. _userInputs.Select(static item => item.GetInput())];

    /// <summary>Lets the button be pressed if all is filled in.</summary>
    public void Check()
    {
        int valid = _userInputs.Count(static item => item.CheckInputValid());
        ContinueButton?.IsInteractable = valid == _userInputs.Count;
    }

    protected override void Build() => Object.Add<Column>().Spacing = Space.Normal;

    /// <summary>Typing can begin at once.</summary>
    protected override void OnStart() => UserInterface.Of(World).Selection.Select(_userInputs.FirstOrDefault()?.Field.Object);
}

namespace Mirevo.Selection.Panels;

/// <summary>What the learner's class has to do, one task to a page. Nothing comes before it.</summary>
public sealed class ClassViewUI : ModuleSelectionUI
{
    public MenuCorner Corner { get; private set; } = null!;

    protected override void Build()
    {
        base.Build();
        Corner = Header.AddChild<MenuCorner>();
    }
}

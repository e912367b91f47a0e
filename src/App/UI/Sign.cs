namespace Mirevo.UI;

/// <summary>The application's sign, two speech bubbles that lean on each other, and its name in the given style.</summary>
public sealed class Sign(TypeStyle style) : BoxComponent
{
    // Shares of the size of the name.
    private const float BubbleWidth = 0.62f;
    private const float BubbleSpacing = 0.1f;
    private const float NameSpacing = 0.5f;

    private readonly List<Group> _bubbles = [];

    /// <summary>The learner's, and the other's.</summary>
    public IReadOnlyList<Group> Bubbles => _bubbles;

    protected override void Build()
    {
        Object.Add<Row>().Spacing = NameSpacing * style.Size;
        var bubbles = this.AddRow(BubbleSpacing * style.Size);
        bubbles.Box.Direction = Direction.LeftToRight;
        foreach (bool isOther in new[] { false, true })
        {
            var bubble = bubbles.AddChild<Group>();
            bubble.Object.Add<Row>();
            bubble.AddChild<Box>().Sized(BubbleWidth * style.Size).Object.Add(new Logo { IsOther = isOther });
            _bubbles.Add(bubble);
        }
        this.AddText(BuildInfo.ProductName, style);
    }
}

public static class SignExtensions
{
    public static Sign AddSign(this Component parent, TypeStyle style) =>
        new SceneObject("Sign", parent.Object).Add(new Sign(style));
}

/*
 * Stacks a title and five points, whose form subclasses can change through AddPoint.
 */
namespace Mirevo.SceneStaging.Screens.Layouts;

/// <summary>The terms "title" and "point1" to "point5".</summary>
public class PointsSlide : SlideLayout
{
    private const int MostPoints = 5;

    protected override void Build()
    {
        base.Build();
        AddText(this, "title", TitleStyle);
        for (int i = 1; i <= MostPoints; i++)
            AddPoint(i);
    }

    /// <summary>
    /// The number also sets the delay: 0.4 s for point1, 2 s for point5.
    /// </summary>
    protected virtual void AddPoint(int number) => AddText(this, $"point{number}", TextStyle, number);
}

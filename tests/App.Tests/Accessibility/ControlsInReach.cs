using Mirevo.Accessibility;
using Mirevo.Engine;
using Mirevo.UI.Keyboards;

namespace Mirevo.App.Tests.Accessibility;

/// <summary>What is open now, for those without a mouse and for those who only hear it.</summary>
public static class ControlsInReach
{
    /// <summary>
    /// The key for the next control comes to all that a click could press and to nothing else, and the reader has a name for
    /// each.
    /// </summary>
    /// <param name="when">What was opened or done before.</param>
    public static void AssertAll(World world, string when)
    {
        var user = UserInterface.Of(world);
        HashSet<SceneObject> reached = [.. user.Selection.FindReachable()];
        foreach (var item in reached)
            Assert.True(UIElement.Of(item).Words.Any(static word => word.Length > 0), $"After \"{when}\", {item} has no name.");
        foreach (var control in world.Scenes.FindAll<Control>())
        {
            if (!control.AnswersToPresses || control.Box.Size.X == 0 || control.Box.Canvas is not { IsInRoom: false })
                continue;
            if (control.Object.FindInParents<KeyboardPanel>() is not null)
                continue; // For those who have no keyboard.
            bool isMet = IsMetByAClick(user, control);
            Assert.True(
                isMet == reached.Contains(control.Object),
                $"After \"{when}\", {control.Object} \"{string.Join(' ', UIElement.Of(control.Object).Words)}\" is {(isMet ? "not reached" : "reached, but covered")}.");
        }
        user.Pointer.Leave();
    }

    /// <summary>Nothing covers it, and it lies on the screen, if need be after scrolling there.</summary>
    private static bool IsMetByAClick(UserInterface user, Control control)
    {
        control.Object.FindInParents<ScrollView>()?.Reveal(control.Box);
        var corner = control.Box.FromScreen(Vector2.Zero)!.Value;
        float scale = control.Box.FromScreen(Vector2.UnitX)!.Value.X - corner.X;
        user.Pointer.MoveTo((control.Box.Size / 2 - corner) / scale);
        return user.Pointer.Under?.FindInParents<Control>() == control;
    }
}

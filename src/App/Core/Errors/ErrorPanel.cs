/*
 * Builds each error popup as a canvas of its own above the rest, and keeps it in _shown until a
 * button is pressed or another error replaces it. A hard pause stops the world's clock and holds
 * the audio; Close undoes both.
 */
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.Core.Errors;

/// <summary>Shows errors over everything else, one at a time.</summary>
public sealed class ErrorPanel(World world) : IErrorScreen
{
    private const float Width = 440;
    private const int AboveAll = 1000;

    private SceneObject? _shown;

    public void Show(ErrorPopup popup)
    {
        // Comes before the new pause, which it would otherwise lift again. The replaced popup's
        // Pressed is not called.
        Close();
        var canvas = new SceneObject("Error").Add<Canvas>();
        canvas.Order = AboveAll;
        _shown = canvas.Object;
        canvas.AddChild<Background>().Fill().Surface = Surface.Scrim;
        var panel = canvas.AddPanel(Surface.Dialog, spacing: Space.Large).Pin(Anchor.Centre).Sized(Width);
        AddTexts(panel.AddRow(Space.Normal), popup);
        AddButtons(panel.AddRow(Space.Small, Align.End), popup);
        if (!popup.HardPause)
            return;
        world.Clock.TimeScale = 0;
        AudioSystem.Of(world).Hold();
    }

    private static void AddTexts(Row row, ErrorPopup popup)
    {
        row.Across = Align.Start;
        row.AddIcon("error", Metrics.IconLarge, Palette.Negative);
        var texts = row.AddColumn(Space.Tiny).Grow();
        texts.AddText(popup.Title, TypeStyle.Title);
        texts.AddText(popup.Message, colour: Palette.TextSoft);
    }

    private void AddButtons(Row row, ErrorPopup popup)
    {
        for (int i = 0; i < popup.Buttons.Count; i++)
        {
            // A copy for each button: the loop variable is shared, so each Press would otherwise
            // report the final count.
            int number = i;
            bool isMain = i == popup.Buttons.Count - 1;
            row.AddButton(popup.Buttons[i], Press, isMain ? ControlStyle.Primary : ControlStyle.Secondary);

            void Press()
            {
                // Closing comes first because the callback may show another error, which would
                // otherwise be closed at once.
                Close();
                popup.Pressed(number);
            }
        }
    }

    private void Close()
    {
        if (!_shown.Exists())
            return;
        _shown.Destroy();
        _shown = null;
        world.Clock.TimeScale = 1;
        AudioSystem.Of(world).Release();
    }
}

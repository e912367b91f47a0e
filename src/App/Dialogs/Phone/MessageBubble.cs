/*
 * Builds one chat message as a row of portrait, name and text bubble, aligned to the end for the
 * learner and to the start for others. Show adds the components and keeps the ground and text that
 * Highlight recolours later, so it has to run first, and once per bubble.
 */
using Mirevo.UI;

namespace Mirevo.Dialogs.Phone;

/// <summary>A message with the face and name of its sender, on their side.</summary>
public sealed class MessageBubble : BoxComponent
{
    private const float Face = 32;
    private const float Widest = 208;

    private Background _ground = null!;
    private Text _text = null!;

    public void Show(MessageFlow message, Surface surface)
    {
        bool isOwn = message.Type == MessageType.Send;
        var row = Object.Add<Row>();
        (row.Spacing, row.Align, row.Across) = (Space.Tiny, isOwn ? Align.End : Align.Start, isOwn ? Align.End : Align.Start);
        // The order of adding is the order in the row: others' faces come before the text, the
        // learner's after it.
        if (!isOwn)
            AddFace(message);
        var texts = this.AddColumn(Space.Hair).Grow();
        var name = texts.AddText(message.Sender, TypeStyle.Tag, isOwn ? Palette.Accent : Palette.TextSoft);
        name.Align = row.Align;
        var line = texts.AddRow(align: row.Align);
        var bubble = line.AddColumn(padding: new Edges(Space.Small, Space.Tiny));
        bubble.Box.MaxWidth = Widest;
        _ground = bubble.Object.Add<Background>();
        _ground.Surface = surface;
        _text = bubble.AddText(message.Text);
        if (isOwn)
            AddFace(message);
    }

    /// <summary>It was sent.</summary>
    public void Highlight(Surface surface)
    {
        _ground.Surface = surface;
        _text.Colour = Palette.TextOnLight;
    }

    private void AddFace(MessageFlow message)
    {
        var portrait = this.AddPortrait(Face, message.AvatarImage);
        // A valid icon is loaded into the portrait that AvatarImage has already set up.
        if (message.Icon.IsValid)
            portrait.Picture.Load(message.Icon);
    }
}

namespace Mirevo.Engine.UI.Typography;

/// <summary>Keeps the layouts of one text, so that measuring and painting it again costs nothing.</summary>
/// <param name="smallest">Down to this size the text shrinks to fit its box.</param>
internal sealed class LayoutCache(RichText text, TextSetting setting, float smallest)
{
    private const float SizeStep = 0.5f;

    private TextLayout? _last;

    public bool RightToLeft => setting.RightToLeft;

    /// <summary>Without any box: lines end only where the text says so.</summary>
    public TextLayout Free { get; } = new(text, setting);

    public TextLayout At(float width, float height)
    {
        bool fits = Free.Size.Width <= width && Free.Size.Height <= height;
        if (fits && !text.HasRelativeIndents)
        {
            Free.Widen(width);
            return Free;
        }
        if (_last is null || _last.Setting.Width != width || !IsSameAt(height, _last))
            _last = Fit(setting with { Width = width, Height = height });
        return _last;
    }

    /// <summary>Measuring asks for any height, and painting for the one that was measured.</summary>
    private bool IsSameAt(float height, TextLayout known) => height == known.Setting.Height
        || (height < known.Setting.Height && height >= known.Size.Height)
        || (setting.Overflow == Overflow.Show && smallest >= setting.Style.Size);

    /// <summary>The largest size at which all lines and words are whole.</summary>
    private TextLayout Fit(TextSetting box)
    {
        int steps = (int)((setting.Style.Size - smallest) / SizeStep);
        int low = 0;
        while (low < steps)
        {
            int middle = (low + steps) / 2;
            var free = new TextLayout(text, Smaller(box, middle) with { Height = float.PositiveInfinity });
            if (free.Size.Height > box.Height || free.BreaksWords)
                low = middle + 1;
            else
                steps = middle;
        }
        return new TextLayout(text, Smaller(box, low));
    }

    private static TextSetting Smaller(TextSetting box, int steps) =>
        box with { Style = box.Style.At(box.Style.Size - steps * SizeStep) };
}

using Mirevo.Engine.Timing;

namespace Mirevo.SceneStaging.Slides;

/// <summary>What only whoever presents can read: the page that shows behind them, and notes for it.</summary>
public sealed class PresenterPanel : BoxComponent
{
    private const float PageWidth = 224;
    private const float PageHeight = 126;

    /// <summary>How much larger it can be made without leaving the picture.</summary>
    private const float Maximised = 1.25f;

    private static readonly TypeStyle _small = new(16, 21);

    private Row _row = null!;

    public Picture Page { get; private set; } = null!;

    public Column Notes { get; private set; } = null!;

    public bool HasNotes { get => Notes.Object.ActiveSelf; set => Notes.Object.ActiveSelf = value; }

    /// <summary>It grows over the people below, whose faces it covers meanwhile.</summary>
    public bool IsMaximised
    {
        get;
        set
        {
            field = value;
            Box.Canvas!.IsOnTop = value;
            Tween.Float(_row.Transform.LocalScale.X, value ? Maximised : 1, Motion.Page, SetScale).Unscaled().For(this);
        }
    }

    protected override void Build()
    {
        _row = this.AddRow(Space.Large).Pin(Anchor.Top);
        _row.Padding = new Edges(Space.Wide, Space.Wide);
        _row.Object.Add<Background>().Surface = Surface.PanelInRoom;
        _row.Object.Add<Group>();
        Page = _row.AddChild<Picture>().Sized(PageWidth, PageHeight);
        Page.Radius = Radius.Control;
        Notes = _row.AddColumn().Sized(360);
        AddNote("before", _small, Palette.TextSoft);
        AddNote("say", _small with { Size = 18, Line = 24, Bold = true }, Palette.Text);
        AddNote("after", _small, Palette.TextSoft);
    }

    private void SetScale(float scale) => _row.Transform.LocalScale = new Vector3(new Vector2(scale), 1);

    private void AddNote(string name, TypeStyle style, SkiaSharp.SKColor colour) => Notes.AddText("", style, colour).Object.Name = name;
}

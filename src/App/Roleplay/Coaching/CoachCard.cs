/*
 * Draws one coach as a button with a picture, a name, an optional label and a tick. Show sets whom
 * the card stands for and remembers their avatar, from which IsChosen later picks the smiling or
 * the plain face. Both need the controls that Build makes.
 */
using Mirevo.LanguageModel.Coaching;
using Mirevo.People;
using Mirevo.UI;

namespace Mirevo.Roleplay.Coaching;

/// <summary>A coach with face and name. The chosen one smiles.</summary>
public sealed class CoachCard : BoxComponent
{
    private const float Line = 1;

    private Button _button = null!;
    private Picture _face = null!;
    private Text _name = null!;
    private Text _label = null!;
    private Icon _tick = null!;
    private AvatarInfo? _person;

    public Signal Clicked => _button.Clicked;

    public bool IsChosen
    {
        get => _button.IsChosen;
        set
        {
            // The tick and the button's own mark change together, so the two cannot disagree.
            _button.IsChosen = _tick.Object.ActiveSelf = value;
            ShowFace(isSmiling: value);
        }
    }

    /// <param name="label">Below the name; empty for none.</param>
    public void Show(AICoachProfile coach, string label = "")
    {
        _person = AvatarBank.Current.FindAvatarInfoByID(coach.AvatarBankID);
        (_name.Value, _label.Value) = (coach.DisplayName, label);
        _label.Object.ActiveSelf = label.Length > 0;
        // Only the face is reset, not the tick, so IsChosen is to be set after Show.
        ShowFace(isSmiling: false);
    }

    protected override void Build()
    {
        // The click does nothing by itself; whoever uses the card adds to Clicked.
        _button = this.AddButton(ControlStyle.Card, static () => { }).Fill();
        _button.ChosenStyle = ControlStyle.CardChosen;
        var column = _button.AddColumn().Fill(Line);
        _face = column.AddPicture().Grow();
        (_face.Fit, _face.Radius, _face.RoundsTopOnly) = (PictureFit.Cover, Radius.Card - Line, true);
        var texts = column.AddColumn(padding: new Edges(Space.Normal, Space.Tiny, Space.Normal, Space.Small));
        _name = texts.AddText("", TypeStyle.Label);
        _label = texts.AddText("", TypeStyle.Small, Palette.TextSoft);
        _tick = _button.AddIcon("check_circle", Metrics.IconLarge + 4, Palette.Accent).Pin(Anchor.TopRight, Space.Tiny, Space.Tiny);
        _tick.Object.ActiveSelf = false;
    }

    /// <summary>
    /// Without a known avatar the picture is given null.
    /// </summary>
    private void ShowFace(bool isSmiling) => _face.Load(isSmiling ? _person?.CloseupImageSmile : _person?.CloseupImage);
}

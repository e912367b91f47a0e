using Mirevo.Backend;

namespace Mirevo.LanguageModel;

/// <summary>
/// Tells the learner who answers, and where their words go: a script on this computer, or the language model that they have.
/// It takes no room with other backends, which say it elsewhere.
/// </summary>
public sealed class WhoAnswers : BoxComponent
{
    private const string Terms = "settings/roleplay/answers";

    private Text _text = null!;

    protected override void Build()
    {
        Object.Add<Row>().Spacing = Space.Tiny;
        this.AddIcon("info", Metrics.IconSmall, Palette.TextSoft);
        _text = this.AddText("", TypeStyle.Small, Palette.TextSoft).Grow();
        _text.IsLiteral = true;
    }

    protected override void OnEnable()
    {
        _text.Value = Describe();
        Object.ActiveSelf = _text.Value.Length > 0;
    }

    private string Describe() => World.Services.Find<LocalBackend>()?.FindTalkPartner() switch
    {
        null => "",
        { Model.Length: 0 } => Localisation.GetText($"{Terms}/script"),
        var (model, address) => Localisation.GetText($"{Terms}/model").Replace("{{model}}", model).Replace("{{address}}", address),
    };
}

using Mirevo.StepGraph;

namespace Mirevo.StartUp;

/// <summary>Asks the learner to agree to something.</summary>
public sealed class AgreementNode : StepNode
{
    public enum AgreementSource
    {
        /// <summary>The texts are terms of ours.</summary>
        Client,

        /// <summary>The learner's class says what it is about.</summary>
        Server,
    }

    public AgreementSource Source { get; set; }

    public string AgreementKey { get; set; } = AgreementAcceptanceSequence.Eula;

    public bool AgreementMandatory { get; set; } = true;

    /// <summary>The terms "header", "text", and perhaps "url" and "urlOptional" lie below it.</summary>
    public string LocaleKey { get; set; } = "dialog/enterpriseEditionEula";

    public override IEnumerable<string> Terms => Source == AgreementSource.Client ? [$"{LocaleKey}/text"] : [];

    public override void OnEnter()
    {
        base.OnEnter();
        var agreement = Source == AgreementSource.Server
            ? Agreement.FromClass()
            : Agreement.FromTerms(AgreementKey, LocaleKey, AgreementMandatory);
        InstantiatePrefabObj<Sequence>(new AgreementTemplate { Agreement = agreement });
    }
}

/*
 * Carries a customisation's values into the session state under the StateVars names. The base
 * record writes the values common to all, and the roleplay record extends MapParamsToState with
 * its own. As the method is virtual, a caller can hold either as CustomisationFlat and still get
 * the full set written.
 */
namespace Mirevo.Sessions.Customisations;

/// <summary>The values that every customisation has.</summary>
public record CustomisationFlat
{
    public string? Title { get; init; }

    public string? Description { get; init; }

    public string? CustomisationTemplate { get; init; }

    /// <summary>Copies the values to where the unit's steps look for them.</summary>
    public virtual void MapParamsToState(Session session, string customisationID)
    {
        // The ID comes from the caller, since the record itself has none.
        session.SetState(StateVars.SELECTED_CUSTOMISATION_ID, customisationID);
        session.SetState(StateVars.SELECTED_CUSTOMISATION_TEMPLATE, CustomisationTemplate);
        session.SetState(StateVars.SELECTED_CUSTOMISATION_TITLE, Title);
        session.SetState(StateVars.SELECTED_CUSTOMISATION_DESCRIPTION, Description);
    }
}

/// <summary>What a roleplay has besides.</summary>
public sealed record RoleplayCustomisationFlat : CustomisationFlat
{
    public string? Avatar { get; init; }

    public string? Content { get; init; }

    public string? Environment { get; init; }

    public string? Instruction { get; init; }

    public string? Length { get; init; }

    public string? ChatPromptId { get; init; }

    public string? AnalysisPromptId { get; init; }

    public string? Difficulty { get; init; }

    public string? CustomisationDescription { get; init; }

    /// <summary>
    /// False when the data does not mention it, so the state then reads "false".
    /// </summary>
    public bool SubmissionMandatory { get; init; }

    public override void MapParamsToState(Session session, string customisationID)
    {
        // Writes the four shared values; without this call a roleplay would leave them unset.
        base.MapParamsToState(session, customisationID);
        session.SetState(StateVars.SELECTED_CUSTOMISATION_DIFFICULTY, Difficulty);
        // Written out by hand in lower case, because bool.ToString would give "True" and "False".
        session.SetState(StateVars.SELECTED_CUSTOMISATION_SUBMISSION_MANDATORY, SubmissionMandatory ? "true" : "false");
        session.SetState(StateVars.ROLEPLAY_AVATAR, Avatar);
        session.SetState(StateVars.SELECTED_CUSTOMISATION_CONTENT, Content);
        session.SetState(StateVars.ROLEPLAY_ENVIRONMENT, Environment);
        session.SetState(StateVars.SELECTED_CUSTOMISATION_LENGTH, Length);
        session.SetState(StateVars.ROLEPLAY_CHAT_PROMPT, ChatPromptId);
        session.SetState(StateVars.ROLEPLAY_ANALYSIS_PROMPT, AnalysisPromptId);
        session.SetState(StateVars.SELECTED_CUSTOMISATION_INSTRUCTION, Instruction);
        // Separate from Description, which the base method stores under
        // SELECTED_CUSTOMISATION_DESCRIPTION; the two do not overwrite each other.
        session.SetState(StateVars.ROLEPLAY_DESCRIPTION, CustomisationDescription);
    }
}

namespace Mirevo.Sessions.Units;

/// <summary>The cast for one language.</summary>
public sealed record CastGroup(string LanguageCode, List<CastMember> Cast);

/// <param name="Character">The name that scripts use.</param>
/// <param name="BankID">The avatar who plays it.</param>
/// <param name="CustomAnimationSet">Moves that replace the avatar's own.</param>
public sealed record CastMember(string Character, string BankID, string? CustomAnimationSet = null)
{
    /// <summary>Stands for whichever avatar the learner has chosen.</summary>
    public const string UserTwin = "User_Twin_Avatar*";
}

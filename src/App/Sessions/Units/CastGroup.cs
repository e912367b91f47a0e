using Mirevo.People.Moves;

namespace Mirevo.Sessions.Units;

/// <summary>Who plays in a unit.</summary>
public sealed record CastGroup
{
    /// <summary>Empty for every language.</summary>
    public string LanguageCode { get; init; } = "";

    public List<CastMember> Cast { get; init; } = [];
}

/// <param name="Character">The name that scripts use.</param>
/// <param name="BankID">The avatar who plays it.</param>
/// <param name="CustomAnimationSet">Moves that replace the avatar's own.</param>
/// <param name="Wheelchair">They use one, wherever a seat has it.</param>
public sealed record CastMember(string Character, string BankID, AvatarAnimationSet? CustomAnimationSet = null, bool Wheelchair = false)
{
    /// <summary>Stands for whichever avatar the learner has chosen.</summary>
    public const string UserTwin = "User_Twin_Avatar*";
}

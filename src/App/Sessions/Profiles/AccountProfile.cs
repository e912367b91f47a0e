using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions.Profiles;

/// <summary>What an account keeps of its learner besides their sessions.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record AccountProfile
{
    public string? Avatar { get; init; }

    public string? Outfit { get; init; }

    public bool CompletedOnboarding { get; init; }

    /// <summary>The answer to each agreement, by its key.</summary>
    public IReadOnlyDictionary<string, bool> Agreements { get; init; } = new Dictionary<string, bool>();

    /// <summary>Somebody may have changed the account on another computer: only what was changed on this one replaces that.</summary>
    /// <param name="known">What this computer knew of the account.</param>
    /// <param name="now">What the account has by now.</param>
    public AccountProfile Merge(AccountProfile known, AccountProfile now)
    {
        var agreements = new Dictionary<string, bool>(now.Agreements);
        foreach (var (key, answer) in Agreements.Except(known.Agreements))
            agreements[key] = answer;
        return new AccountProfile
        {
            Avatar = Avatar == known.Avatar ? now.Avatar : Avatar,
            Outfit = Outfit == known.Outfit ? now.Outfit : Outfit,
            CompletedOnboarding = CompletedOnboarding == known.CompletedOnboarding ? now.CompletedOnboarding : CompletedOnboarding,
            Agreements = agreements,
        };
    }

    /// <summary>The account has all of it.</summary>
    public bool IsIn(AccountProfile account)
    {
        var own = FillFrom(account);
        return (own.Avatar, own.Outfit, own.CompletedOnboarding) == (account.Avatar, account.Outfit, account.CompletedOnboarding)
            && !Agreements.Except(account.Agreements).Any();
    }

    /// <summary>Nothing that is empty replaces what an account has.</summary>
    public AccountProfile FillFrom(AccountProfile known) => this with
    {
        Avatar = string.IsNullOrEmpty(Avatar) ? known.Avatar : Avatar,
        Outfit = string.IsNullOrEmpty(Outfit) ? known.Outfit : Outfit,
        CompletedOnboarding = CompletedOnboarding || known.CompletedOnboarding,
    };
}

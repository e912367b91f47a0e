using Mirevo.People;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions.Profiles;

/// <summary>What the application knows about the person who uses it. <see cref="UserProfileManager"/> keeps it.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed class UserProfile
{
    public enum UserType
    {
        Anon,
        Guest,
        Enrolled,
    }

    private const float AverageEyeHeight = 1.7f;
    private const float AverageShoulderWidth = 0.39f;

    [JsonProperty("displayName")]
    private string? _name;

    /// <summary>The backend's id; null for an anonymous user.</summary>
    [JsonProperty("ID")]
    public string? ID { get; set; }

    /// <summary>Guests need none: they are called so in the language of the application.</summary>
    [JsonIgnore]
    public string? DisplayName
    {
        get => Type == UserType.Guest && string.IsNullOrEmpty(_name) ? Localisation.GetText("dialog/codeEntry/guestName") : _name;
        set => _name = value;
    }

    [JsonProperty("userType")]
    public UserType Type { get; set; }

    /// <summary>Metres, like the next two.</summary>
    public float StandingEyeHeight { get; set; } = AverageEyeHeight;

    public float ShoulderWidth { get; set; } = AverageShoulderWidth;

    public float SittingHeight { get; set; } = 0.77f;

    /// <summary>They have been measured: the sizes are no longer those of everybody.</summary>
    [JsonIgnore]
    public bool IsMeasured => (StandingEyeHeight, ShoulderWidth) != (AverageEyeHeight, AverageShoulderWidth);

    public bool CompletedOnboarding { get; set; }

    /// <summary>The answer to each agreement, by its key.</summary>
    public Dictionary<string, bool> Agreements { get; set; } = [];

    public UserSessionConfig UserSessionConfig { get; set; } = new();

    public string? CurrentOutfit { get; set; }

    public string? CurrentAvatar { get; set; }

    public DateTime SignInTime { get; set; } = StoredTime.Now;

    /// <summary>Rebuilt from the sessions at each start.</summary>
    [JsonProperty("ModuleProgression")]
    public ModuleProgression ModuleProgression { get; set; } = new();

    [JsonProperty("TimeSinceSignIn")]
    public TimeSpan TimeSinceSignIn => StoredTime.Now - SignInTime;

    /// <summary>The backend has a profile of this user that never arrived here, and that this one must not replace.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public bool AwaitsServer { get; set; }

    /// <summary>Something in it has not reached the backend yet.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public bool HasNews { get; set; }

    /// <summary>What the account had of it last, as far as this computer knows. What differs was changed here since.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public AccountProfile? Account { get; set; }

    /// <summary>What of it belongs into the account.</summary>
    [JsonIgnore]
    public AccountProfile Shared
    {
        get => new()
        {
            Avatar = CurrentAvatar,
            Outfit = CurrentOutfit,
            CompletedOnboarding = CompletedOnboarding,
            Agreements = new Dictionary<string, bool>(Agreements), // They go on changing here.
        };
        set => (CurrentAvatar, CurrentOutfit, CompletedOnboarding, Agreements) =
            (value.Avatar, value.Outfit, value.CompletedOnboarding, new(value.Agreements));
    }

    /// <summary>The learner of an outside platform who was signed in when that started the application.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public string? LaunchedFor { get; set; }

    /// <summary>What language models may know of the learner.</summary>
    public SimpleAvatarInfo DescribeAvatar() => AvatarBank.Current.FindAvatarInfoByID(CurrentAvatar) is { } info
        ? new($"{info.Gender}", $"{info.AgeGroup}", $"{info.GetPrimaryBackground()}")
        : new("", "", "");

    public bool HasCompletedOnboarding() => Keys.SkipOnboarding.Value || CompletedOnboarding;

    public bool UserHasAgreedTo(string agreementKey) => Agreements.GetValueOrDefault(agreementKey);

    public bool UserHasSubmittedResponseToAgreement(string agreementKey) => Agreements.ContainsKey(agreementKey);

    /// <summary>Not kept before the profile is saved.</summary>
    public void UserSubmitResponseToAgreement(string agreementKey, bool result) => Agreements[agreementKey] = result;

    /// <summary>Only here: it stays that of the account.</summary>
    public void ClearAvatar()
    {
        CurrentAvatar = null;
        UserProfileManager.Instance?.Save(syncToServer: true);
    }
}

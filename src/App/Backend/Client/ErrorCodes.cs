namespace Mirevo.Backend.Client;

/// <summary>How an exchange about the learner's account ended.</summary>
public enum ErrorCodes
{
    OK = 0,
    CodeNotAccepted = 2,
    Unknown = 3,
    Connection = 4,
    NoClassAccess = 9,
    MissingIntentParameters = 10,
}

namespace Mirevo.People;

/// <summary>The traits of the learner's avatar, by name; empty while they have none.</summary>
public sealed record SimpleAvatarInfo(string Gender, string Age, string Race);

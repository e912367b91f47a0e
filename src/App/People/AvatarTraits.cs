namespace Mirevo.People;

public enum Gender
{
    Male,
    Female,
    Other,
}

public enum AgeGroup
{
    Minor,
    YoungAdult,
    Adult,
    Elder,
    Other,
}

public enum BackgroundGroup
{
    White,
    Black,
    Asian,
    Other,
    Latino,
    EastAsian,
    SouthAsian,
    SoutheastAsian,
    MiddleEastern,
}

public enum HairColour
{
    Unset,
    Black,
    Brown,
    Blonde,
    Ginger,
    GreyWhite,
    Dyed,
    Bald,
}

/// <summary>The generation of an avatar's body. Only the current one changes clothes.</summary>
public enum AvatarVersion
{
    Legacy,
    V05,
}

/// <summary>The kind of body, which decides what clothes fit.</summary>
public enum AvatarRigType
{
    Unset,
    Male,
    Female,
}

public enum AvatarRole
{
    Unset,
    AvatarUser,
    AvatarAICoach,
    AvatarRoleplay,
    AvatarJIR,
}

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

/// <summary>How somebody sits, and from the seventh on, how they stand or lie.</summary>
public enum Stances
{
    NoChange = 0,
    Neutral = 1,
    Defensive = 2,
    Aggressive = 3,
    Engaged = 4,
    Depressed = 5,
    Unengaged = 6,
    Stand_Neutral = 7,
    Stand_Defensive = 8,
    Stand_Unengaged = 9,
    Stand_Confident = 10,
    Stand_Anxious = 11,
    Lay_Neutral = 12,
    Any = 99,
}

public enum Emotions
{
    NoChange,
    Neutral,
    Happy,
    Angry,
    Sad,
    Indecision,
    Fear,
}

/// <summary>What the body does to the clothes on it.</summary>
public enum ClothingStanceType
{
    Unset,
    Sitting,
    Standing,
    DentalReclined,
    Laying,
}

namespace Mirevo.Engine.LipSync;

/// <summary>What a mouth does for the sounds of speech.</summary>
public enum Viseme
{
    Silence,

    /// <summary>Lips closed: p, b, m.</summary>
    PP,

    /// <summary>Lip on teeth: f, v.</summary>
    FF,

    /// <summary>Tongue between the teeth: th.</summary>
    TH,

    /// <summary>Tongue behind the teeth: t, d.</summary>
    DD,

    /// <summary>Tongue far back: k, g, ng.</summary>
    KK,

    /// <summary>Lips forward: ch, j, sh.</summary>
    CH,

    /// <summary>Teeth together: s, z.</summary>
    SS,

    /// <summary>n, l.</summary>
    NN,

    /// <summary>r.</summary>
    RR,

    /// <summary>Wide open, as in "father".</summary>
    AA,

    /// <summary>As in "bed".</summary>
    E,

    /// <summary>As in "see".</summary>
    I,

    /// <summary>As in "more".</summary>
    O,

    /// <summary>As in "you", and w.</summary>
    U,

    /// <summary>Half open and at ease, as in "about".</summary>
    Schwa,
}

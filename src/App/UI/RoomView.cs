namespace Mirevo.UI;

/// <summary>How the room looks behind a dialog.</summary>
public enum RoomView
{
    /// <summary>Dim, so that the dialog stands out.</summary>
    Dimmed,

    /// <summary>Hardly to be seen: the dialog stands in the middle, whoever is there.</summary>
    Veiled,

    /// <summary>As it is, for questions about the people in it. With nobody there, it is veiled.</summary>
    Open,
}

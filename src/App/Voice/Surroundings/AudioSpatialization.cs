namespace Mirevo.Voice.Surroundings;

/// <summary>Decides whether sounds come from their place in the room: only with a headset can ears tell.</summary>
public static class AudioSpatialization
{
    public static bool Enabled => AppSettings.Features.VR && !Override;

    /// <summary>Switches it off until the unit is left.</summary>
    public static bool Override
    {
        get => Stay.InUnit.Get<State>().IsOverridden;
        set => Stay.InUnit.Get<State>().IsOverridden = value;
    }

    private sealed class State
    {
        public bool IsOverridden { get; set; }
    }
}

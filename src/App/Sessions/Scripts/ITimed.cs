namespace Mirevo.Sessions.Scripts;

/// <summary>Something that happens at a moment of a line. Lists of it are written in the order of time.</summary>
public interface ITimed
{
    /// <summary>Seconds from the start of the line.</summary>
    float TimeCode { get; }
}

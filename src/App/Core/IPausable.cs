namespace Mirevo.Core;

/// <summary>A component that is told when the experience pauses, and decides for itself what it holds.</summary>
public interface IPausable
{
    /// <summary>Whatever plays is to wait (true), with time or without, or goes on.</summary>
    void OnSoftPauseStateChange(bool state) { }

    /// <summary>Time stands still (true) or goes on.</summary>
    void OnHardPauseStateChange(bool state) { }
}

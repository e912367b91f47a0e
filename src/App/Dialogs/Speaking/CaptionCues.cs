using System.Diagnostics.CodeAnalysis;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Dialogs.Speaking;

/// <summary>The captions of a line. The latest is due again when the learner has switched captions on or off.</summary>
internal sealed class CaptionCues(List<Caption> captions)
{
    private readonly Cues<Caption> _cues = new(captions);

    /// <summary>Null before the first: a line may begin in its middle.</summary>
    private bool? _areOn;

    public bool TryTake(float time, [NotNullWhen(true)] out Caption? caption)
    {
        if (_areOn != AppSettings.CaptionsEnabled)
        {
            _areOn = AppSettings.CaptionsEnabled;
            _cues.SkipToLatest(time);
        }
        return _cues.TryTake(time, out caption);
    }
}

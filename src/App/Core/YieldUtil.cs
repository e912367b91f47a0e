using System.Collections;
using Mirevo.Engine;

namespace Mirevo.Core;

public static class YieldUtil
{
    /// <summary>Waits in game time; frames in which the flow is held by a panel do not count.</summary>
    public static IEnumerator WaitForSecondsPausable(float secs)
    {
        float time = 0;
        // Sums of frame times miss round values by a hair.
        while (time < secs - 1e-5f)
        {
            yield return null;
            if (!AppSettings.SoftPaused)
                time += World.Current.Clock.Delta;
        }
    }
}

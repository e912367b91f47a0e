using Mirevo.Engine;

namespace Mirevo.Core;

public static class MVAsyncUtilities
{
    /// <summary>Waits in real time and goes on in the main thread; a cancelled wait throws where it is awaited.</summary>
    public static Task Delay(int milliseconds, CancellationToken token = default) =>
        milliseconds == 0 && !token.IsCancellationRequested
            ? Task.CompletedTask
            : World.Current.Tasks.Delay(milliseconds, token);
}

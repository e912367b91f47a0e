using System.Runtime.CompilerServices;

namespace Mirevo.App.Tests;

/// <summary>
/// Tests run their frames on threads of the pool, side by side, while background work waits for threads of the same pool.
/// </summary>
internal static class Threads
{
    private const int Enough = 64;

    [ModuleInitializer]
    internal static void MakeEnough() => ThreadPool.SetMinThreads(Enough, Enough);
}

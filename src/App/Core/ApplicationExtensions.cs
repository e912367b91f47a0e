/*
 * Passes a request to quit to whichever world is current.
 */
using Mirevo.Engine;

namespace Mirevo.Core;

public static class ApplicationExtensions
{
    public static void Quit() => World.Current.Quit();
}

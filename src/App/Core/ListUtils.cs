using System.Runtime.InteropServices;

namespace Mirevo.Core;

public static class ListUtils
{
    /// <summary>Brings the list itself into a random order.</summary>
    public static void Shuffle<T>(this List<T> list) => Random.Shared.Shuffle(CollectionsMarshal.AsSpan(list));
}

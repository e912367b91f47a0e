/*
 * Picks a random element of a list; an empty one throws.
 */
namespace Mirevo.Monkey;

internal static class Choice
{
    public static T Pick<T>(this Random random, IReadOnlyList<T> all) => all[random.Next(all.Count)];
}

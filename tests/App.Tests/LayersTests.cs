using Mirevo.Launch;

namespace Mirevo.App.Tests;

public sealed class LayersTests
{
    /// <summary>
    /// The namespaces of the application from below. Those of one line do not know each other, unless a "+" joins them. A new
    /// one gets its place here and in ARCHITECTURE.md.
    /// </summary>
    private static readonly string[] _layers =
    [
        "Core",
        "People",
        "Backend",
        "Voice",
        "Controls",
        "UI",
        "StepGraph",
        "Sessions+LanguageModel",
        "Accessibility",
        "Avatars+SceneStaging",
        "Analysis",
        "Dialogs",
        "Accounts",
        "Popups StartUp Activities Journal Documents",
        "DevTools",
        "Menus+Selection",
        "Roleplay",
        "Launch",
    ];

    [Fact]
    public void NoSubsystemRefersToOneAboveOrBesideIt()
    {
        var references = TypeReferences.ReadFrom(typeof(ApplicationLauncher).Assembly.Location);
        // Inside an iterator, so that it is known to look there.
        Assert.Contains(("Mirevo.Launch.ApplicationLauncher", "Mirevo.StepGraph.StepSequencer"), references);

        var wrong = references
            .Where(static pair => IsOurs(pair.User) && IsOurs(pair.Used) && !MayKnow(pair.User, pair.Used))
            .Select(static pair => $"{pair.User} refers to {pair.Used}")
            .Distinct().Order().ToList();
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>The compiler adds types of its own.</summary>
    private static bool IsOurs(string type) => type.StartsWith("Mirevo.", StringComparison.Ordinal);

    private static bool MayKnow(string user, string used)
    {
        var (from, to) = (Find(user), Find(used));
        return to.Layer < from.Layer || to == from;
    }

    private static (int Layer, string Rooms) Find(string type)
    {
        string room = type.Split('.')[1];
        for (int i = 0; i < _layers.Length; i++)
        {
            if (_layers[i].Split(' ').FirstOrDefault(rooms => rooms.Split('+').Contains(room)) is { } found)
                return (i, found);
        }
        throw new InvalidOperationException($"{type}: the namespace Mirevo.{room} has no place among the layers yet.");
    }
}

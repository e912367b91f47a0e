using Mirevo.Engine.Hosting;

namespace Mirevo.Core.Content;

/// <summary>Reads one kind of content strictly. Every non-abstract subclass takes part in "./check content".</summary>
public abstract class ContentCheck
{
    /// <summary>Reads all content and gives every fault.</summary>
    public static IReadOnlyList<ContentFault> RunAll(string? root = null)
    {
        var report = new ContentReport(root ?? ContentFolder.Root);
        foreach (var type in typeof(ContentCheck).Assembly.GetTypes().Where(IsCheck))
            ((ContentCheck)Activator.CreateInstance(type)!).Run(report);
        // Several checks may read the same file.
        return [.. report.Faults.Distinct().OrderBy(static fault => fault.File, StringComparer.Ordinal).ThenBy(static fault => fault.Line)];
    }

    public abstract void Run(ContentReport report);

    private static bool IsCheck(Type type) => type.IsSubclassOf(typeof(ContentCheck)) && !type.IsAbstract;
}

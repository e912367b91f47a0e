/*
 * Searches the compiled launcher module for string literals shaped like term paths and checks them
 * against the terms in the content folder. TextsIn gathers the literals from the method bodies,
 * and Term filters them by shape. A literal then has to begin some term, provided that its first
 * segment is the first segment of a known one.
 */
using System.Text.RegularExpressions;
using Mirevo.Core.Content;
using Mirevo.Engine.Hosting;
using Mirevo.Launch;
using Mono.Cecil;
using Mono.Cecil.Cil;

namespace Mirevo.App.Tests.Core;

public sealed partial class TermsInCodeTests
{
    /// <summary>A wrong one would leave a button without a name, or a panel without its text.</summary>
    [Fact]
    public void EachTermThatTheCodeNamesHasAText()
    {
        var terms = TermsCheck.ReadTerms(new ContentReport(ContentFolder.Root));
        // Literals with an unknown first segment are passed over, so other texts with slashes do
        // not fail the test.
        var roots = terms.Select(static term => term.Split('/')[0]).ToHashSet();
        using var module = ModuleDefinition.ReadModule(typeof(ApplicationLauncher).Assembly.Location);
        var named = module.Types.Where(static type => !type.Namespace.StartsWith("Mirevo.Backend", StringComparison.Ordinal)) // Addresses look alike.
            .SelectMany(TextsIn).Where(static text => Term().IsMatch(text)).Distinct().ToList();
        // Proves that the scan found something; on an empty list the next check would pass without
        // testing anything.
        Assert.Contains("steps/continue", named);
        // Some are only the beginning of a term.
        Assert.DoesNotContain(named, text => roots.Contains(text.Split('/')[0]) && !terms.Any(term => term.StartsWith(text, StringComparison.Ordinal)));
    }

    /// <summary>
    /// Recursion is needed because the module lists top-level types, while lambdas, iterators and
    /// async methods keep their code in nested ones. Methods without a body, such as abstract ones,
    /// contribute nothing.
    /// </summary>
    private static IEnumerable<string> TextsIn(TypeDefinition type) =>
    [
        .. type.Methods.SelectMany(static method => method.Body?.Instructions.AsEnumerable() ?? [])
            .Where(static one => one.OpCode == OpCodes.Ldstr).Select(static one => (string)one.Operand),
        .. type.NestedTypes.SelectMany(TextsIn),
    ];

    [GeneratedRegex("^[A-Za-z_]+(/[A-Za-z0-9_]+)+$")]
    private static partial Regex Term();
}

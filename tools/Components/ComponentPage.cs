/*
 * Builds a Markdown page of components by reflection. Write goes through the headings in the order
 * given, picks the types whose namespace belongs to each, and has Describe add an entry with
 * summary, fields, events and calls. Fields and their hints come from the JSON contracts, calls
 * from the public methods of the type. Nothing is written to disk here: the caller gets the text.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using Mirevo.Core.Content;
using Mirevo.SceneStaging.Components;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.ComponentList;

/// <summary>Writes the page with the components that authors may name.</summary>
internal sealed class ComponentPage
{
    private const string Head = """
        # Components

        What lists of `components` can put on objects, as [units.md](units.md) tells below "Components by name". `./run components` writes this page from the source.

        **Fields** in bold are needed. All components also have `enabled`, and what shows on a panel has a `description` for screen readers and `letsPressesThrough`. **Events** take a list of triggers. **Calls** are what a trigger of the type `Call` can ask of the component, with the value in brackets. Of a range, `item1` is the lower end and `item2` the upper one.

        """;

    /// <summary>Of options with more names than this, the page has only the first.</summary>
    private const int Most = 12;

    /// <summary>Files cannot hold what these need.</summary>
    private static readonly string[] _onlyForCode = ["AudioDistractionsManager", "AudioInstance", "DetailLevels", "Occlusion"];

    /// <summary>The page says of these once what they do.</summary>
    private static readonly string[] _commonFields = ["enabled", "description", "letsPressesThrough"];

    /// <summary>
    /// Serves both the fields of components and those of records inside them, so that names on the
    /// page follow the same JSON contracts.
    /// </summary>
    private readonly IContractResolver _contracts = StrictContracts.MakeSerializer().ContractResolver;
    private readonly Comments _comments = new();

    /// <param name="parts">Headings with their folders.</param>
    public string Write(IEnumerable<(string Heading, string[] Folders)> parts)
    {
        var page = new StringBuilder(Head);
        foreach (var (heading, folders) in parts)
        {
            page.Append($"\n## {heading}\n\n");
            // Ordinal order keeps the page the same whatever the culture of the computer.
            foreach (var type in ComponentClass.ForAuthors.Where(type => IsIn(type, folders)).OrderBy(static type => type.Name, StringComparer.Ordinal))
                Describe(type, page);
        }
        return page.ToString();
    }

    /// <summary>What authors have nothing to do with is internal.</summary>
    private static bool IsIn(Type type, string[] folders) =>
        type.IsPublic && folders.Contains(type.Namespace!["Mirevo.".Length..]) && !_onlyForCode.Contains(type.Name);

    /// <summary>
    /// A type without a summary makes Comments.Of throw, and then there is no page at all.
    /// </summary>
    private void Describe(Type type, StringBuilder page)
    {
        page.Append($"- **`{type.Name}`**: {_comments.Of(type)}\n");
        // False sorts before true, so needed fields come first; within both groups the order stays
        // as it was.
        var fields = ComponentClass.Get(type.Name, _contracts).Fields
            .Where(static field => !_commonFields.Contains(field.Key) && !IsQuestion(field.Value.Type))
            .OrderBy(static field => field.Value.Required != Required.Always);
        // Delegates are events, the rest are fields. A lookup gives an empty sequence for a
        // missing key, so a component without events needs no case of its own.
        var kinds = fields.ToLookup(static field => field.Value.Type.IsAssignableTo(typeof(Delegate)), field => Write(field.Key, field.Value));
        AddLine("Fields", kinds[false]);
        AddLine("Events", kinds[true]);
        AddLine("Calls", CallsOf(type));

        void AddLine(string what, IEnumerable<string> names)
        {
            if (names.Any())
                page.Append($"  - {what}: {string.Join(", ", names)}\n");
        }
    }

    /// <summary>Code answers it, and triggers cannot.</summary>
    private static bool IsQuestion(Type type) => type.IsAssignableTo(typeof(Delegate)) && type.GetMethod("Invoke")!.ReturnType != typeof(void);

    private string Write(string name, ComponentField field)
    {
        // A nullable or a list with one type argument is described by what it holds: for int? that
        // is int. Delegates are left out, or an Action of float would pass for a float. Tuples
        // with two items keep their own type.
        var type = field.Type.GetGenericArguments() is [var inner] && !field.Type.IsAssignableTo(typeof(Delegate)) ? inner : field.Type;
        // Enums show their values, records and tuples the names of their fields, anything else no
        // hint.
        string[] parts = type.IsEnum ? Enum.GetNames(type) : IsOwnRecord(type) || type.IsAssignableTo(typeof(ITuple)) ? [.. FieldsOf(type)] : [];
        // With 15 names the page has the first 12 "and others"; with exactly 12 it has them all.
        string hint = parts.Length == 0 ? "" : $" ({string.Join(", ", parts.Take(Most).Select(static part => $"`{part}`"))}{(parts.Length > Most ? " and others" : "")})";
        return (field.Required == Required.Always ? $"**`{name}`**" : $"`{name}`") + hint;
    }

    /// <summary>
    /// Record classes have this clone method. Record structs do not, and so get no hint.
    /// </summary>
    private static bool IsOwnRecord(Type type) => type.Assembly == typeof(ComponentClass).Assembly && type.GetMethod("<Clone>$") is not null;

    /// <summary>
    /// The cast demands a type that JSON writes as an object; one with a converter to a plain
    /// string contract would throw.
    /// </summary>
    private IEnumerable<string> FieldsOf(Type type) =>
        ((JsonObjectContract)_contracts.ResolveContract(type)).Properties.Select(static property => property.PropertyName!);

    /// <summary>What others expect of the class is not for authors.</summary>
    private static IEnumerable<string> CallsOf(Type type)
    {
        // Methods of the class that carry out an interface, inherited interfaces included.
        var expected = type.GetInterfaces().SelectMany(one => type.GetInterfaceMap(one).TargetMethods).ToHashSet();
        // Only methods that the class itself declares count, without accessors, generic methods
        // and overrides. They must return nothing or an IEnumerator, and one value must be enough
        // to call them: a primitive, an enum or a string first, everything after it optional.
        // Overloads then share an entry under their name, with the first parameter name found:
        // Play() and Play(float volume) would give "play (volume)".
        return type.GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
            .Where(method => method is { IsSpecialName: false, IsGenericMethod: false } && method.GetBaseDefinition() == method && !expected.Contains(method))
            .Where(static method => method.ReturnType == typeof(void) || method.ReturnType == typeof(IEnumerator))
            .Where(static method => method.GetParameters() is [] or [{ ParameterType: { IsPrimitive: true } or { IsEnum: true } }, ..] || method.GetParameters()[0].ParameterType == typeof(string))
            .Where(static method => method.GetParameters().Skip(1).All(static one => one.IsOptional))
            .ToLookup(static method => char.ToLowerInvariant(method.Name[0]) + method.Name[1..], static method => method.GetParameters().FirstOrDefault()?.Name)
            .Select(static call => $"`{call.Key}`{(call.OfType<string>().FirstOrDefault() is { } value ? $" ({value})" : "")}");
    }
}

using System.Reflection;
using System.Xml.Linq;

namespace Mirevo.ComponentList;

/// <summary>What the source says about its types: a build leaves that beside the program.</summary>
internal sealed class Comments
{
    private readonly Dictionary<Assembly, Dictionary<string, XElement>> _files = [];

    public string Of(Type type)
    {
        if (!_files.TryGetValue(type.Assembly, out var members))
            _files[type.Assembly] = members = Read(Path.ChangeExtension(type.Assembly.Location, ".xml"));
        var summary = members.GetValueOrDefault($"T:{type.FullName}")?.Element("summary")
            ?? throw new InvalidDataException($"Authors cannot know what {type} does: it has no comment.");
        return string.Join(' ', string.Concat(summary.Nodes().Select(Write)).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
    }

    private static Dictionary<string, XElement> Read(string file) =>
        XDocument.Load(file).Descendants("member").ToDictionary(static member => member.Attribute("name")!.Value);

    /// <summary>References become the names that authors use: types as they are, members with a small letter.</summary>
    private static string Write(XNode node)
    {
        if (node is not XElement { Name.LocalName: "see" } see)
            return node is XElement part ? part.Value : ((XText)node).Value;
        string[] reference = see.Attribute("cref")!.Value.Split('(')[0].Split(':', '.');
        string name = reference[^1];
        return reference[0] == "T" ? $"`{name}`" : $"`{char.ToLowerInvariant(name[0])}{name[1..]}`";
    }
}

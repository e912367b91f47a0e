// Writes NOTICES.txt: who made the packages of the application, and under which licences.
// "dotnet publish src/App" runs it with that file, the list of packages (project.assets.json) and the folder of .NET.
using System.Text;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using System.Xml.Linq;

// Matched anywhere in a file name and in any case, so "license.txt" and "THIRD-PARTY-NOTICES.TXT"
// both count.
string[] words = ["LICENSE", "LICENCE", "NOTICE", "COPYING"];
var texts = new Dictionary<string, List<string>>(); // Many packages have the same text.
var notices = new StringBuilder("Mirevo contains the work of others. Where fonts, people and sounds come from stands in content/LICENCES.md.\n\n");

var assets = JsonNode.Parse(File.ReadAllText(args[1]))!;
string packages = assets["packageFolders"]!.AsObject().First().Key;
foreach (var (name, library) in assets["libraries"]!.AsObject().Where(static entry => (string?)entry.Value!["type"] == "package"))
{
    string folder = Path.Combine(packages, (string)library!["path"]!);
    // The first element under the root holds the package's details. Looking them up by local name
    // ignores the XML namespace, and a missing element gives an empty sequence, so optional facts
    // simply drop out. Single stops the program unless the folder has exactly one nuspec.
    var about = XDocument.Load(Directory.GetFiles(folder, "*.nuspec").Single()).Root!.Elements().First().Elements().ToLookup(static one => one.Name.LocalName);
    var licence = about["license"].FirstOrDefault();
    // A key such as "Some.Package/1.2.3" becomes "Some.Package 1.2.3 by" and its authors.
    string[] facts =
    [
        $"{name.Replace('/', ' ')} by {about["authors"].First().Value}",
        .. about["copyright"].Select(static one => one.Value),
        licence?.Attribute("type")?.Value == "expression" ? $"licence {licence.Value}" : "its licence stands below",
        .. about["projectUrl"].Select(static one => one.Value),
    ];
    notices.AppendLine(string.Join("; ", facts));
    AddTexts(folder, name.Split('/')[0]);
}
notices.AppendLine(".NET by Microsoft and contributors; licence MIT; https://dot.net");
AddTexts(args[2], ".NET");

string line = new('=', 100);
// Written after all packages and .NET have been read, because only then is the list of owners
// under each text complete.
foreach (var (text, owners) in texts)
    notices.AppendLine($"\n{line}\n{string.Join(", ", owners)}\n{line}\n{text}");
File.WriteAllText(args[0], notices.ToString());

void AddTexts(string folder, string owner)
{
    foreach (string file in Directory.GetFiles(folder).Where(file => words.Any(word => Path.GetFileName(file).Contains(word, StringComparison.OrdinalIgnoreCase))))
    {
        // Line ends and outer blanks are evened out because the text is the key: "a\r\nb" and
        // "a\nb" have to land in the same entry.
        string text = Regex.Replace(File.ReadAllText(file), "\r\n?", "\n").Trim();
        if (!texts.TryGetValue(text, out var owners))
            texts[text] = owners = [];
        owners.Add(owner);
    }
}

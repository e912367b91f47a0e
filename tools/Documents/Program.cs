/*
 * Makes one PDF per language from each JSON file in the folder given, and prints its pages and
 * size. The first page's title decides which languages there are, so all texts used in the
 * document need the same ones.
 */
using Mirevo.Documents.Making;
using Mirevo.Engine.Hosting;
using Newtonsoft.Json;

if (args is not [var sources])
{
    Console.Error.WriteLine("usage: ./run documents tools/Documents/sources");
    return 1;
}
// Ordinal order does not depend on the machine's language.
foreach (string file in Directory.GetFiles(sources, "*.json").Order(StringComparer.Ordinal))
{
    var source = JsonConvert.DeserializeObject<DocumentSource>(File.ReadAllText(file))!;
    foreach (string language in source.Pages[0].Title.Keys)
    {
        string path = ContentFolder.PathOf($"{source.Target}.{language}.pdf");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        new DocumentWriter(language).Write(source, path);
        Console.WriteLine($"{source.Target}.{language}.pdf: {source.Pages.Count} pages, {new FileInfo(path).Length / 1024} kB");
    }
}
return 0;

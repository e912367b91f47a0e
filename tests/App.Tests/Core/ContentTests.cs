using Mirevo.Core.Content;

namespace Mirevo.App.Tests.Core;

public sealed class ContentTests
{
    [Fact]
    public void OurContentIsSound() => Assert.Empty(ContentCheck.RunAll());

    [Fact]
    public void FaultsAreListedWithFileAndLine()
    {
        var folder = Directory.CreateTempSubdirectory("mirevo-test-");
        try
        {
            Write("terms/menu/en.json", """{ "quit": "Quit", "hello": "Hello {{name}}" }""");
            Write("terms/menu/fr.json", "{\n  \"quit\": \"\",\n  \"hello\": \"Bonjour {{nom}}\"\n}");
            Write("terms/menu/de.json", "{\n  \"quit\": \"Beenden\"\n  \"hello\": \"Hallo\"\n}");
            Write("errors.json", "[\n  { \"id\": \"E001\", \"button\": \"Explode\" },\n  { \"id\": \"E002\" }\n]");
            Write("deployment_options.json", "[\n  { \"id\": \"one\", \"launchGraph\": \"launch\", \"captions\": true }\n]");
            Write("units/talk/unit.json", "{\n  \"minutes\": 3\n}");
            Write("units/talk/scenario.json", "{\n  \"graph\": \"missing\"\n}");
            Write("units/talk/script.json", """
                { "type": "Script", "speech": "speech/captions.json",
                  "sections": [{ "id": "all", "parts": [{ "id": "hello", "character": "Anna", "texts": { "en": "Hello", "fr": "Salut", "de": "Hallo" } }] }] }
                """);
            Write("units/talk/speech/captions.json", """
                { "captions": { "en": { "hello": [{ "part": "Hello", "timeCode": 0 }] }, "fr": { "hello": [{ "part": "Bonjour", "timeCode": 0 }] } } }
                """);
            Write("units/drill/unit.json", """{ "type": "Exercise", "tags": ["listening"] }""");
            Write("units/talk/speech/en/hello.ogg", "");
            Write("units/talk/speech/fr/hello.ogg", "");
            Write("units/talk/graph.json", "{ \"name\": \"Talk\", \"links\": [], \"nodes\": [\n{ \"id\": \"a\", \"kind\": \"Nod\" }] }");
            var faults = ContentCheck.RunAll(folder.FullName);
            string[] places = [.. faults.Where(fault => fault.Line > 0).Select(fault => $"{fault.File}:{fault.Line}")];
            Assert.Equal(
                ["deployment_options.json:2", "errors.json:2", "errors.json:3", "terms/menu/de.json:3", "terms/menu/fr.json:2", "terms/menu/fr.json:3",
                    "units/talk/graph.json:2", "units/talk/scenario.json:1", "units/talk/unit.json:2"],
                places);
            Assert.Equal(
                ["line \"hello\" is not spoken in \"fr\": ./run speak", "line \"hello\" is not spoken in \"de\": ./run speak"],
                faults.Where(static fault => fault.File == "units/talk/script.json").Select(static fault => fault.Text));
            Assert.Contains(faults, static fault => fault.File == "units/drill/unit.json" && fault.Text.Contains("activeListening"));
        }
        finally
        {
            folder.Delete(recursive: true);
        }

        void Write(string file, string text)
        {
            string path = Path.Combine(folder.FullName, file);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, text);
        }
    }
}

using Microsoft.VisualBasic.FileIO;
using Mirevo.Engine;
using Newtonsoft.Json;

namespace Mirevo.Core.Content;

/// <summary>A table of texts that can be kept as comma-separated text, and records made from such text.</summary>
public sealed class CSVUtility
{
    private readonly List<List<string>> _content = [];

    public void AddRow(params string[] columns) => _content.Add([.. columns]);

    /// <summary>Takes the list itself: later changes to it show in the table.</summary>
    public void AddRow(List<string> columns) => _content.Add(columns);

    public void ClearContent() => _content.Clear();

    public List<List<string>> GetContent() => _content;

    public override string ToString() =>
        string.Concat(_content.Select(static row => string.Join(',', row.Select(Quote)) + Environment.NewLine));

    public void WriteToCsv(string path) => File.WriteAllText(path, ToString());

    /// <summary>Adds the rows of a file.</summary>
    public void ReadFromCsv(string path)
    {
        if (File.Exists(path))
            _content.AddRange(ReadRows(File.ReadAllText(path), trims: false).Select(static row => row.ToList()));
        else
            Log.Error("Tables", $"File not found at {path}");
    }

    /// <summary>The fields of one line, without the blanks and quotes around them.</summary>
    public static string[] ParseCSVLine(string line) => ReadRows(line).FirstOrDefault([""]);

    /// <summary>A record for each row below the first, whose fields name the record's members.</summary>
    /// <returns>Rows that are no such record are logged and left out.</returns>
    public static List<T> DeserializeCSV<T>(string csvData) where T : class
    {
        string[][] rows = [.. ReadRows(csvData)];
        return [.. rows.Skip(1).Select(row => CreateObjectFromCSV<T>(rows[0], row)).OfType<T>()];
    }

    /// <summary>Null if the values do not fit.</summary>
    public static T? CreateObjectFromCSV<T>(string[] headers, string[] values) where T : class
    {
        var members = new Dictionary<string, string>();
        foreach (var (header, value) in headers.Zip(values))
            members[header] = value;
        string json = JsonConvert.SerializeObject(members);
        try
        {
            return JsonConvert.DeserializeObject<T>(json);
        }
        catch (JsonException)
        {
            Log.Error("Tables", $"Failed to deserialize CSV data: {json} for type {typeof(T).Name}");
            return null;
        }
    }

    private static IEnumerable<string[]> ReadRows(string text, bool trims = true)
    {
        using var parser = new TextFieldParser(new StringReader(text)) { Delimiters = [","], TrimWhiteSpace = trims };
        while (!parser.EndOfData)
        {
            string[]? row = null;
            try
            {
                row = parser.ReadFields();
            }
            catch (MalformedLineException)
            {
                Log.Error("Tables", $"Failed to read CSV line {parser.ErrorLineNumber}: {parser.ErrorLine}");
            }
            if (row is not null)
                yield return row;
        }
    }

    private static string Quote(string field) => field.AsSpan().IndexOfAny(",\"\r\n") < 0 && field == field.Trim()
        ? field
        : $"\"{field.Replace("\"", "\"\"")}\"";
}

using System.Text;
using Mirevo.Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.Core.Content;

/// <summary>Reads tables as spreadsheets save them: a line for each row, the names of the columns in the first.</summary>
public static class CSVUtility
{
    /// <summary>A record for each row, with the cells of the columns that bear its members' names. Wrong rows are left out.</summary>
    public static List<T> DeserializeCSV<T>(string csvData) where T : class
    {
        string[] lines = csvData.Split('\n');
        string[] headers = ParseCSVLine(lines[0]);
        return [.. lines.Skip(1)
            .Where(static line => !string.IsNullOrWhiteSpace(line))
            .Select(line => CreateObjectFromCSV<T>(headers, ParseCSVLine(line)))
            .OfType<T>()];
    }

    /// <summary>Cells are trimmed; between double quotes they may hold commas.</summary>
    public static string[] ParseCSVLine(string line)
    {
        var cells = new List<string>();
        var cell = new StringBuilder();
        bool isQuoted = false;
        foreach (char letter in line + ',')
        {
            if (letter == '"')
            {
                isQuoted = !isQuoted;
            }
            else if (letter == ',' && !isQuoted)
            {
                cells.Add(cell.ToString().Trim());
                cell.Clear();
            }
            else
            {
                cell.Append(letter);
            }
        }
        // Without its closing quote, the last cell has not ended.
        if (isQuoted)
            cells.Add(cell.ToString(0, cell.Length - 1).Trim());
        return [.. cells];
    }

    /// <returns>Null, after an entry in the log, if a cell does not fit its member.</returns>
    public static T? CreateObjectFromCSV<T>(string[] headers, string[] values) where T : class
    {
        var row = new JObject();
        foreach (var (header, value) in headers.Zip(values))
            row[header] = value;
        try
        {
            return row.ToObject<T>();
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException)
        {
            Log.Error("CSV", $"Failed to deserialize CSV data: {row.ToString(Formatting.None)} for type {typeof(T).Name}");
            return null;
        }
    }
}

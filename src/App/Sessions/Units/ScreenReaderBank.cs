using Mirevo.Engine.Packs.Assets;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Units;

/// <summary>Texts of a unit that were recorded for the screen reader.</summary>
public sealed record ScreenReaderBank : DataRecord
{
    public List<AudioBank> Banks { get; init; } = [];

    /// <summary>Of the archive with the recordings.</summary>
    public string FileName { get; init; } = "";

    [JsonIgnore]
    public string DownloadLink => $"{Keys.ScreenReaderAddress.Value}/{FileName}.zip";

    public sealed record AudioBank(string Locale, List<AudioData> AudioDatas);

    public sealed record AudioData(string ID, string Text);
}

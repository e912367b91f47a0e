namespace Mirevo.Core.Screenshots;

/// <summary>The pictures that one snapshot gives.</summary>
public sealed record ScreenshotOutputFormats(params IReadOnlyList<ScreenshotOutputFormats.Format> Formats)
{
    public sealed record Format
    {
        /// <summary>Red, green, blue and alpha from 0 to 1.</summary>
        public Vector4 BackgroundColor { get; init; }

        /// <summary>Names it in the file's name.</summary>
        public string Suffix { get; init; } = "";

        /// <summary>Nothing instead of a background.</summary>
        public bool Alpha { get; init; }

        /// <summary>Pixels.</summary>
        public Vector2 Resolution { get; init; } = new(512, 512);
    }
}

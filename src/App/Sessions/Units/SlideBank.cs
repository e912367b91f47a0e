using Mirevo.Core.Content;
using Mirevo.Engine;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Assets;

namespace Mirevo.Sessions.Units;

/// <summary>Slides that a unit shows on the screens in its scenes.</summary>
public sealed record SlideBank : DataRecord
{
    public bool EnableWatermark { get; init; }

    public string WatermarkText { get; init; } = "Watermark text";

    public List<SlideTrigger> SlideTriggers { get; init; } = [];

    public SlideTrigger? GetSlideTriggerByID(string id)
    {
        var found = SlideTriggers.Find(trigger => trigger.ID == id);
        if (found is null)
            Log.Warning("Slides", $"Could not find slide trigger {id} from slideBank.");
        return found;
    }
}

public sealed record SlideTrigger
{
    public string ID { get; init; } = "";

    /// <summary>The layout that the slide is made from, such as "Agenda".</summary>
    public string SlidePrefab { get; init; } = "";

    /// <summary>The term of its text.</summary>
    public string LocalisationID { get; init; } = "";

    public string AnimationID { get; init; } = "";

    /// <summary>The script target that shows it.</summary>
    public string SlideRecieverID { get; init; } = "TV";

    /// <summary>How the screen appears, such as "reset".</summary>
    public string TvCommand { get; init; } = "";

    /// <summary>The view does not turn to the slide.</summary>
    public bool DisableFocus { get; init; }

    /// <summary>A picture behind the slide when learners look at it closely, in place of the usual ground.</summary>
    public AssetReference FocusBackgroundOverride { get; init; }

    public bool IsVertical { get; init; } = true;

    /// <summary>What it puts on its own parts while it is shown.</summary>
    public List<ComponentEntry> Components { get; init; } = [];
}

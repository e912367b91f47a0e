using System.Globalization;
using Mirevo.Avatars;
using Mirevo.People;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Gaze;

namespace Mirevo.DevTools.Animations;

/// <summary>A list to choose from that fills itself.</summary>
public abstract class Picker : BoxComponent
{
    private Dropdown _dropdown = null!;

    /// <summary>With the text of the entry.</summary>
    public Signal<string> OnSelect { get; } = new();

    /// <summary>Shows an entry without telling anybody; nothing if there is none of this text.</summary>
    public void Show(string text) => _dropdown.SetQuietly(
        _dropdown.Options.ToList().FindIndex(option => option.Equals(text, StringComparison.OrdinalIgnoreCase)));

    /// <summary>Fills the list anew.</summary>
    public void Populate()
    {
        string before = _dropdown.Options.ElementAtOrDefault(_dropdown.Chosen) ?? "";
        _dropdown.Options = [.. FindEntries()];
        Show(before);
    }

    protected override void Build()
    {
        _dropdown = Object.Add<Dropdown>();
        _dropdown.Changed.Add(chosen => OnSelect.Raise(_dropdown.Options[chosen]));
        Populate();
    }

    protected abstract IEnumerable<string> FindEntries();
}

public sealed class EmotionDropdown : Picker
{
    protected override IEnumerable<string> FindEntries() => Enum.GetNames<Emotions>();
}

public sealed class StanceDropdown : Picker
{
    protected override IEnumerable<string> FindEntries() => Enum.GetNames<Stances>();
}

/// <summary>The movements of somebody by their tags, those of one stance or all.</summary>
public sealed class AnimationDropdown : Picker
{
    /// <summary><see cref="Stances.NoChange"/> leaves the filter as it was.</summary>
    public Stances StanceFilter
    {
        get;
        set
        {
            if (value == Stances.NoChange)
                return;
            field = value;
            Populate();
        }
    } = Stances.Any;

    public IReadOnlyList<AvatarAnimation> AnimationSet
    {
        get;
        set
        {
            field = value;
            Populate();
        }
    } = [];

    protected override IEnumerable<string> FindEntries() => AnimationSet
        .Where(animation => animation.Fits(StanceFilter))
        .SelectMany(static animation => animation.Tags.Split(','))
        .Distinct(StringComparer.Ordinal)
        .Order(StringComparer.Create(CultureInfo.CurrentCulture, ignoreCase: false));
}

/// <summary>Everybody in the room.</summary>
public sealed class AvatarDropdown : Picker
{
    /// <summary>Those to choose from; null for all that the application shows now.</summary>
    public IReadOnlyList<Avatar>? Avatars
    {
        get;
        set
        {
            field = value;
            Populate();
        }
    }

    /// <summary>Also offers nobody, and what else can be looked at.</summary>
    public bool UseValidAvatarTargets
    {
        get;
        set
        {
            field = value;
            Populate();
        }
    }

    protected override IEnumerable<string> FindEntries()
    {
        var names = (Avatars ?? AvatarManager.Instance?.GetActiveAvatars(includeUser: true) ?? [])
            .Select(static avatar => avatar.Object.Name.ToLowerInvariant());
        return UseValidAvatarTargets
            ? ["", .. names, .. MVGazeTarget.GazeTargets.Select(static target => target.ID).Where(static id => id != GazeTracking.EyesID).Distinct()]
            : names;
    }
}

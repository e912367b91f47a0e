using Mirevo.Accessibility;
using Mirevo.Engine;
using Mirevo.Engine.UI.Animation;
using Mirevo.SceneStaging.Components;
using Mirevo.SceneStaging.Screens.Layouts;
using Mirevo.Sessions;
using Mirevo.Sessions.Units;
using SkiaSharp;

namespace Mirevo.SceneStaging.Screens;

/// <summary>
/// A screen in the room, such as "TV", which shows slides of the unit (<see cref="SlideBank"/>) or whatever else it is handed.
/// It is off while it shows nothing.
/// </summary>
public sealed class WorldSpaceDisplayScreen : ScriptTarget
{
    public const string TV_SCREEN_ID = "TV";
    public const string LAPTOP_SCREEN_ID = "Laptop";

    /// <summary>Reference pixels in the width of a screen: few, because it is small in the picture.</summary>
    private const float Pixels = 480;

    /// <summary>Metres before the glass.</summary>
    private const float Gap = 0.004f;

    private Canvas? _holder;

    /// <summary>The term above those of the slide.</summary>
    private string _texts = "";

    /// <summary>Those that a room can have.</summary>
    public static IReadOnlyList<string> Names { get; } = [TV_SCREEN_ID, "Whiteboard", LAPTOP_SCREEN_ID];

    /// <summary>Metres.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>Where it shows its content instead.</summary>
    public ScreenPlace? Place { get; set; }

    /// <summary>When it is reset, it may show the slide that the unit begins with.</summary>
    public bool AllowDefaultSlide { get; init; } = true;

    /// <summary>What it shows; null while it is off.</summary>
    public SceneObject? Slide { get; private set; }

    /// <summary>The slide of the unit among that; null for anything else.</summary>
    public SlideTrigger? Trigger { get; private set; }

    /// <summary>Seconds since the application's start.</summary>
    public double ShownSince { get; private set; }

    /// <summary>The surface that slides cover.</summary>
    public Canvas Holder => _holder ??= MakeHolder();

    private static Scenario? Unit => ScenarioManager.Instance?.CurrentScenario;

    /// <summary>The first screen of this name.</summary>
    public static WorldSpaceDisplayScreen? FindByName(string name) =>
        World.Current.Scenes.FindAll<WorldSpaceDisplayScreen>().Find(screen => screen.GetName() == name);

    /// <summary>Fills texts below an object, each from the term that ends in its name, and hides those that stay empty.</summary>
    public static void PopulateTexts(SceneObject item, string translationID)
    {
        foreach (var text in item.FindAllInChildren<Text>(inactive: true))
        {
            if (Localisation.GetText($"{translationID}/{text.Object.Name}") is { Length: > 0 } found)
                text.Value = StateManagement.FillText(found);
            else
                Log.Info("Slides", $"Slide text missing localisation {translationID}/{text.Object.Name}");
            text.Object.ActiveSelf = text.Value.Length > 0;
        }
        foreach (var receiver in item.FindAllInChildren<ISmartTextReceiver>(inactive: true))
            receiver.Set($"{translationID}/{receiver.GetName()}");
    }

    /// <summary>Shows a slide of the unit.</summary>
    /// <param name="command">Its id.</param>
    public override void SetCommand(string command)
    {
        if (Unit?.SlideBank?.GetSlideTriggerByID(command) is not { } slide)
            return;
        if (slide.TvCommand == "reset")
        {
            ResetDisplay();
            return;
        }
        if (slide.TvCommand.Length > 0)
            Object.Find<StateAnimator>()?.SetTrigger(slide.TvCommand);
        ChangeScreenSlide(slide);
    }

    /// <summary>The same slide again only gets its texts anew.</summary>
    public void ChangeScreenSlide(SlideTrigger trigger)
    {
        if (trigger.SlidePrefab.Length == 0)
            return;
        string texts = StateManagement.FillText(trigger.LocalisationID);
        if (!Slide.Exists() || Trigger?.SlidePrefab != trigger.SlidePrefab || _texts != texts || !Trigger.Components.SequenceEqual(trigger.Components))
        {
            if (SlideLayout.Make(trigger.SlidePrefab) is not { } layout)
            {
                Log.Error("Slides", $"There is no slide layout \"{trigger.SlidePrefab}\".");
                return;
            }
            Clear();
            Slide = new SceneObject("prefab", Holder.Object);
            Slide.Add(layout);
            layout.Fill();
            Slide.Add<TVAnimationMaster>();
        }
        (Trigger, _texts, ShownSince) = (trigger, texts, World.Clock.UnscaledTime);
        PopulateTexts(Slide, texts);
        if (Slide.Find<Installation>() is null)
            Installation.AddTo(Slide, trigger.Components, Unit?.ID ?? "", isPanel: true);
        Slide.Get<TVAnimationMaster>().StartAnimation(trigger.AnimationID);
        Holder.Object.ActiveSelf = true;
        Announcements.PlaySlideAnnouncement();
    }

    /// <summary>Shows something ready-made, all over the screen.</summary>
    public void SetUI(Component content)
    {
        Clear();
        content.Object.SetParent(Holder.Object, keepWorld: false);
        content.Fill();
        Slide = content.Object;
        Holder.Object.ActiveSelf = true;
    }

    /// <summary>Replaces a part of what stands on the screen now, wherever it does.</summary>
    public void SearchAndReplaceTextOnScreen(string match, string replacement)
    {
        foreach (var text in Slide?.FindAllInChildren<Text>(inactive: true) ?? [])
            text.Value = text.Value.Replace(match, replacement, StringComparison.Ordinal);
    }

    /// <summary>As the unit begins, or off.</summary>
    public void ResetDisplay()
    {
        if (AllowDefaultSlide && Unit is { DefaultSlideTemplate.Length: > 0 } unit
            && unit.SlideBank?.GetSlideTriggerByID(unit.DefaultSlideTemplate) is { } slide)
            ChangeScreenSlide(slide);
        else
            RestoreDisplay();
    }

    /// <summary>Switches it off.</summary>
    public void RestoreDisplay()
    {
        Clear();
        _holder?.Object.ActiveSelf = false;
    }

    private void Clear()
    {
        if (Slide.Exists())
            Slide.DestroyNow(); // Or scripts would still reach what is on it.
        (Slide, Trigger) = (null, null);
    }

    private Canvas MakeHolder()
    {
        var (parent, size, pixels) = Place is { } place ? (Object.Parent, new Vector2(place.Width, place.Height), place.Pixels) : (Object, Size, Pixels);
        var holder = new SceneObject("HolderCanvas", parent).Add<Canvas>().Sized(pixels, pixels * size.Y / size.X);
        holder.IsInRoom = true;
        holder.Transform.LocalScale = new Vector3(size.X / pixels);
        holder.Transform.LocalPosition = Place?.Position ?? new Vector3(0, 0, -Gap);
        holder.Transform.LocalEulerAngles = new Vector3(0, Place?.Turn ?? 0, 0);
        if (Place is null)
            holder.AddChild<Background>("Glass").Fill().Surface = new Surface(Palette.PanelSolid, 0, SKColors.Empty);
        return holder;
    }
}

/*
 * Builds the meeting room with input, sound and the system popups, then calls BuildPopups, where a
 * derived scene may add its own parts. Derived scenes read their words from Texts and offer
 * SwitchLanguage as a step.
 */
using Mirevo.Controls;
using Mirevo.Engine;
using Mirevo.SceneBrowser.UI;
using Mirevo.UI;
using Mirevo.Voice.Sounds;

namespace Mirevo.SceneBrowser.Popups;

/// <summary>Popups over the meeting room, in English or Arabic.</summary>
public abstract class PopupScene : ApplicationScene
{
    /// <summary>
    /// Loaded on first use and then shared by the popup scenes, however often one is built.
    /// </summary>
    private static readonly Lazy<AudioBank> _sounds = new(static () => AudioBank.Load("sounds/bank.json"));

    private protected GalleryTexts Texts { get; private set; } = GalleryTexts.English;

    protected sealed override void BuildParts(World world)
    {
        MeetingRoom.Enter();
        var managers = new SceneObject("Managers");
        managers.Add<NoVR_Input>();
        managers.Add(new AudioController { GeneralAudioBank = _sounds.Value });
        new SceneObject("System popups").Add<SystemUIManager>();
        BuildPopups(managers);
    }

    protected virtual void BuildPopups(SceneObject managers)
    {
    }

    /// <summary>Changes the language of what opens from now on, and back.</summary>
    private protected DemoStep SwitchLanguage(GalleryTexts arabic) =>
        new("Arabic", () => SwitchTo(Texts == arabic ? GalleryTexts.English : arabic));

    /// <summary>
    /// Turns the canvases that exist now, but words already on them stay in the old language.
    /// </summary>
    private protected void SwitchTo(GalleryTexts texts)
    {
        Texts = texts;
        foreach (var canvas in World.Current.Scenes.FindAll<Canvas>())
            canvas.Box.Direction = texts.Direction;
    }
}

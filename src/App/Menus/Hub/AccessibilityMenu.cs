/*
 * Builds two settings pages whose switches read and write the shared AccessibilityChoices, not the
 * settings themselves, so a flipped switch counts only once Apply runs there. AddSwitch makes each
 * switch and records it in one list for both pages. A change goes into the choices first, and from
 * there back to the recorded switches and to the caption sample.
 */
using Mirevo.Accessibility;
using Mirevo.Dialogs.Captions;
using Mirevo.Engine.Hosting;
using Mirevo.UI;
using Mirevo.UI.Lists;
using static Mirevo.Accessibility.KeyboardControls;

namespace Mirevo.Menus.Hub;

/// <summary>The switches with which everybody can use the application: two tabs of the settings.</summary>
/// <param name="mayDecide">Otherwise all switches rest, because an organisation decided for its learners.</param>
internal sealed class AccessibilityMenu(AccessibilityChoices choices, bool mayDecide)
{
    /// <summary>
    /// Holds the switches of both tabs, because a choice on one page can move a switch on another:
    /// ScreenReader also turns on KeyboardNavigation, which stands on the page with the keys.
    /// </summary>
    private readonly List<(Switch Switch, FlagSetting Key)> _switches = [];
    /// <summary>
    /// Null until FillCaptions has run. ShowSample does nothing until then, so the accessibility
    /// tab works without the captions tab.
    /// </summary>
    private CaptionBox? _sample;

    public void FillCaptions(Column page)
    {
        var halves = page.AddRow(Space.Huge);
        halves.Across = Align.Start;
        var column = halves.AddColumn().Sized(0).Grow();
        AddSwitch(column, Keys.CaptionsEnabled, "captionsEnabled");
        AddSwitch(column, Keys.CaptionsPrefix, "captionsPrefix");
        AddSwitch(column, Keys.CaptionsBackground, "captionsBackground");
        SettingsMenuUI.AddSetting(column, "captionsSize").AddChild<CaptionsFontSizeController>();
        var room = halves.AddPicture(ContentFolder.PathOf("menu/modulesflat.jpg")).Sized(0, 4 * Metrics.SettingRow).Grow();
        room.Radius = Radius.Card;
        _sample = room.AddChild<CaptionBox>().FillAlong(Anchor.Bottom, new Edges(Space.Small, 0));
        _sample.Box.Position = new Vector2(0, Space.Small);
        // No switch has changed yet, so the sample takes its first look from the choices here.
        ShowSample();
    }

    /// <param name="footer">Gets the arrows that lead to the keys.</param>
    /// <returns>Those arrows.</returns>
    public Pagination FillAccessibility(Column page, Row footer)
    {
        var pages = page.AddChild<Box>("Pages").Grow();
        var switches = pages.AddRow(Space.Huge).Fill();
        switches.Across = Align.Start;
        FillSwitches(switches.AddColumn().Sized(0).Grow(), switches.AddColumn().Sized(0).Grow());
        if (!AppSettings.Features.VR)
            FillKeys(pages.AddColumn().Fill());
        var arrows = footer.AddChild<Pagination>();
        // Puts the arrows ahead of whatever the footer already holds.
        arrows.Object.SiblingIndex = 0;
        arrows.PageHolder = pages.Object;
        arrows.Setup();
        return arrows;
    }

    private void FillSwitches(Column first, Column second)
    {
        if (!AppSettings.Features.VR)
            AddSwitch(first, Keys.ScreenReader, "screenReader", hasHint: true);
        // AddSwitch has already set IsInteractable from mayDecide. The &= can only take that away,
        // so a switch that rests by decision stays at rest without a headset, too.
        AddSwitch(first, Keys.Magnifier, "magnifier", hasHint: true).IsInteractable &= !AppSettings.Features.VR; // One comes nearer there.
        AddSwitch(first, Keys.SpeechControl, "pressByVoice", hasHint: true);
        AddSwitch(first, Keys.VoiceAlternativeInput, "typing", hasHint: true);
        AddSwitch(second, Keys.TimeBasedAlternative, "timeToThink", hasHint: true);
        AddSwitch(second, Keys.Photosensitivity, "gentle", hasHint: true);
        AddSwitch(second, Keys.HeadMovement, "headMovement", hasHint: true);
        AddSwitch(second, Keys.HandMovement, "handMovement", hasHint: true);
    }

    private void FillKeys(Column page)
    {
        AddSwitch(page, Keys.KeyboardNavigation, "fiveKeys", hasHint: true);
        // Without keyboard controls the page keeps its switch but gets no rows for rebinding.
        if (KeyboardControls.Find(page.World) is not { } keys)
            return;
        foreach (var action in new[]
        {
            KeyboardActions.Next, KeyboardActions.Submit, KeyboardActions.Cancel, KeyboardActions.Pause, KeyboardActions.ReadText,
        })
        {
            page.AddDivider();
            SettingsMenuUI.AddSetting(page, $"keys/{action}").Sized(height: Metrics.Button + 3).AddChild<RebindingUI>().Setup(keys, action);
        }
    }

    private void ShowSample()
    {
        // With the prefix off, the sample gets an empty name. With captions off it is hidden,
        // whatever the other two switches say.
        _sample?.Show(choices[Keys.CaptionsPrefix] ? "Samuel" : "", Localisation.GetText("settings/captionsSample"));
        _sample?.HasGround = choices[Keys.CaptionsBackground];
        _sample?.Object.ActiveSelf = choices[Keys.CaptionsEnabled];
    }

    private Switch AddSwitch(Column page, FlagSetting key, string term, bool hasHint = false)
    {
        // Dividers only go between rows, so the first row of a page gets none.
        if (page.Object.Children.Count > 0)
            page.AddDivider();
        // The hint's term comes from the switch's own: "magnifier" takes "magnifierHint".
        var toggle = SettingsMenuUI.AddSetting(page, term, hasHint ? $"{term}Hint" : null).AddChild<Switch>();
        // Reading the choice also enters the key there with its present value, so Apply goes over
        // each switch that was shown, touched or not.
        toggle.SetQuietly(choices[key]);
        toggle.IsInteractable = mayDecide;
        _switches.Add((toggle, key));
        toggle.Changed.Add(isOn =>
        {
            // Must come before the loop, which reads the choices back and would otherwise reset
            // this very switch.
            choices[key] = isOn;
            foreach (var (other, itsKey) in _switches)
                other.SetQuietly(choices[itsKey]); // One may have taken another along.
            ShowSample();
        });
        return toggle;
    }
}

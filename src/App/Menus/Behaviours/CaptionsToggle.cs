using Mirevo.Dialogs.Captions;

namespace Mirevo.Menus.Behaviours;

/// <summary>Lets the learner switch captions on and off for as long as they are here.</summary>
public sealed class CaptionsToggle : BoxComponent
{
    protected override void Build()
    {
        var toggle = Object.Add<Switch>();
        toggle.SetQuietly(AppSettings.CaptionsEnabled);
        toggle.Changed.Add(static isOn =>
        {
            Keys.CaptionsEnabled.Set(isOn, Layer.Learner);
            if (!isOn)
                (ScriptTarget.Find(CaptionsTarget.DEFAULT_CAPTIONS_ID) as CaptionsTarget)?.HideCaptions();
        });
    }
}

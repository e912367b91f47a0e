using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.UI;

namespace Mirevo.Sessions.Saving;

/// <summary>Tells the learner once that the disk takes nothing, and saves what waits as soon as it does.</summary>
public sealed class SavingWatch : Component
{
    private const double Interval = 20;

    private double _next = Interval;
    private bool _hasTold;

    protected override void Update()
    {
        if (World.Clock.RealTime < _next)
            return;
        _next = World.Clock.RealTime + Interval;
        var preferences = World.Services.Get<PreferenceStore>();
        if (!preferences.IsSaved)
            preferences.Save();
        bool areSessionsSaved = SessionFiles.Current.TrySaveWaiting();
        if ((areSessionsSaved && preferences.IsSaved) || _hasTold)
            return;
        _hasTold = true;
        SystemUIManager.Show(SystemUIManager.UIType.Standard, new PopupOptions(
            Localisation.GetText("dialog/notSaved/header"), Localisation.GetText("dialog/notSaved/text"), Localisation.GetText("OK")));
    }
}

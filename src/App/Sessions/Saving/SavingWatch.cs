using Mirevo.Engine;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Timing;
using Mirevo.UI;

namespace Mirevo.Sessions.Saving;

/// <summary>
/// Tells the learner once that the disk takes nothing, and saves what waits as soon as it does. Also says so if the settings
/// could not be read.
/// </summary>
public sealed class SavingWatch : Component
{
    private const double Interval = 20;

    private double _next = Interval;
    private bool _hasTold;

    protected override void OnStart()
    {
        bool isLost = World.Services.Get<PreferenceStore>().IsStartedAnew || World.Services.Get<InstallationKeys>().AreMadeAnew;
        if (!isLost || RunMemory.Current.Knows(nameof(SavingWatch)))
            return;
        RunMemory.Current.Note(nameof(SavingWatch));
        Tell("dialog/settingsLost");
    }

    protected override void Update()
    {
        if (World.Clock.RealTime < _next)
            return;
        _next = World.Clock.RealTime + Interval;
        var preferences = World.Services.Get<PreferenceStore>();
        if (!preferences.IsSaved)
            preferences.Save();
        bool areSessionsSaved = SessionFiles.Current.TrySaveWaiting();
        if (areSessionsSaved && preferences.IsSaved)
            return;
        World.Services.Get<ContentPacks>().GiveUpUnfinishedAsync().Forget("Making room");
        if (_hasTold || SystemUIManager.PopupShowing) // That can be answered first.
            return;
        _hasTold = true;
        Tell("dialog/notSaved");
    }

    private static void Tell(string terms) => SystemUIManager.Show(SystemUIManager.UIType.Standard, new PopupOptions(
        Localisation.GetText($"{terms}/header"), Localisation.GetText($"{terms}/text"), Localisation.GetText("OK")));
}

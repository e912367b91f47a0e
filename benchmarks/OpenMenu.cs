using Mirevo.Core;
using Mirevo.Engine.Timing;
using Mirevo.Selection.Panels;
using Mirevo.Sessions.Profiles;
using Mirevo.StartUp;

namespace Mirevo.Benchmarks;

/// <summary>The whole application at its first choice, for a learner who passes over logo and questions.</summary>
internal sealed class OpenMenu : IDisposable
{
    private readonly LaunchedApplication _application;

    /// <param name="time">Goes on with each frame. Without it, time is that of the computer.</param>
    public OpenMenu(ManualTime? time = null)
    {
        _application = new LaunchedApplication(time);
        RunMemory.Current.Note(LogoSequence.Shown);
        RunMemory.Current.Note(PermissionCheckSequence.Asked);
        var profiles = UserProfileManager.Instance!;
        profiles.UserProfile.UserSubmitResponseToAgreement(AgreementAcceptanceSequence.Eula, true);
        profiles.UserProfile.CompletedOnboarding = true;
        profiles.SaveToDevice(); // For when the menu opens again after a unit.
        while (!IsOpen)
            RunFrame();
    }

    public bool IsOpen => _application.World.Scenes.Find<CategorySelectionUI>() is not null;

    public void RunFrame(double seconds = 1 / 60.0) => _application.RunFrame(seconds);

    public void Dispose() => _application.Dispose();
}

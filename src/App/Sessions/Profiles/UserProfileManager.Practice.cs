using Mirevo.Sessions.Saving;

namespace Mirevo.Sessions.Profiles;

/// <content>What somebody has practised here without an account.</content>
public sealed partial class UserProfileManager
{
    /// <summary>Somebody has practised here without an account, and may have one.</summary>
    public bool HasPractice => !UserSignedIn && !AppSettings.SharedDevice && ScenarioManager.LoadSessionsFromLocalStorage().Count > 0;

    /// <summary>Nobody finds it again.</summary>
    public static void ForgetPractice() => PutByPractice.Delete();

    /// <summary>As <see cref="Reset"/>, for somebody who comes at once: what was practised without an account is none of theirs.</summary>
    public void MakeRoom()
    {
        PutPracticeBy();
        Forget();
        OnProfileReplaced?.Invoke();
    }

    /// <summary>On shared computers it goes.</summary>
    private void PutPracticeBy()
    {
        if (!UserSignedIn && !AppSettings.SharedDevice)
            PutByPractice.Keep(UserProfile);
    }

    /// <returns>False if there is none.</returns>
    private bool TakeBackPractice()
    {
        if (AppSettings.SharedDevice)
            PutByPractice.Delete();
        return PutByPractice.TakeBack(profile =>
        {
            Start(profile);
            profile.ModuleProgression.BuildFromSavedSessions();
        });
    }
}

using Mirevo.Sessions.Saving;

namespace Mirevo.Sessions.Profiles;

/// <content>What somebody has practised here without an account.</content>
public sealed partial class UserProfileManager
{
    /// <summary>Somebody has practised here without an account or as a guest, and may have one.</summary>
    public bool HasPractice => UserProfile.Type != UserProfile.UserType.Enrolled && !AppSettings.SharedDevice
        && ScenarioManager.LoadSessionsFromLocalStorage().Count > 0;

    /// <summary>Nobody finds it again.</summary>
    public static void ForgetPractice() => PutByPractice.Delete();

    /// <summary>As <see cref="Reset"/>, for somebody who comes at once: what was practised without an account is none of theirs.</summary>
    public void MakeRoom()
    {
        PutPracticeBy();
        Forget();
        OnProfileReplaced?.Invoke();
    }

    /// <summary>
    /// Classes show only their own tasks: whoever takes along what they have practised without an account finds it here again
    /// when they have gone.
    /// </summary>
    public void CopyPractice()
    {
        if (!UserSignedIn)
            PutByPractice.KeepCopy(UserProfile);
    }

    /// <summary>What a guest has practised stays on this computer, beside what was practised here before them.</summary>
    public void BecomeAnonymous()
    {
        var (guest, practised) = (UserProfile.Shared, ScenarioManager.LoadSessionsFromLocalStorage());
        Reset();
        UserProfile.Shared = guest.FillFrom(UserProfile.Shared);
        foreach (var session in practised)
        {
            (session.UserID, session.ID) = (null, null);
            ScenarioManager.SaveSessionToLocalStorage(session);
        }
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

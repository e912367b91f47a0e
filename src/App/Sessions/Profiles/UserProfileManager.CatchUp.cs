using Mirevo.Backend.Client;

namespace Mirevo.Sessions.Profiles;

/// <content>What the user has done on other computers.</content>
public sealed partial class UserProfileManager
{
    /// <summary>Milliseconds for which a learner waits at most.</summary>
    private const int LongestWait = 2000;

    /// <summary>Between two units: who has an account may have practised on another computer since.</summary>
    public async Task CatchUp(CancellationToken token = default)
    {
        var profile = UserProfile;
        if (profile.Type != UserProfile.UserType.Enrolled)
            return;
        bool isFirst = profile.AwaitsServer;
        if (await new ProfileExchange(profile).Fetch(profile.ID!, token) != ErrorCodes.OK)
            return;
        Save(syncToServer: isFirst);
        if (isFirst)
            OnProfileReplaced?.Invoke();
    }

    /// <summary>The same for a learner who waits: soon they go on with what is here.</summary>
    public async Task CatchUpQuickly()
    {
        using var end = new CancellationTokenSource(LongestWait);
        try
        {
            await CatchUp(end.Token);
        }
        catch (OperationCanceledException)
        {
            MVLogger.Info("Profile", "The account does not answer in time");
        }
    }
}

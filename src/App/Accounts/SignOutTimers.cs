using Mirevo.Engine;
using Mirevo.Engine.Input;
using Mirevo.Sessions.Profiles;
using Mirevo.UI;

namespace Mirevo.Accounts;

/// <summary>
/// Ends sign-ins that must not last: a guest's after some time, and on a headset that was put down for long, a guest's or
/// that of anybody on a shared device.
/// </summary>
public sealed class SignOutTimers : Component
{
    private bool _timedOut;
    private double? _absentSince;

    private static UserProfile? User => UserProfileManager.Instance?.UserProfile;

    /// <summary>Somebody put the headset on (true) or took it off.</summary>
    public void OnUserPresenceChange(bool isPresent)
    {
        double now = World.Clock.RealTime;
        double absence = now - (_absentSince ?? now);
        _absentSince = isPresent ? null : now;
        if (!isPresent || AppSettings.AppIsLaunching || absence < Keys.MaxInactivityTime.Value)
            return;
        if (User is { Type: UserProfile.UserType.Guest })
            Warn("resetOnInactivityGuest/text");
        else if (AppSettings.SharedDevice)
            OfferRestart();
    }

    protected override void Update()
    {
        if (World.Services.Find<InputState>()?.Headset is { } headset && headset.IsWorn == _absentSince.HasValue)
            OnUserPresenceChange(headset.IsWorn);
        // While the application starts, a guest is one of the last run, who is signed out without a word.
        if (!_timedOut && !AppSettings.AppIsLaunching && User is { Type: UserProfile.UserType.Guest } guest
            && guest.TimeSinceSignIn.TotalSeconds >= Keys.MaxGuestLoginTime.Value)
        {
            Warn("resetOnTimeoutGuest/text");
        }
    }

    private static string Text(string term) => Localisation.GetText($"dialog/{term}");

    private void Warn(string term)
    {
        _timedOut = true;
        SystemUIManager.Show(
            SystemUIManager.UIType.Standard,
            new PopupOptions("", Text(term), Localisation.GetText("OK")),
            callback: static _ => LicenseManager.SignOut());
    }

    private void OfferRestart()
    {
        const string Question = "resetOnInactivityOption";
        SystemUIManager.Show(
            SystemUIManager.UIType.Standard,
            new PopupOptions(
                "", Text($"{Question}/text"), Text($"{Question}/restartButton"), Text($"{Question}/resumeButton")),
            callback: static pressed =>
            {
                if (pressed == 0)
                    LicenseManager.SignOut();
            });
    }
}

using System.Collections;
using Mirevo.Backend.Client;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging;
using Mirevo.Sessions.Profiles;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Accounts;

/// <summary>
/// Asks for a code until somebody is signed in, a guest included. Where nobody has to sign in, it can be cancelled.
/// </summary>
public sealed class CodeEntrySequence : Sequence
{
    private KeyboardUI _pad = null!;
    private BusySign _busy = null!;
    private string? _code;

    private static LicenseManager Account => LicenseManager.Instance!;

    private static bool IsSignedIn => UserProfileManager.Instance is { UserSignedIn: true };

    private static bool MustSignIn => !Keys.AllowAnonymous.Value && !IsSignedIn;

    /// <summary>The computer has an account, and whoever uses it needs none.</summary>
    private static bool IsOpenToAll => Keys.AllowAnonymous.Value && AppSettings.Persistent.DeviceSessionToken.Length > 0;

    /// <summary>The learner wants to enter a code, signed in or not.</summary>
    public bool IsAskedFor { get; init; }

    /// <summary>Whoever is signed in already goes on.</summary>
    public override bool ShouldSkip() => (IsSignedIn || IsOpenToAll) && !IsAskedFor;

    public override bool AllowUserSkip() => false;

    protected override void PreTimeline()
    {
        AppSettings.AppIsLaunching = false;
        Greet(true);
        _pad = MakePad();
        _pad.OnSelection(code => _code = code);
        _pad.OnCancel(() => _code = null);
        _pad.Populate(!MustSignIn
            ? Text("cancelButton")
            : Keys.AllowGuests.Value ? Text("guestLoginButton") : "");
        _pad.Draft = Stay.OfLearner.Get<HalfTyped>().Code;
        _busy = this.AddChild<BusySign>().Pin(Anchor.Left, Metrics.MarginX);
        _busy.Label.Value = Text("busy");
    }

    protected override IEnumerator TimelineCR()
    {
        while (true)
        {
            yield return _pad.RunCR();
            if (_code is null && !MustSignIn)
                yield break;
            bool isGuest = _code is null;
            var signIn = isGuest ? Account.CreateGuestUser(Token) : RedeemCode(_code!, Token);
            yield return WaitForCR(signIn);
            yield return Wait.While(() => Token.IsCancellationRequested); // The pad does not come back for those who have left.
            var result = signIn.IsCompletedSuccessfully ? signIn.GetAwaiter().GetResult() : ErrorCodes.Unknown;
            if (result == ErrorCodes.OK)
            {
                _pad.OverrideText(""); // The next one has another.
                if (!isGuest)
                    yield return GreetCR();
                yield break;
            }
            (_pad.Draft, _pad.IsDraftRefused) = (_code ?? "", result == ErrorCodes.CodeNotAccepted);
            if (!signIn.IsCanceled) // Otherwise they wanted to go back.
                yield return ExplainCR(result, isGuest ? "OK" : "BACK");
        }
    }

    protected override void OnDestroy()
    {
        Greet(false);
        if (_pad.Exists())
            Stay.OfLearner.Get<HalfTyped>().Code = _pad.Result;
    }

    private static void Greet(bool greets) => Backdrop.Instance?.Greets = greets;

    private static string Text(string term) => Localisation.GetText($"dialog/codeEntry/{term}");

    /// <summary>With the settings of the device and the learner's class, where those may have changed.</summary>
    private static async Task<ErrorCodes> RedeemCode(string code, CancellationToken token)
    {
        var result = await Account.RedeemCode(code, token);
        if (result != ErrorCodes.OK || !Account.IsDeviceSettingsUpdateRequired())
            return result;
        await Account.GetDeviceSettings();
        if (UserProfileManager.Instance is { UserSignedIn: true } profiles)
            await profiles.GetConfigSession();
        return result;
    }

    private IEnumerator WaitForCR(Task signIn)
    {
        while (!signIn.IsCompleted)
        {
            _busy.IsBusy = !AppSettings.SoftPaused; // Whoever joins a class may be asked something meanwhile.
            yield return null;
        }
        _busy.IsBusy = false;
    }

    private KeyboardUI MakePad()
    {
        var pad = this.AddChild<KeyboardUI>("Code pad").Pin(Anchor.Left, Metrics.MarginX);
        pad.Heading.AddSign(TypeStyle.Title);
        pad.Heading.AddChild<Box>().Sized(height: Space.Tiny);
        pad.Heading.AddText(Text("title"), TypeStyle.Title);
        pad.Heading.AddText(Text("text"), colour: Palette.TextSoft);
        pad.AddOutput();
        pad.AddOutput();
        pad.ValidateButton.Label.Value = Text("signInButton");
        pad.AddText(BuildInfo.Label, TypeStyle.Small, Palette.TextSoft);
        return pad;
    }

    /// <summary>Tells the learner why nobody is signed in.</summary>
    internal static IEnumerator ExplainCR(ErrorCodes problem, string button) =>
        ExplainCR($"errors/{TextUtils.CamelCase(problem.ToString())}", button);

    internal static IEnumerator ExplainCR(string term, string button)
    {
        return SystemUIManager.ShowCR(SystemUIManager.UIType.FitText, new PopupOptions(
            Localisation.GetText($"{term}/header"), Localisation.GetText($"{term}/text"), Localisation.GetText(button)));
    }

    private static IEnumerator GreetCR()
    {
        var profile = UserProfileManager.Instance!.UserProfile;
        if (string.IsNullOrEmpty(profile.ID))
            yield break;
        bool isForClass = !string.IsNullOrEmpty(profile.UserSessionConfig.ClassLearnerId);
        string term = (AppSettings.SharedDevice, profile.Type) switch
        {
            (true, _) => isForClass ? "dialog/codeEntry/userLogin/sharedClassText" : "dialog/codeEntry/userLogin/sharedDeviceText",
            (_, UserProfile.UserType.Guest) => "settings/userProfile/guest/logOutInstruction", // They have no account that would keep anything.
            _ => "dialog/codeEntry/userLogin/personalDeviceText",
        };
        // Names are learners' own words: no tag in them works.
        string text = Localisation.GetText(term)
            .Replace("{userName}", TextUtils.AsLiteral(profile.DisplayName ?? ""))
            .Replace("{className}", TextUtils.AsLiteral(profile.UserSessionConfig.ClassName ?? ""));
        yield return SystemUIManager.ShowCR(SystemUIManager.UIType.FitText, new PopupOptions(
            Text("userLogin/header"), text, Localisation.GetText("CONTINUE")));
    }

    /// <summary>What stood on the pad when it was made anew, as in another language.</summary>
    private sealed class HalfTyped
    {
        public string Code { get; set; } = "";
    }
}

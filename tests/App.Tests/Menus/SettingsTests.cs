/*
 * Checks how choices made in the settings reach the stored keys, the language, the captions and
 * the microphone, and how long they last. Most tests fill a SettingsChoices or
 * AccessibilityChoices, call Apply and read the keys; two open the real panel instead. Where a
 * value should last, the test takes away what is only temporary, by a restart, by unsetting a
 * layer or by forgetting the learner, and reads again.
 */
using Mirevo.Accounts;
using Mirevo.Dialogs.Captions;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Menus.Hub;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Menus;

public sealed class SettingsTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// Each row begins where the one before it ended: device, en, fr, de, en-US and back to device.
    /// A new language needs a row here, and the row before it has to lead there.
    /// </summary>
    [Theory]
    [InlineData("", "device")]
    [InlineData("device", "en")]
    [InlineData("en", "fr")]
    [InlineData("fr", "de")]
    [InlineData("de", "en-US")]
    [InlineData("en-US", "device")]
    public void LanguagesFollowEachOtherInACircle(string current, string next) =>
        Assert.Equal(next, SettingsChoices.NextInArray(SettingsChoices.LanguageOptions, current));

    /// <param name="isKept">After a restart; otherwise only that the computer is shared is known then.</param>
    [Theory]
    [InlineData("personal", true)]
    [InlineData("shared1", false)]
    [InlineData("shared2", false)]
    public void ANewLanguageCountsAtOnceAndLastsOnlyOnAComputerOfOnesOwn(string usage, bool isKept)
    {
        _app.Launch();
        var choices = new SettingsChoices { LanguageCode = "fr", UsageMode = usage };
        Assert.True(choices.ChangesLanguage);
        choices.Apply();
        // No frame is run after Apply, so the texts have to be French as soon as it returns.
        Assert.Equal("Appliquer", Localisation.GetText("settings/apply"));

        _app.Restart();
        _app.Launch();
        Assert.Equal(isKept ? "fr" : "en", AppSettings.CurrentLanguageCode);
        // The usage mode outlasts the restart in all three cases, even where the language falls
        // back to "en".
        Assert.Equal(usage, Keys.UsageMode.Value);
    }

    [Theory]
    [InlineData("Cancel", 100)]
    [InlineData("Apply", 150)]
    public void TheSizeOfCaptionsIsSeenAtOnceAndStaysIfItIsApplied(string button, float size)
    {
        _app.Launch();
        _app.RunFrame();
        ApplicationUI.Instance!.OpenPanel(ApplicationUI.PanelType.Settings);
        _app.WaitFor("Apply");
        _app.Run(1);
        // Raises the stepper's event directly instead of clicking. Objects that are not active are
        // searched as well, and Single fails if there is not exactly one controller.
        _app.World.Scenes.FindAll<CaptionsFontSizeController>(inactive: true).Single().Object.Get<Stepper>().Changed.Raise(150);
        // The key already has the new value while the panel is open. So Cancel has to put 100
        // back, and Apply only has to leave 150 alone.
        Assert.Equal(150, Keys.CaptionsFontSizeMultiplier.Value);
        _app.Press(button);
        _app.Run(1);
        Assert.Equal(size, Keys.CaptionsFontSizeMultiplier.Value);
    }

    /// <summary>What a launch has set for this run lasts, too, once the learner has seen it there.</summary>
    [Fact]
    public void AnySettingCanHaveASwitch()
    {
        var choices = new AccessibilityChoices();
        Keys.Magnifier.Set(true);
        // The magnifier was switched on after the choices were made and still reads as true, so
        // they don't hold a copy from their beginning.
        Assert.Equal((false, true), (choices[Keys.HideCountdown], choices[Keys.Magnifier]));
        choices[Keys.HideCountdown] = true;
        // A choice stays within the object until Apply; the key itself has not changed yet.
        Assert.False(Keys.HideCountdown.Value);
        _app.RunUntil(() => choices.Apply().IsCompleted);
        // Without the volatile layer only what Apply has stored deeper can still answer. Both are
        // true, although the magnifier was never chosen here, only read.
        Keys.HideCountdown.Unset(Layer.Volatile);
        Keys.Magnifier.Unset(Layer.Volatile);
        Assert.Equal((true, true), (Keys.HideCountdown.Value, Keys.Magnifier.Value));
    }

    [Fact]
    public void WhoTypesForNowHasNotChosenThatForEver()
    {
        // Set for the unit only. Apply must not store it for longer although it was read through
        // the choices, or it would still be true once the unit ends.
        Keys.VoiceAlternativeInput.Set(true, Layer.Unit);
        var choices = new AccessibilityChoices();
        Assert.True(choices[Keys.VoiceAlternativeInput]);
        _app.RunUntil(() => choices.Apply().IsCompleted);
        Assert.True(Keys.VoiceAlternativeInput.Value);
        Stay.InUnit.End();
        Assert.False(Keys.VoiceAlternativeInput.Value);
    }

    [Theory]
    [InlineData("personal", "fr")]
    [InlineData("shared1", "en")]
    public void OnASharedComputerTheNextLearnerHasSettingsOfTheirOwn(string usage, string language)
    {
        _app.Launch();
        UserProfileManager.Instance!.CreateGuestUserProfile("ann", "Ann");
        new SettingsChoices { UsageMode = usage, LanguageCode = "fr" }.Apply();
        Assert.Equal("fr", AppSettings.CurrentLanguageCode);
        // There is no restart here: the language has to change back within the same run when the
        // learner is forgotten.
        LicenseManager.ForgetLearner();
        Assert.Equal(language, AppSettings.CurrentLanguageCode);
    }

    [Fact]
    public void SettingsCountAlthoughARecordingOfTheReaderCannotBeDeleted()
    {
        if (OperatingSystem.IsWindows())
            return; // Rights are others there.
        string folder = Directory.CreateDirectory(Path.Combine(_app.World.Services.Get<ApplicationFolders>().PersistentData, "ScreenReader", "reader")).FullName;
        File.WriteAllText(Path.Combine(folder, "hello.ogg"), "");
        // Deleting a file needs the right to write to its folder, so taking that away makes the
        // deletion fail.
        File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        SetImmutable("+i");
        // The task is kept, so that its exception can be looked at after the folder has its rights
        // back.
        var work = new AccessibilityChoices { [Keys.HideCountdown] = true }.Apply();
        _app.RunUntil(() => work.IsCompleted);
        // Undone in reverse, since the mode of an immutable folder cannot be changed, and before
        // the checks, so that a failing one leaves no locked folder behind.
        SetImmutable("-i");
        File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        Assert.Null(work.Exception);
        // The recording is still there, which shows that it really could not be deleted and that
        // Apply finished nevertheless.
        Assert.Single(Directory.GetFiles(folder));

        // Nothing else keeps the administrator from deleting something.
        void SetImmutable(string flag)
        {
            if (Environment.IsPrivilegedProcess)
                System.Diagnostics.Process.Start("chattr", [flag, folder]).WaitForExit();
        }
    }

    [Fact]
    public void ApplyingLeavesTheMicrophoneAloneUnlessAnotherOneWasChosen()
    {
        _app.Launch();
        var microphone = MVMicrophone.Instance!;
        // The name of the clip is the name under which the device is found below.
        AudioRecorder.Of(_app.World).Replace(new FileMicrophone(_app.World.Clock, new AudioClip("desk", new float[16000], 1, 16000)));
        microphone.StartMicrophone();
        new SettingsChoices().Apply();
        Assert.Equal(("", ""), (microphone.Device, Keys.DefaultMicrophone.Value));

        new SettingsChoices { CurrentMicrophoneDeviceIndex = 0 }.Apply();
        _app.Run(0.5);
        Assert.Equal(("desk", "desk"), (microphone.Device, Keys.DefaultMicrophone.Value));
        // Recording was started before the change and has to go on with the new device without
        // another start.
        Assert.True(microphone.IsRecording());
        Assert.True(AudioRecorder.Of(_app.World).IsRecording("desk"));

        AudioRecorder.Of(_app.World).Replace(new FileMicrophone(_app.World.Clock, new AudioClip("laptop", new float[16000], 1, 16000)));
        // The stored "desk" is no longer among the devices, which gives -1. Merely reading that
        // changes nothing.
        Assert.Equal(-1, new SettingsChoices().CurrentMicrophoneDeviceIndex);
        Assert.Equal("desk", microphone.Device); // It may come back.

        // Setting -1 is a choice, unlike reading it: now the stored name is dropped as well.
        new SettingsChoices { CurrentMicrophoneDeviceIndex = -1 }.Apply(); // The computer's own.
        Assert.Equal(("", ""), (microphone.Device, Keys.DefaultMicrophone.Value));
    }

    [Fact]
    public void WhoeverMayNotDecideFindsThoseSettingsAtRest()
    {
        _app.Launch();
        _app.Run(1);
        // Set before the panel opens, so that the panel is built with the decision already in
        // force.
        Keys.AllowUserOverrideSettings.Set(false);
        ApplicationUI.Instance!.OpenPanel(ApplicationUI.PanelType.Settings);
        _app.WaitFor("Your organisation has decided this for everybody.");
        var lists = _app.World.Scenes.FindAll<Dropdown>();
        // Exactly two lists are expected, in the order in which they are found: the first can
        // still be used, the second cannot.
        Assert.Equal([true, false], lists.Select(static list => list.AnswersToPresses));
    }
}

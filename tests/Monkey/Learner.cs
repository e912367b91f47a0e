using Mirevo.Accessibility;
using Mirevo.Accounts;
using Mirevo.Core;
using Mirevo.Core.Settings;
using Mirevo.Core.Texts;
using Mirevo.Dialogs.Speaking;
using Mirevo.Engine.Input;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Widgets;
using Mirevo.LocalServices;
using Mirevo.Menus.Hub;
using Mirevo.UI;
using Mirevo.UI.Lists;
using Mirevo.Voice.Recording;

namespace Mirevo.Monkey;

/// <summary>Somebody who wants to get on.</summary>
internal sealed class Learner(FastApp app, Eyes eyes, Diary diary, Random random)
{
    /// <summary>Seconds without anything new, after which somebody is stuck.</summary>
    private const double LongestWait = 240;

    /// <summary>Milliseconds that background work gets besides.</summary>
    private const int LongestWork = 8000;

    public static readonly string[] Answers =
    [
        "Yes.", "I don't know.", "Last winter the heating failed, and I called everybody at night. In the end it worked again.",
        "How did that feel?", "asdf", "I would rather take the bus, because it is quicker.", "Tell me more about the harbour.", "1234",
    ];

    /// <summary>Whoever signs in may take along what was practised without an account.</summary>
    public bool HasEnteredCode { get; set; }

    /// <summary>Something else crosses their mind.</summary>
    public event Action? Distracted;

    /// <summary>That of the computer, as long as nobody who is signed in has another one.</summary>
    public string? UsualLanguage { get; private set; }

    public static string NameOf(Control control) => control is Button { Word.Length: > 0 } button ? button.Word : control.Object.Name;

    /// <summary>Plays for some time, and on until something new has come.</summary>
    /// <returns>False if nothing does.</returns>
    public bool GoesOn(double seconds)
    {
        string first = eyes.State;
        var (state, since, work) = (first, app.Played, Environment.TickCount64);
        for (double end = since + seconds; (app.Played < end || state == first) && !app.World.IsQuitting;)
        {
            if (eyes.State is var now && now != state)
                (state, since, work) = (now, app.Played, Environment.TickCount64);
            if (app.Played - since > LongestWait && Environment.TickCount64 - work > LongestWork)
                return false;
            DoNext();
            app.Run(random.NextDouble() * 2);
            MayBeDistracted();
            bool speaks = MVMicrophone.Instance?.IsRecording() == true;
            app.Run(speaks && random.Next(2) == 0 ? random.Next(5, 40) : 1 + random.NextDouble());
        }
        return true;
    }

    /// <summary>Plays until it is otherwise, for a while.</summary>
    public void GoesOnWhile(Func<bool> condition)
    {
        for (double end = app.Played + 90; condition() && app.Played < end && !app.World.IsQuitting; app.Run(0.5))
            DoNext();
    }

    public void DoNext()
    {
        Look();
        if (PauseControl.IsHard && eyes.FindPanels().Count == 0)
            EndPause();
        else if (eyes.FindPanels().Exists(static one => one is KeyboardUI) && random.Next(3) != 0)
            EnterCode();
        else if (eyes.FindEmptyField() is { } field && random.Next(4) != 0)
            Answer(field);
        else if (Choose(eyes.FindButtons()) is { } button)
            Press(button);
        else if (random.Next(3) == 0)
            app.Hands.Click(UserInterface.Of(app.World).ScreenSize / 2);
    }

    /// <summary>Whoever cannot go on has to be able to leave.</summary>
    public bool Leaves()
    {
        for (int i = 0; i < 12 && Eyes.IsInUnit; i++)
        {
            app.Hands.Press(Key.Escape);
            app.Run(1.5);
            if (ApplicationUI.Instance?.IsOpen(ApplicationUI.PanelType.LeaveModule) == true)
                Presses("leaveUnit/leave");
            app.Run(2);
        }
        return !Eyes.IsInUnit;
    }

    /// <summary>The pause beside a line has no panel: pressing it again ends it.</summary>
    private void EndPause()
    {
        if (eyes.FindButtons().Find(static one => IsIn<ProgressionControls>(one) && one.Term == "progression/pause") is { } pause)
            Press(pause);
    }

    /// <returns>False if there is no such button.</returns>
    public bool Presses(string term)
    {
        if (eyes.FindButtons().FindAll(one => one.Word == Localisation.GetText(term)) is not { Count: > 0 } all)
            return false;
        Press(random.Pick(all));
        app.Run(1); // Panels take a moment to open.
        return true;
    }

    public void Press(Control control)
    {
        if (eyes.PlaceOf(control) is not { } place)
            return;
        Note($"press \"{NameOf(control)}\"");
        app.Hands.Click(place);
        if (control is Dropdown || IsIn<CollapsibleMenu>(control))
            return; // What covers it now belongs to it.
        if (control.Exists() && control.AnswersToPresses && UserInterface.Of(app.World).Pointer.Under?.FindInParents<Control>() != control)
        {
            Note("take away what covers it");
            app.Hands.Press(Key.Escape);
        }
    }

    private static bool IsIn<T>(Control control)
        where T : Component => control.Object.FindInParents<T>() is not null;

    private static bool IsOfStep(Button button) =>
        !IsIn<UnitMenu>(button) && !IsIn<ProgressionControls>(button) && !IsIn<CollapsibleMenu>(button) && !IsIn<MagnifierUI>(button);

    /// <summary>Nothing on the screen is somebody else's, or in another language.</summary>
    private void Look()
    {
        if (!AppSettings.IsSignedIn && !Eyes.IsInUnit)
            UsualLanguage = AppSettings.CurrentLanguageCode;
        string text = eyes.AllText;
        if (Signature.FindOther(text, Signature.Account) is { } other)
            diary.Report("somebody else's answer", $"{other} at {Eyes.Step}", text);
        if (eyes.OtherLanguage is not { } first)
            return;
        app.Run(3); // Pages are made anew.
        if (eyes.OtherLanguage == first)
            diary.Report("another language", $"{Localisation.Language} at {Eyes.Step}: {first}", text);
    }

    private void EnterCode()
    {
        string code = random.Next(4) == 0 ? "12345678" : random.Pick(DemoData.Codes);
        Note($"code {code}");
        foreach (char _ in code)
            app.Hands.Press(Key.Backspace); // What somebody else has left there.
        foreach (char digit in code)
        {
            app.Hands.Type($"{digit}");
            app.RunFrame();
        }
        app.Hands.Press(Key.Enter);
        HasEnteredCode = true;
    }

    private void Answer(TextField field)
    {
        if (eyes.PlaceOf(field) is not { } place)
            return;
        string text = random.Pick(Answers);
        if (app.World.Scenes.Find<CodeEntrySequence>() is null) // There, the next learner writes their name.
            text = Signature.Sign(text);
        Note($"answer \"{text}\"");
        app.Hands.Click(place);
        app.Hands.Type(text);
        app.RunFrame();
        MayBeDistracted();
        app.Hands.Press(Key.Enter);
    }

    private void MayBeDistracted()
    {
        if (Eyes.IsInUnit && random.Next(5) == 0)
            Distracted?.Invoke();
    }

    /// <summary>Mostly what stands out, on the panel in front.</summary>
    private Button? Choose(List<Button> all)
    {
        var usual = all.FindAll(static one => one.Object.FindInParents<PopupUI>() is { IsNotice: false });
        if (usual.Count == 0)
            usual = all.FindAll(IsOfStep);
        if (usual.Count == 0 && AppSettings.SoftPaused)
            usual = all;
        if (!Eyes.IsInUnit && random.Next(5) < 3 && usual.FindAll(IsIn<Pagination>) is { Count: > 0 } arrows)
            return random.Pick(arrows); // Or the first units would be played most.
        var main = usual.FindAll(static one => one.Style.StandsOut);
        if (main.Count > 0 && random.Next(Eyes.IsInUnit ? 4 : 2) != 0)
            usual = main;
        return usual.Count == 0 ? null : random.Pick(usual);
    }

    private void Note(string step) => diary.Write($"  {app.Played:0.0} {step} [{Eyes.Step}]");
}

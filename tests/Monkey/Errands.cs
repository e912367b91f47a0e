using Mirevo.Core.Settings;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Widgets;
using Mirevo.Menus.Hub;

namespace Mirevo.Monkey;

/// <summary>What people do besides playing: they change settings, go to another unit, or let somebody else sit down.</summary>
internal sealed class Errands(FastApp app, Eyes eyes, Troubles troubles, Learner learner, Diary diary, Random random)
{
    public void DoOne()
    {
        diary.Write($"  an errand [{Eyes.Step}]");
        switch (random.Next(4))
        {
            case 0:
                ChangeSettings();
                break;
            case 1:
                ChangeUnit();
                break;
            case 2:
                ChangeLearner();
                break;
            default:
                diary.Write($"  {troubles.SwitchMicrophone()}");
                break;
        }
    }

    /// <summary>Within a unit there are fewer of them.</summary>
    private void ChangeSettings()
    {
        if (random.Next(2) == 0)
            GoToMenu();
        if (!learner.Presses("menu/title") || !learner.Presses(Eyes.IsInUnit ? "menu/accessibility" : "menu/settings"))
            return;
        for (int i = random.Next(1, 8); i > 0; i--)
            ChangeSetting();
        learner.Presses(random.Next(4) == 0 ? "CANCEL" : "settings/apply");
    }

    /// <summary>Or opens another tab.</summary>
    private void ChangeSetting()
    {
        var all = eyes.FindControls<Control>();
        if (all.FindAll(static one => one.Object.FindInParents<SettingsMenuUI>() is not null) is not { Count: > 0 } page)
            return;
        var control = random.Pick(page);
        learner.Press(control);
        if (control is Dropdown && eyes.FindControls<Button>().Except(all).ToList() is { Count: > 0 } options)
            learner.Press(random.Pick(options));
    }

    private void ChangeUnit()
    {
        learner.Leaves();
        learner.GoesOnWhile(static () => !Eyes.IsInUnit);
    }

    /// <summary>Whoever was here may forget to sign out.</summary>
    private void ChangeLearner()
    {
        GoToMenu();
        string? usual = learner.UsualLanguage;
        if (random.Next(4) != 0 && learner.Presses("menu/title") && learner.Presses("menu/profile") && learner.Presses("signout"))
        {
            app.Run(5); // Their account may take a moment to answer.
            learner.Presses("signout"); // Some are asked whether they are sure.
            learner.GoesOnWhile(static () => !Eyes.IsInMenu);
            if (AppSettings.SharedDevice && AppSettings.CurrentLanguageCode != usual)
                diary.Report("somebody else's language", $"{AppSettings.CurrentLanguageCode} for {usual}");
        }
        if (learner.Presses("menu/title"))
            learner.Presses("menu/enterCode");
    }

    private void GoToMenu()
    {
        learner.Leaves();
        learner.GoesOnWhile(static () => !Eyes.IsInMenu);
    }
}

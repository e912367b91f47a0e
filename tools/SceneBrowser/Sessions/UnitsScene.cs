using Mirevo.Core;
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Widgets;
using Mirevo.LocalServices;
using Mirevo.Sessions.Profiles;
using Mirevo.UI.Commands;

namespace Mirevo.SceneBrowser.Sessions;

public sealed class UnitsScene : ApplicationScene
{
    public override string Name => "units";

    public override string About => "Choose a unit, fetch it and play it.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("First minute", () => Press("The first minute")),
        new("Ask back", () => Press("Ask back")),
        new("Continue", () => Press("Continue")),
        new("Escape", () => CommandsCentre.InvokeCommand(Command.LeaveModule)),
        new("Leave", () => Press("Leave")),
    ];

    protected override void BuildParts(World world) => Start(world).Forget("Starting the local services");

    private static async Task Start(World world)
    {
        string data = world.Services.Get<ApplicationFolders>().PersistentData;
        var server = await LocalServer.Start(new LocalServerOptions
        {
            DataFolder = Path.Combine(data, "services"),
            ContentFolder = ContentFolder.Root,
        });
        ConfigManager.Set(Keys.MirevoRegionalEndpoint, server.Address);
        AppSettings.Persistent.Content = ["*"];
        world.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
        UserProfileManager.Instance!.UserProfile.CompletedOnboarding = true;
    }

    private static void Press(string label) => World.Current.Scenes.FindAll<Button>()
        .Find(button => button.Object.FindInChildren<Text>()?.Value == label)?.Clicked.Raise();
}

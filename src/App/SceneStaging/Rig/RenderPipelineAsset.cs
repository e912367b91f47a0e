using Mirevo.Core.Content;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Input;

namespace Mirevo.SceneStaging.Rig;

/// <summary>How a device draws, as far as one can choose. Null leaves it to the device.</summary>
public sealed record RenderPipelineAsset(uint? Samples = null, bool? PosesMeshes = null)
{
    /// <summary>From the next frame on. Without a screen there is nothing to do.</summary>
    public void MakeDefault(World world)
    {
        if (world.Services.Find<Renderer>()?.Device is not { } device)
            return;
        device.Samples = Samples ?? device.Samples;
        device.PosesMeshes = PosesMeshes ?? device.PosesMeshes;
    }
}

/// <param name="DeviceModel">As the headset names itself, to the letter.</param>
public sealed record DeviceSettings(string DeviceModel, RenderPipelineAsset PipelineAsset);

/// <summary>Draws on known headsets as suits them, and on others as the device chooses.</summary>
public sealed class RenderPipelineAssetManager(params IReadOnlyList<DeviceSettings> devices) : Component
{
    /// <summary>The headsets that were measured.</summary>
    public const string File = "devices.json";

    public static RenderPipelineAssetManager Load() => new(ContentFile.Read<List<DeviceSettings>>(File));

    protected override void OnCreate()
    {
        string? model = World.Services.Find<InputState>()?.Headset?.Model;
        devices.FirstOrDefault(device => device.DeviceModel == model)?.PipelineAsset.MakeDefault(World);
    }
}

/// <summary>Each headset can be read, and stands there once.</summary>
public sealed class DevicesCheck : ContentCheck
{
    public override void Run(ContentReport report)
    {
        foreach (var repeated in report.ReadList<DeviceSettings>(RenderPipelineAssetManager.File).CountBy(static device => device.DeviceModel).Where(static count => count.Value > 1))
            report.Add(RenderPipelineAssetManager.File, 0, $"\"{repeated.Key}\" stands here {repeated.Value} times");
    }
}

/// <summary>Draws in one way whatever the device, and undoes what that has chosen.</summary>
public sealed class PlatformRenderSettings : Component
{
    public required RenderPipelineAsset VRSettings { get; init; }

    /// <summary>For the same scene without a headset, where somebody installs it.</summary>
    public RenderPipelineAsset? NoVRSettings { get; init; }

    protected override void OnStart() => VRSettings.MakeDefault(World);
}

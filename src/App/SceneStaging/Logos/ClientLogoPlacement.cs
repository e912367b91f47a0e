using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Sessions.Profiles;

namespace Mirevo.SceneStaging.Logos;

/// <summary>Shows the logo of the learner's organisation, if it has sent one.</summary>
public sealed class ClientLogoPlacement : Component
{
    private const int MostBytes = 4_000_000;
    private const int MostPixels = 4096;

    /// <summary>Which material of the surface shows it.</summary>
    public int MaterialSlot { get; init; }

    /// <summary>Width of the surface by its height.</summary>
    public float Form { get; init; } = 1;

    public EmissionColorUpdater? EmissionColorUpdater { get; init; }

    public void UpdateEmissionColor()
    {
        if (EmissionColorUpdater is { } updater)
            updater.UpdateEmission();
        else
            Log.Error("Logo", "EmissionColorUpdater is not assigned.");
    }

    protected override void OnStart()
    {
        if (!Preferences.HasKey(UserProfileManager.Logo) || Decode(Preferences.GetString(UserProfileManager.Logo)) is not { } picture)
            return;
        Object.Get<MeshRenderer>().OwnMaterial(MaterialSlot).SetTexture(EmissionColorUpdater.EMISSION_MAP_PROPERTY_REFERENCE, picture);
        UpdateEmissionColor();
    }

    /// <summary>Null for a logo that cannot be shown; the wall stays as it was.</summary>
    private LogoPicture? Decode(string text)
    {
        try
        {
            if (text.Length > MostBytes)
                throw new InvalidDataException($"it has {text.Length} characters");
            return LogoPicture.Decode(Convert.FromBase64String(text), MostPixels, Form);
        }
        catch (Exception error) when (error is FormatException or InvalidDataException)
        {
            Log.Warning("Logo", $"The organisation's logo cannot be shown: {error.Message}");
            return null;
        }
    }
}

/*
 * Takes the most common colour of the logo and sets it, brightened, as the emission colour of a
 * material. The picture is read from the emission map of the first material of RendererObj, so
 * ClientLogoPlacement sets that map before it calls UpdateEmission. If anything is missing,
 * Validation logs the reason and the material keeps its colour.
 */
using System.Diagnostics.CodeAnalysis;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;

namespace Mirevo.SceneStaging.Logos;

/// <summary>Lets a surface glow in the colour of the logo.</summary>
public sealed class EmissionColorUpdater : Component
{
    public const string EMISSION_MAP_PROPERTY_REFERENCE = "EmissionMap";
    public const string EMISSION_COLOR_PROPERTY_REFERENCE = "Emission";

    public Material? MaterialWithEmission { get; set; }

    /// <summary>Shows the logo.</summary>
    public MeshRenderer? RendererObj { get => field ?? Object.Find<MeshRenderer>(); set; }

    public float Intensity { get; init; } = 20;

    public void UpdateEmission()
    {
        if (!Validation(out var picture))
            return;
        var colour = picture.GetMostCommonColor();
        // Scales each channel from 0–255 to 0–Intensity, alpha included: with 20, a red of 255
        // becomes 20 and one of 51 becomes 4.
        MaterialWithEmission!.SetColour(
            EMISSION_COLOR_PROPERTY_REFERENCE, new Vector4(colour.Red, colour.Green, colour.Blue, colour.Alpha) / 255 * Intensity);
    }

    private bool Validation([NotNullWhen(true)] out LogoPicture? picture)
    {
        picture = null;
        if (MaterialWithEmission is null || RendererObj is null)
            return Fail("Material or reference object is not assigned.");
        if (RendererObj.Materials is not [var reference, ..])
            return Fail("The reference object does not have a valid Renderer or Material.");
        // A texture that is not a LogoPicture counts as missing, because only that class keeps its
        // pixels for counting.
        picture = reference.GetTexture(EMISSION_MAP_PROPERTY_REFERENCE) as LogoPicture;
        return picture is not null || Fail("The emission map is not readable or is missing. Enable 'Read/Write' in the texture import settings.");
    }

    /// <summary>
    /// Returns false every time, so that Validation can log and give up in one expression.
    /// </summary>
    private static bool Fail(string problem)
    {
        Log.Error("Logo", problem);
        return false;
    }
}

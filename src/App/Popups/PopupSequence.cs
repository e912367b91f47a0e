using Mirevo.Engine.Packs;
using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Popups;

/// <summary>
/// A popup that its node fills with data. What its template has beside it makes texts, pictures and buttons from that.
/// </summary>
public abstract class PopupSequence : Sequence
{
    private const string DeviceTerms = "/vr";

    private bool _isLeaving;

    public required DialogUI DialogUI { get; init; }

    /// <summary>The term above those of all texts.</summary>
    public string LocalisationID { get; set; } = "";

    /// <summary>Other terms for single texts, such as "title:exercises/first".</summary>
    public IReadOnlyList<string> SpecificTranslationsID { get; set; } = [];

    /// <summary>The terms for a headset lie below "vr".</summary>
    public bool DeviceSpecificText { get; set; }

    public IReadOnlyList<AssetReference> Images { get; set; } = [];

    /// <summary>One for each button, whose label is the term of this name.</summary>
    public IReadOnlyList<string> ButtonIDs { get; set; } = [];

    public string GetLabel(string id) => Localisation.GetText($"{LocalisationID}/{id}");

    /// <summary>The text of a part such as "title", with the state of the session filled in.</summary>
    public string GetText(string part)
    {
        string term = DefineTranslationID(part) + (DeviceSpecificText && AppSettings.Features.VR ? DeviceTerms : "");
        return StateManagement.FillText(Localisation.GetText($"{term}/{part}"));
    }

    /// <summary>Ends the popup without an answer, unless there is one already.</summary>
    public void CloseAndLeave(string port)
    {
        if (DialogUI.SelectionMade || _isLeaving)
            return;
        _isLeaving = true;
        DialogUI.Hide(() => NodeOwner?.OnExit(port));
    }

    /// <summary>Puts the state of the session into placeholders, and what else authors ask for.</summary>
    internal static string FillIn(string text) =>
        Mustache.Replace(StateManagement.FillParameters(text, TextUtils.AsLiteral), ScenarioManager.Instance?.CurrentSession?.GetStates());

    /// <summary>The port of a button.</summary>
    internal static string PortOf(int number) => $"buttons {number}";

    protected void LeaveByButton(int number) => NodeOwner?.OnExit(PortOf(number));

    private string DefineTranslationID(string part)
    {
        string prefix = $"{part}:";
        string? specific = SpecificTranslationsID.FirstOrDefault(id => id.StartsWith(prefix, StringComparison.Ordinal));
        return specific?[prefix.Length..] ?? LocalisationID;
    }
}

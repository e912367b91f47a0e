using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.UI.Placement;
using Mirevo.Voice.Sounds;

namespace Mirevo.UI;

/// <summary>
/// A panel that opens and closes. Its object is switched on exactly while it is open; whoever switches that off or
/// destroys it closes the popup.
/// </summary>
public partial class PopupUI : BoxComponent, IHideable
{
    /// <summary>The child with the title. As on slides, parts have the names of their terms.</summary>
    public const string Header = "title";

    /// <summary>The child with the text below it.</summary>
    public const string Body = "text";

    private bool _isHiding;
    private Action? _whenHidden;

    public enum Layers
    {
        Default,
        Application,
        System,
    }

    public Layers Layer { get; set; }

    /// <summary>Read aloud with the title when the popup opens, wherever it stands.</summary>
    public Text? Summary { get; protected set; }

    /// <summary>It says something in passing: keys are for what lies behind it.</summary>
    public bool IsNotice { get; init; }

    /// <summary>Opens whenever its object is switched on.</summary>
    public bool ShowOnAwake { get; init; }

    public bool Visible { get; private set; }

    /// <summary>It still shows, but no longer for long.</summary>
    public bool IsClosing => _isHiding;

    /// <summary>Called each time it has opened.</summary>
    public Action? OnShow { get; set; }

    /// <summary>Called each time it has closed.</summary>
    public Action? OnHide { get; set; }

    public virtual void Show(Action? onComplete = null)
    {
        if (_isHiding)
            EndHiding();
        if (Visible)
        {
            onComplete?.Invoke();
            return;
        }
        Visible = true;
        Object.ActiveSelf = true;
        Box.Canvas?.Object.Find<PositionForUser>()?.SetPosition(); // Before the learner, wherever they sit by now.
        AudioController.Instance?.PlayUI(UISounds.Appear);
        _restDepth = Transform.LocalPosition.Z;
        IsCovered = false;
        Animate("Open", () =>
        {
            onComplete?.Invoke();
            OnShow?.Invoke();
        });
        PopupLayers.Of(World).Enter(this);
    }

    public virtual void Hide(Action? onComplete = null)
    {
        if (!Visible)
        {
            onComplete?.Invoke();
            return;
        }
        _whenHidden += onComplete;
        if (_isHiding)
            return;
        _isHiding = true;
        PopupLayers.Of(World).Leave(this);
        AudioController.Instance?.PlayUI(UISounds.Disappear);
        var selection = UserInterface.Of(World).Selection;
        if (selection.Selected?.FindInParents<PopupUI>() == this)
            selection.Select(null);
        Animate("Close", EndHiding);
    }

    /// <summary>Closes without animation and sound.</summary>
    public virtual void HideImmediate()
    {
        if (Visible)
            EndHiding(); // Somebody may wait for that already.
    }

    /// <summary>Ends when the popup is open, or on its way out again.</summary>
    public virtual IEnumerator ShowCR()
    {
        bool isShown = false;
        Show(() => isShown = true);
        yield return Wait.Until(() => isShown || !Visible || _isHiding);
    }

    public virtual IEnumerator HideCR()
    {
        bool isHidden = false;
        Hide(() => isHidden = true);
        yield return Wait.Until(() => isHidden || !Visible);
    }

    /// <summary>No higher popup keeps this one from being used.</summary>
    public bool IsTopLayer() => Layer == PopupLayers.Of(World).Top;

    public void SetLocalisedText(string element, string localisationID) =>
        TextUtils.SetLocalisedText(Object, element, localisationID);

    protected override void OnCreate()
    {
        if (!ShowOnAwake && !Visible)
            Object.ActiveSelf = false;
    }

    protected override void OnEnable()
    {
        if (ShowOnAwake)
            Show();
    }

    protected override void OnDisable()
    {
        if (Visible)
            Close();
    }

    private void EndHiding()
    {
        var whenHidden = _whenHidden;
        Close();
        whenHidden?.Invoke();
        OnHide?.Invoke();
    }

    private void Close()
    {
        (Visible, _isHiding, _whenHidden) = (false, false, null);
        PopupLayers.Of(World).Leave(this);
        _transition?.Stop();
        Object.ActiveSelf = false;
    }
}

/*
 * Shows the key of one action on a button and lets the learner replace it. A click puts a Listener
 * on the button, which passes the next key to Take, and Take rebinds, saves and removes the
 * Listener. Its presence is the only sign that the button is waiting. Setup has to come before the
 * first Update, which reads the keys.
 */
using Mirevo.Accessibility;
using Mirevo.Engine.Input;
using Mirevo.Engine.UI.Events;
using static Mirevo.Accessibility.KeyboardControls;

namespace Mirevo.Menus.Hub;

/// <summary>The name of a key. Once it is pressed, the next key takes its place.</summary>
internal sealed class RebindingUI : BoxComponent
{
    private const float Width = 112;

    private static readonly HashSet<string> _named = ["tab", "enter", "escape", "space", "backspace", "delete"];

    private KeyboardControls _keys = null!;
    private KeyboardActions _action;
    private Text _hint = null!;
    private Button _button = null!;

    public void Setup(KeyboardControls keys, KeyboardActions action) => (_keys, _action) = (keys, action);

    protected override void Build()
    {
        var row = Object.Add<Row>();
        row.Spacing = Space.Small;
        _hint = this.AddText("", TypeStyle.Small, Palette.TextSoft);
        _button = this.AddButton("", Listen).Sized(Width, Metrics.ButtonCompact);
    }

    /// <summary>Two keys may have changed places.</summary>
    protected override void Update()
    {
        // While a Listener waits, the label keeps its "…"; afterwards it follows the binding, even
        // if another row changed it.
        if (_button.Object.Find<Listener>() is null && _button.Label.Value != NameOf(_keys.KeyOf(_action)))
            _button.Label.Value = NameOf(_keys.KeyOf(_action));
    }

    private static string NameOf(string key) =>
        _named.Contains(key) ? Localisation.GetText($"settings/keyNames/{key}") : TextUtils.Capitalise(key);

    private void Listen()
    {
        _hint.Value = Localisation.GetText("settings/pressNewKey");
        _button.Label.Value = "…";
        // A second click while waiting must not add a second Listener.
        if (_button.Object.Find<Listener>() is null)
            _button.Object.Add(new Listener(this));
    }

    /// <param name="key">Escape leaves all as it is, but for the action that it usually has.</param>
    private void Take(Key key)
    {
        bool isLeft = key == Key.Escape && _action != KeyboardActions.Cancel;
        // Rebind is skipped when the learner backs out. If it refuses the key, the hint says so
        // and listening ends all the same, so another try needs another click.
        bool isFree = isLeft || _keys.Rebind(_action, key);
        _hint.Value = isFree ? "" : Localisation.GetText("settings/keyTaken");
        _button.Object.Get<Listener>().Destroy();
        _keys.Save();
    }

    /// <summary>On the button for as long as it waits.</summary>
    private sealed class Listener(RebindingUI owner) : Component, IKeyHandler, ICancelHandler
    {
        public bool OnKey(Keystroke stroke)
        {
            // None is swallowed and the wait goes on. Escape is reported as not handled here,
            // because it is taken in OnCancel.
            if (stroke.Key is Key.None or Key.Escape)
                return stroke.Key == Key.None;
            owner.Take(stroke.Key);
            return true;
        }

        public void OnCancel() => owner.Take(Key.Escape);
    }
}

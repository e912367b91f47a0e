/*
 * Makes the login form from its template on a canvas of its own, and leaves the managers it is
 * given unchanged.
 */
using Mirevo.Accounts;
using Mirevo.SceneBrowser.Popups;

namespace Mirevo.SceneBrowser.Backend;

public sealed class LoginScene : PopupScene
{
    public override string Name => "login";

    public override string About => "A form for e-mail address and password.";

    protected override void BuildPopups(SceneObject managers) =>
        new LoginTemplate().Instantiate(new SceneObject("Screen").Add<Canvas>().Object);
}

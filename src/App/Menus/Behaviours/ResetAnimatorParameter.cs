using Mirevo.Engine.UI.Animation;

namespace Mirevo.Menus.Behaviours;

/// <summary>Lets an animation set a value of its animator back.</summary>
public sealed class ResetAnimatorParameter : Component
{
    public void ResetFloatParameter(string parameterID) => Object.Get<StateAnimator>().SetNumber(parameterID, 0);

    public void ResetIntParameter(string parameterID) => ResetFloatParameter(parameterID);
}

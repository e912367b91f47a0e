using Mirevo.Voice.Sounds;

namespace Mirevo.Popups;

/// <summary>Celebrates what the popup says.</summary>
public sealed class GPCongratulations : Component
{
    protected override void OnStart() => AudioController.Instance?.PlayUI(UISounds.AchievementMajor);
}

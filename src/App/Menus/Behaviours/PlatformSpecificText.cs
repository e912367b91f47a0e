namespace Mirevo.Menus.Behaviours;

/// <summary>Gives a text the words for this kind of device.</summary>
public sealed class PlatformSpecificText : Component
{
    public required Text TextComponent { get; init; }

    public string QuestCopy { get; init; } = "";

    protected override void OnStart() => TextComponent.Value = QuestCopy;
}

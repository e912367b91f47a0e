using Mirevo.Accessibility;
using Mirevo.People;
using Mirevo.Selection.Cards;

namespace Mirevo.Selection.Panels;

/// <summary>The people whom a learner can be. It gives back the avatar's id.</summary>
public sealed class AvatarSelectionUI : ChoicePanel
{
    private const int ColumnsPerPage = 4;
    private const float CardWidth = 224;

    private IReadOnlyList<AvatarInfo> _avatars = [];

    /// <summary>The terms "header" and "text" lie below it.</summary>
    public string RootLocalisationID { get; set; } = "avatarSelection";

    /// <summary>Another header for the same text.</summary>
    public string? HeaderTerm { get; set; }

    /// <param name="current">The first one is marked if this is not among them.</param>
    public void Populate(IReadOnlyList<AvatarInfo> avatars, string? current)
    {
        SetTitle(
            Localisation.GetText(HeaderTerm ?? $"{RootLocalisationID}/header"), Localisation.GetText($"{RootLocalisationID}/text"));
        SelectButton.Label.Value = Localisation.GetText("avatarSelection/button");
        _avatars = avatars;
        Fill([.. avatars.Select(MakeCard)], CardWidth, static number => number / PerColumn);
        Highlight(avatars.FirstOrDefault(info => info.ID == current)?.ID ?? avatars.FirstOrDefault()?.ID);
    }

    protected override void OnHighlight(string id)
    {
        if (!Visible)
            return; // The learner has chosen nobody yet.
        var info = _avatars.First(info => info.ID == id);
        Announcements.PlayAvatarAnnouncement($"{info.Gender}", $"{info.AgeGroup}", $"{info.GetPrimaryBackground()}");
    }

    protected override void Build()
    {
        base.Build();
        Pagination.MaxGroupSizePerPage = Pagination.ColumnItemCount = ColumnsPerPage;
    }

    private static ChoiceCard MakeCard(AvatarInfo info) => new(info.ID, info.CloseupImage, info.CloseupImageSmile)
    {
        Description = Announcements.DescribeAvatar($"{info.Gender}", $"{info.AgeGroup}", $"{info.GetPrimaryBackground()}"),
    };
}

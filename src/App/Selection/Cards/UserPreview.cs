using Mirevo.Engine.Timing;
using Mirevo.People;
using Mirevo.UI;

namespace Mirevo.Selection.Cards;

/// <summary>Somebody from head to foot in an outfit, put together from pictures.</summary>
public sealed class UserPreview : BoxComponent
{
    private readonly Picture[] _layers = new Picture[4];
    private (AvatarInfo, string?) _wanted;

    /// <param name="outfit">Null for what the person usually wears.</param>
    public void Show(AvatarInfo person, string? outfit)
    {
        _wanted = (person, outfit);
        LoadAsync(person, outfit).Forget($"Showing {person.ID}");
    }

    protected override void Build()
    {
        for (int i = 0; i < _layers.Length; i++)
            _layers[i] = this.AddPicture(fit: PictureFit.Whole).Fill();
    }

    /// <summary>All layers change at once, and only for the newest wish.</summary>
    private async Task LoadAsync(AvatarInfo person, string? outfit)
    {
        var bank = OutfitBank_v05.Current;
        var clothes = bank.GetByID(outfit) ?? bank.GetByID(person.GetDefaultOutfitID(OutfitBank_v05.CasualSet));
        var images = await Task.WhenAll(bank.GetPreviewImages(person, clothes).Select(PictureFile.ReadAsync));
        if (!this.Exists() || _wanted != (person, outfit))
        {
            foreach (var image in images)
                image?.Dispose();
            return;
        }
        for (int i = 0; i < _layers.Length; i++)
            _layers[i].ShowOwn(images.ElementAtOrDefault(i));
    }
}

namespace Mirevo.Dialogs.Captions;

/// <summary>Lets the learner set how large captions are. What they choose is seen and stored at once.</summary>
public sealed class CaptionsFontSizeController : BoxComponent
{
    protected override void Build()
    {
        var stepper = Object.Add<Stepper>();
        (stepper.Most, stepper.Least, stepper.Step) = (200, 100, 25);
        stepper.Format = Localisation.WritePercent;
        stepper.SetTerms("icons/less", "icons/more");
        stepper.SetQuietly((int)Keys.CaptionsFontSizeMultiplier.Value);
        stepper.Changed.Add(static percent =>
        {
            Keys.CaptionsFontSizeMultiplier.Set(percent, Layer.Own);
            ConfigManager.SavePersistent();
        });
    }
}

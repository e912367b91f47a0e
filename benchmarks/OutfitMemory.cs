/*
 * Puts on outfits in turn in a world without a host, waiting after each until the picture of the
 * clothes has changed. Thirty changes come first, so that what is loaded only once is not counted.
 * The figure is how much the working set grows over the 300 changes after them.
 */
using Mirevo.Engine;
using Mirevo.Engine.Input;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Widgets;
using Mirevo.SceneBrowser.Menu;
using Mirevo.Selection.Cards;
using Mirevo.Selection.Panels;

namespace Mirevo.Benchmarks;

/// <summary>What 300 changes of clothes leave behind, as the operating system sees it.</summary>
public sealed class OutfitMemory : Benchmark
{
    private const double Megabyte = 1 << 20;

    private static readonly string[] _outfits = ["casual_shirt", "casual_hat", "business_suit"];

    public override string Name => "outfit-memory";

    public override string Unit => "MB";

    public override double Measure()
    {
        using var world = new World();
        world.Services.Add(new InputState(world));
        new OutfitsScene().Build(world);
        TryOn(world, times: 30);
        long before = Environment.WorkingSet;
        TryOn(world, times: 300);
        return (Environment.WorkingSet - before) / Megabyte;
    }

    private static void TryOn(World world, int times)
    {
        var panel = world.Scenes.Find<OutfitSelectionUI>()!;
        var clothes = panel.Object.FindInChildren<UserPreview>()!.Object.FindAllInChildren<Picture>()[2];
        for (int i = 1; i <= times; i++)
        {
            var before = clothes.Image;
            // Neighbouring outfits must differ, or the loop below could wait for ever. Both runs
            // start at index 1 and, as 30 and 300 are multiples of 3, end at index 0, so the
            // second run also begins with a change.
            panel.Highlight(_outfits[i % _outfits.Length]);
            while (clothes.Image == before)
                world.RunFrame();
        }
    }
}

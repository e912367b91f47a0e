/*
 * Shows the life of a content pack with one room: download, load, show and clear. Build sets up a
 * camera and a canvas with a RoomPanel, which does the rest. Its buttons start the work and store
 * the results in fields, and Update reads those fields to show progress, so no callback has to
 * touch the texts.
 */
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Packs.Catalogues;
using Mirevo.Engine.Packs.Downloads;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneBrowser.Packs;

public sealed class PacksScene : DemoScene
{
    public override string Name => "packs";

    public override string About => "A room comes as a pack: download it, show it, and clear it again.";

    public override void Build(World world)
    {
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag };
        camera.Transform.Place(new(0, 1.5f, -2.2f), Angles.FromEuler(5, 0, 0));
        camera.Add<Camera>();
        new SceneObject("Panel").Add<Canvas>().Object.Add<RoomPanel>();
    }

    private sealed class RoomPanel : Component
    {
        private static readonly AssetReference _reference = new("rooms", "office.glb");

        /// <summary>
        /// Each panel has a fresh folder of its own, so the scene starts with nothing downloaded;
        /// OnDestroy deletes it.
        /// </summary>
        private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-packs-").FullName;
        private ContentPacks _packs = null!;
        private PackDownload? _download;
        private SceneObject? _room;
        private Text _state = null!;
        private ProgressBar _progress = null!;

        protected override void OnCreate()
        {
            _packs = new ContentPacks(_folder, new FolderSource(ContentFolder.Root));
            var panel = this.AddPanel(Surface.Panel, spacing: Space.Small).Pin(Anchor.Bottom, y: Metrics.MarginY).Sized(420);
            panel.AddText("The office", TypeStyle.Title);
            _state = panel.AddText("Looking for packs");
            _progress = panel.AddChild<ProgressBar>();
            var buttons = panel.AddRow(Space.Small);
            buttons.AddButton("Download", () => _download = _packs.Download(_reference), ControlStyle.Primary);
            buttons.AddButton("Show", () => ShowAsync().Forget("Showing the office"));
            buttons.AddButton("Clear", () => ClearAsync().Forget("Clearing the packs"));
            // Started last and not awaited, so the panel is there while the catalogue is still
            // being asked for.
            _packs.RefreshAsync().Forget("Asking for packs");
        }

        protected override void Update()
        {
            // Without a download the bar stands at 0.
            _progress.Share = _download?.Fraction ?? 0;
            // The pattern fails for null as well as for a download that succeeded, and both then
            // show the size still to fetch. While one runs, 5,000,000 of 12,000,000 bytes reads
            // "5000 of 12000 kB".
            _state.Value = _download is { Status: not DownloadStatus.Succeeded }
                ? $"{_download.Status}: {_download.Received / 1000} of {_download.Total / 1000} kB"
                : $"{_packs.DownloadSizeOf(_reference) / 1000} kB to download";
        }

        protected override void OnDestroy() => Directory.Delete(_folder, recursive: true);

        private async Task ShowAsync()
        {
            var load = _packs.Load<Model>(_reference);
            await load.Completion;
            // The old room goes only once the new load has ended, so the view is not empty
            // meanwhile. If the load brings no asset, no room is left.
            _room?.Destroy();
            _room = load.Asset?.Instantiate();
        }

        private async Task ClearAsync()
        {
            // The room is taken away before the packs it came from are cleared, and dropping the
            // download makes Update show the size to fetch again.
            _room?.Destroy();
            _download = null;
            await _packs.ClearAllAsync();
        }
    }
}

/*
 * Poses a person who wears every outfit at once, and shows chosen parts by swapping materials. The
 * constructor loads the body, hangs the outfits on its skeleton and notes each material slot as a
 * Piece with its first material. The Show methods each give a rule that makes a piece shown,
 * hidden or a hole, and apply it to all pieces, so no call depends on the one before. Mood and
 * room for a hat are separate and last until they are set again.
 */
using Mirevo.Avatars.Faces;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs;
using Mirevo.Engine.Scenes;
using Mirevo.People;

namespace Mirevo.Portraits;

/// <summary>Somebody who has put on all outfits at once, of which any part can be shown by itself.</summary>
internal sealed class Sitter
{
    private static readonly BlendShapesSetGroup _moods = BlendShapesSetGroup.Load(BlendShapesSetGroup.EmotionsFile);
    private static readonly Material _hidden = MakeHidden();

    /// <summary>
    /// Draws a piece as fully transparent instead of leaving it out, so that it blanks what lies
    /// behind it. Where its texture is less than half opaque nothing is drawn, so the hole follows,
    /// say, the strands in a picture of hair.
    /// </summary>
    private static readonly Shader _hole = new("Hole", """
        #ifdef VERTEX
        out vec2 At;
        void main() { At = TextureCoordinate; gl_Position = ToScreen * (ToWorld * vec4(position(), 1)); }
        #endif
        #ifdef FRAGMENT
        in vec2 At;
        uniform sampler2D ColourMap;
        void main()
        {
        #ifdef HasColourMap
            if (texture(ColourMap, At).a < 0.5)
                discard;
        #endif
            Result = vec4(0);
        }
        #endif
        """);

    private readonly SceneObject _body;
    private readonly List<Piece> _pieces = [];

    public Sitter(AvatarInfo person, IReadOnlyList<OutfitEntry> outfits)
    {
        // The body comes first because the outfits are put on its skeleton, which makes them
        // follow its pose. Its own pieces are those without an outfit.
        _body = Load(person.AvatarAddressableReference).Instantiate();
        var player = _body.Get<AnimationPlayer>();
        player.Play("stand_idle", fade: 0);
        player.Layers[0].Speed = 0; // All layers of a picture need the same pose.
        Add(_body, outfit: null);
        foreach (var outfit in outfits)
            Add(Load(person.OutfitReference(outfit.ID)).InstantiateOn(_body.Get<Skeleton>()), outfit);
    }

    /// <summary>
    /// Lets face and clothes pictures be framed alike for tall and short people.
    /// </summary>
    public float EyeHeight => _body.Get<Skeleton>()["LeftEye"].Position.Y;

    public void SetMood(Emotions mood)
    {
        // Goes through the shapes used by the whole group, not just by this mood, so that those of
        // the last mood are overwritten.
        var face = _body.GetChild("Face").Get<SkinnedMeshRenderer>().Shapes;
        foreach (string shape in _moods.UsedBlendShapeKeys)
            face.Set(shape, _moods.Sets[_moods.GetBlendShapeSetIndex($"{mood}")].GetBlendShapeWeight(shape));
    }

    /// <summary>Hair gives way as under a hat.</summary>
    public bool HasRoomForHat
    {
        set => _body.GetChild("Head").Get<SkinnedMeshRenderer>().Shapes.Set("hat", value ? 100 : 0);
    }

    /// <summary>In the clothes that came with the person.</summary>
    public void ShowPerson() => Show(static piece => piece.Outfit is null ? Look.Shown : Look.Hidden);

    /// <summary>What any of the outfits leaves bare. The head comes along, or a line would show where it begins.</summary>
    public void ShowSkin() => Show(static piece => piece.Material.Name is "Skin" or "Head" ? Look.Shown : Look.Hidden);

    /// <summary>
    /// Skin cuts holes here, so the head's layer can be laid over the skin's without covering what
    /// is in front of it.
    /// </summary>
    public void ShowHead() => Show(static piece => piece.IsHead ? Look.Shown : piece.IsSkin ? Look.Hole : Look.Hidden);

    /// <summary>
    /// The garment by itself: the skin that came with it is hidden and cuts nothing out.
    /// </summary>
    public void ShowClothes(OutfitEntry outfit) =>
        Show(piece => piece.Outfit == outfit && !piece.IsSkin ? Look.Shown : Look.Hidden);

    /// <summary>The clothes with holes where head and skin are in front of them.</summary>
    public void ShowWorn(OutfitEntry outfit) => ShowOnPerson(outfit, hat: false);

    /// <summary>The hat that comes with the clothes, likewise.</summary>
    public void ShowHat(OutfitEntry outfit) => ShowOnPerson(outfit, hat: true);

    /// <summary>
    /// A single material serves all hidden pieces, so a change to it would show in every one.
    /// </summary>
    private static Material MakeHidden()
    {
        var material = new Material(Shader.Lit) { Colour = Vector4.Zero, Blending = Blending.Transparent };
        material.SetSwitch("Cutout", true);
        return material;
    }

    private static Model Load(AssetReference file) => ModelFile.Load(ContentFolder.PathOf($"{file.Pack}/{file.Path}"));

    private void Add(SceneObject item, OutfitEntry? outfit)
    {
        foreach (var renderer in item.FindAllInChildren<SkinnedMeshRenderer>())
        {
            // Parts are told apart by names in the models: "Face" and "Head" here, "Headwear" and
            // the material "Skin" in Piece. A model with other names would be sorted wrongly.
            bool isHead = renderer.Object.Name is "Face" or "Head";
            renderer.CastsShadow = outfit is null; // Hidden clothes would throw it on the skin.
            for (int i = 0; i < renderer.Materials.Length; i++)
                _pieces.Add(new Piece(renderer, i, renderer.Materials[i], outfit, isHead));
            // Show writes into this array, so the renderer gets its own copy and the array it had
            // before stays as it was. The pieces have noted the materials by now.
            renderer.Materials = [.. renderer.Materials];
        }
    }

    /// <summary>
    /// The head is asked about first, so it cuts holes whatever it belongs to. Of the outfit, its
    /// skin does likewise, and then hat or clothes are shown; with hat true, a jacket is hidden.
    /// The person's own clothes and skin fall through to hidden.
    /// </summary>
    private void ShowOnPerson(OutfitEntry outfit, bool hat) => Show(piece =>
        piece.IsHead || (piece.Outfit == outfit && piece.IsSkin) ? Look.Hole
        : piece.Outfit == outfit && piece.IsHat == hat ? Look.Shown : Look.Hidden);

    private void Show(Func<Piece, Look> choose)
    {
        foreach (var piece in _pieces)
        {
            // A hole takes over texture and sides of its piece, or its outline would differ. Shown
            // puts the first material back.
            piece.Renderer.Materials[piece.Slot] = choose(piece) switch
            {
                Look.Hole => new Material(_hole) { Texture = piece.Material.Texture, DoubleSided = piece.Material.DoubleSided },
                Look.Hidden => _hidden,
                _ => piece.Material,
            };
        }
    }

    private enum Look
    {
        Shown,
        Hole,
        Hidden,
    }

    /// <summary>
    /// Holds the material the slot began with; IsSkin asks that one, so it still answers rightly
    /// while the slot shows another.
    /// </summary>
    private sealed record Piece(SkinnedMeshRenderer Renderer, int Slot, Material Material, OutfitEntry? Outfit, bool IsHead)
    {
        public bool IsSkin => Material.Name == "Skin";

        public bool IsHat => Renderer.Object.Name == "Headwear";
    }
}

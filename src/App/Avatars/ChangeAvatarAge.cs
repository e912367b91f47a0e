using Mirevo.Engine.Drawing;
using Mirevo.Engine.Hosting;

namespace Mirevo.Avatars;

/// <summary>Lets scripts show somebody at another age: "young" or "old". For the learner's body, "User/" stands before the path.</summary>
public sealed class ChangeAvatarAge : ScriptTarget
{
    public enum Age
    {
        Young,
        Old,
    }

    /// <summary>What scripts call it.</summary>
    public string Path { get; init; } = "";

    /// <summary>Of several looks for an age, the last one wins. An age without any changes nothing.</summary>
    public IReadOnlyList<AgeInfo> AgeTypes { get; init; } = [];

    public Age CurrentAge { get; private set; }

    /// <summary>For somebody who has a folder with skins of a second age.</summary>
    public static ChangeAvatarAge? FindFor(SceneObject body, string avatarID, string path)
    {
        string folder = ContentFolder.PathOf($"people/older/{avatarID}");
        if (!Directory.Exists(folder))
            return null;
        MeshRenderer[] meshes = [.. body.FindAllInChildren<MeshRenderer>(inactive: true)];
        AgingMaterials[] young = [.. meshes.Select(static mesh => new AgingMaterials(mesh, mesh.Materials))];
        return new ChangeAvatarAge
        {
            Path = path,
            AgeTypes = [new(Age.Young, new(() => young)), new(Age.Old, new(() => MakeOld(young, folder)))],
        };
    }

    public override string GetName() => Object.Find<Avatar>() is { EmbodiedByUser: true } ? $"User/{Path}" : Path;

    public override void SetCommand(string command)
    {
        if (!Enum.TryParse(command, ignoreCase: true, out Age age) || !Enum.IsDefined(age))
        {
            MVLogger.Log($"{GetName()} has no age '{command}'", LogClassification.Error);
            return;
        }
        CurrentAge = age;
        foreach (var (renderer, materials) in AgeTypes.Where(type => type.Age == age).SelectMany(static type => type.AgingMaterials.Value))
            renderer.Materials = materials;
    }

    public void MakeOld() => SetCommand("old");

    public void MakeYoung() => SetCommand("young");

    private static AgingMaterials[] MakeOld(AgingMaterials[] young, string folder)
    {
        // Files bear the names of the materials whose pictures they replace. Hair is made of two.
        var skins = Directory.GetFiles(folder).ToDictionary(static file => System.IO.Path.GetFileNameWithoutExtension(file), static file => TextureFile.Load(file, mipmaps: true));
        var copies = young.SelectMany(static one => one.Materials).Distinct().ToDictionary(static one => one, material =>
        {
            if (!skins.TryGetValue(material.Name == "HairEnds" ? "Hair" : material.Name, out var skin))
                return material;
            var old = material.Copy();
            old.Texture = skin;
            return old;
        });
        return [.. young.Select(one => one with { Materials = [.. one.Materials.Select(material => copies[material])] })];
    }

    /// <param name="AgingMaterials">Made when somebody first has this age.</param>
    public sealed record AgeInfo(Age Age, Lazy<AgingMaterials[]> AgingMaterials);

    public sealed record AgingMaterials(MeshRenderer Renderer, Material[] Materials);
}

/*
 * Makes a person for the animation tests from a model file and hands out the object with its
 * skeleton and player.
 */
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Tests.Animation;

/// <summary>Anna, whose bones move although no camera sees her.</summary>
public sealed class TestPerson
{
    /// <summary>
    /// Loaded at first use and shared by all tests; each person is an instance of its own.
    /// </summary>
    private static readonly Lazy<Model> _anna = new(static () => ModelFile.Load(ContentFolder.PathOf("people/anna.glb")));

    public TestPerson()
    {
        Object = _anna.Value.Instantiate();
        Skeleton = Object.Get<Skeleton>();
        Skeleton.MovesUnseen = true;
        Player = Object.Get<AnimationPlayer>();
    }

    public SceneObject Object { get; }

    public Skeleton Skeleton { get; }

    public AnimationPlayer Player { get; }
}

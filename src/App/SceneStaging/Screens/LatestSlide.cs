using Mirevo.Engine;

namespace Mirevo.SceneStaging.Screens;

/// <summary>The slide that learners can look at closely: the last one that wanted to be seen.</summary>
public sealed class LatestSlide
{
    public static LatestSlide Current => World.Current.Services.Find<LatestSlide>() ?? World.Current.Services.Add(new LatestSlide());

    /// <summary>Empty before the first.</summary>
    public string ID { get; set; } = "";
}

using Mirevo.Engine.Packs.Assets;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Units;

/// <summary>A view of the room that camera instructions ask for by id.</summary>
public abstract record BaseCameraDirection : DataRecord
{
    [JsonProperty("id")]
    public string ID { get; init; } = "";

    /// <summary>The body that the learner is in does not show while this view holds.</summary>
    public bool HideEmbodiedAvatar { get; init; }

    /// <param name="animate">Glides there.</param>
    public virtual void PlayDirection(bool animate) => MVLogger.Log($"Camera Direction played ID: {ID}");
}

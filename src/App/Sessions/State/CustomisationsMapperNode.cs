using Mirevo.Sessions.Customisations;

namespace Mirevo.Sessions.State;

/// <summary>Copies values of the customisation into the session's state. What it does not have stays as it is there.</summary>
public sealed class CustomisationsMapperNode : SessionNode
{
    public List<string> Keys { get; set; } = [];

    protected override bool IsKept => false;

    protected override void Work(Session session)
    {
        foreach (string key in Keys)
        {
            if (CustomisationsStorage.Current.GetCurrentCustomisationValue<string>(key) is { } value)
                session.SetState(key, value);
        }
    }
}

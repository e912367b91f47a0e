namespace Mirevo.Avatars.Faces;

/// <summary>Lets scripts close somebody's eyes, as "GraceEyes" for one named "Grace". In a new seat they open again.</summary>
public sealed class AvatarCloseEyesBehaviour : ScriptTarget
{
    private const string Close = "close";
    private const string Open = "open";

    public override string GetName() => $"{Object.Name}Eyes";

    public override void SetCommand(string command)
    {
        if (command == Close)
            Object.Get<Face>().CloseEyes();
        else if (command == Open)
            Object.Get<Face>().OpenEyes();
    }

    protected override void OnCreate() => Object.Get<Avatar>().OnReset += Object.Get<Face>().OpenEyes;
}

namespace Mirevo.Avatars;

/// <summary>Tells open from closed arms.</summary>
public static class BodyLanguageDetection
{
    /// <summary>Metres between the hands below which they are together.</summary>
    private const float Together = 0.15f;

    public enum BodyLanguagePose
    {
        Unknown,
        Open,
        Closed,
        Lap,
    }

    /// <param name="body">Its x points to the person's right.</param>
    public static BodyLanguagePose CalcBodyLanguagePose(Transform body, Vector3? rightHand, Vector3? leftHand)
    {
        if (rightHand is not { } right || leftHand is not { } left)
            return BodyLanguagePose.Open;
        bool areTogether = Vector3.Distance(left, right) < Together;
        bool areCrossed = body.ToLocalPoint(right).X < 0 && body.ToLocalPoint(left).X > 0;
        return areTogether || areCrossed ? BodyLanguagePose.Closed : BodyLanguagePose.Open;
    }
}

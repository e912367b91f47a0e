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
    public static BodyLanguagePose CalcBodyLanguagePose(Transform body, Transform? rightHand, Transform? leftHand)
    {
        if (rightHand is null || leftHand is null)
            return BodyLanguagePose.Open;
        bool areTogether = Vector3.Distance(leftHand.Position, rightHand.Position) < Together;
        bool areCrossed = body.ToLocalPoint(rightHand.Position).X < 0 && body.ToLocalPoint(leftHand.Position).X > 0;
        return areTogether || areCrossed ? BodyLanguagePose.Closed : BodyLanguagePose.Open;
    }
}

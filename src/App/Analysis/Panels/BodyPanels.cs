/*
 * Gives the panels for gaze, posture and movement their icon, criterion type and texts by
 * overriding properties of MetricPanelUI. BodyPanelUI sits between and marks them all as needing
 * VR. They differ mainly in how the score reads: as a percentage, as a localised term for the
 * grade, or as a time.
 */
using Mirevo.Analysis.Local;

namespace Mirevo.Analysis.Panels;

/// <summary>Only a headset sees how the learner looks and moves.</summary>
public abstract class BodyPanelUI : MetricPanelUI
{
    protected override bool NeedsVR => true;
}

public sealed class EyeContactPanelUI : BodyPanelUI
{
    public override string Icon => "visibility";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.EyeContactTime;

    protected override string Score => Percentage;
}

public sealed class GroupEyeContactPanelUI : BodyPanelUI
{
    public override string Icon => "groups";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.GroupEyeContact;

    protected override string Score => Percentage;
}

public sealed class BodyLanguagePanelUI : BodyPanelUI
{
    public override string Icon => "accessibility_new";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.OpenBodyLanguage;

    protected override string Score => Percentage;

    /// <summary>
    /// The grade is part of the key, so a grade that can occur needs its own bodyGrade term. The
    /// generic term follows after a blank line.
    /// </summary>
    protected override string Description => $"{GetTerm($"bodyGrade{Criteria.CalculatedGrade}")}\n\n{GetTerm("generic")}";
}

public sealed class HandMovementPanelUI : BodyPanelUI
{
    public override string Icon => "back_hand";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.HandMovementIntensity;

    /// <summary>
    /// A term instead of a number: a grade that prints as Good is looked up as handGradeTitleGood,
    /// while the description uses handGradeGood.
    /// </summary>
    protected override string Score => GetTerm($"handGradeTitle{Criteria.CalculatedGrade}");

    protected override string Description => $"{GetTerm($"handGrade{Criteria.CalculatedGrade}")}\n\n{GetTerm("generic")}";
}

public sealed class HeadMovementPanelUI : BodyPanelUI
{
    public override string Icon => "face";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.HeadMovement;

    protected override string Score => GetTerm($"headGrade{Criteria.CalculatedGrade}");
}

public sealed class PowerPoseDetectionPanelUI : BodyPanelUI
{
    public override string Icon => "accessibility_new";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.PowerPose;

    protected override string Score => WriteTime(Criteria.ResultValue);

    /// <summary>
    /// Puts the same formatted time into the text as the score shows.
    /// </summary>
    protected override string Description => base.Description.Replace("{TIME}", Score);
}

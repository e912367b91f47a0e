namespace Mirevo.Engine.Animation;

/// <summary>A value that follows its goal softly and never swings past it.</summary>
public struct Spring
{
    private float _speed;

    public float Value { get; set; }

    /// <param name="time">Seconds that it lags behind a moving goal; 0 to be there at once.</param>
    public void Follow(float goal, float time, float seconds)
    {
        if (time <= 0)
        {
            (Value, _speed) = (goal, 0);
            return;
        }
        float rate = 2 / time;
        float kept = MathF.Exp(-rate * seconds);
        float way = Value - goal;
        float push = (_speed + rate * way) * seconds;
        Value = goal + (way + push) * kept;
        _speed = (_speed - rate * push) * kept;
    }
}

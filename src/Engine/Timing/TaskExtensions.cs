namespace Mirevo.Engine.Timing;

public static class TaskExtensions
{
    /// <summary>Lets a task run by itself: nobody waits for it, and a failure is logged.</summary>
    public static async void Forget(this Task task, string what)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
            // Whoever cancelled it knows.
        }
        catch (Exception error)
        {
            Log.Error("Task", $"{what} failed", error);
        }
    }
}

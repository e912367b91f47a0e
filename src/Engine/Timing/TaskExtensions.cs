namespace Mirevo.Engine.Timing;

public static class TaskExtensions
{
    /// <summary>
    /// Lets a task run by itself: nobody waits for it. A failure is logged, or ends the run where <see cref="World"/> stops
    /// on errors.
    /// </summary>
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
            if (World.IsOnThisThread && World.Current.StopsOnErrors)
                throw;
        }
    }
}

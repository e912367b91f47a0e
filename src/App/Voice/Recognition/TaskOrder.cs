namespace Mirevo.Voice.Recognition;

/// <summary>Runs steps that take a few frames each: none begins before the one before it has ended.</summary>
internal sealed class TaskOrder
{
    private Task _last = Task.CompletedTask;

    public async Task Run(Func<Task> step)
    {
        var before = _last;
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        _last = done.Task;
        try
        {
            await before;
            await step();
        }
        finally
        {
            done.SetResult();
        }
    }
}
